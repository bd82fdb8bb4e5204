#pragma once

#include "engine/base/Gradient.h"
#include "engine/scene/Fields.h"
#include "engine/ui/DrawList.h"

namespace Engine {

class Graphic;

/// The base of effects, which change how the graphic on the same object looks, while they run. Several work in the
/// order of their switching on.
class GraphicEffect : public Behaviour {
public:
    /// Changes the look. It is asked for each picture.
    virtual void ChangeLook(DrawLook& /*look*/) { }
    /// Changes the triangles. It is asked when the graphic makes them, which `MarkShape` brings about.
    virtual void ChangeMesh(DrawMesh& /*mesh*/, const Rect& /*area*/) { }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override { MarkShape(); }

protected:
    /// Has `ChangeMesh` asked again.
    void MarkShape();
};

/// Turns colours near one into others. All shifts go from -0.5 to 0.5.
class HsvEffect : public GraphicEffect {
public:
    Color TargetColor = Color::RED;
    float Range = 0.1f; ///< The range of hues around the target's: 1 takes in all colours.
    float Hue = 0.0f;
    float Saturation = 0.0f;
    float Value = 0.0f;

    void ChangeLook(DrawLook& look) override;

    FIELDS(FIELD(TargetColor), FIELD(Range), FIELD(Hue), FIELD(Saturation), FIELD(Value))
};

/// Takes colours away from the graphic.
class GrayEffect final : public GraphicEffect {
public:
    float Factor = 1.0f; ///< The graphic keeps all colours at 0, and none at 1.

    /// Takes all colours away from the graphic on this object, or gives them back.
    static void Switch(SceneObject& object, bool isGray)
    {
        object.GetOrAddBehaviour<GrayEffect>().Factor = isGray ? 1.0f : 0.0f;
    }

    void ChangeLook(DrawLook& look) override;

    FIELDS(FIELD(Factor))
};

/// The base of effects that run from 0 to 1 by themselves.
class TimedEffect : public GraphicEffect {
public:
    float Duration = 1.0f;
    float InitialDelay = 0.0f;
    float LoopDelay = 0.0f;
    bool Loops = false;
    bool PlaysWhenEnabled = false;

    /// Plays from the start, or on from where the effect was stopped.
    void Play(bool fromStart = true);
    /// Stops the effect where it is, or back at the start, where nothing is seen of it.
    void Stop(bool reset = true);
    bool IsPlaying() const { return _isPlaying; }
    float Progress() const;

    void OnEnabled() override;
    void OnUpdate() override;

    FIELDS(FIELD(Duration), FIELD(InitialDelay), FIELD(LoopDelay), FIELD(Loops), FIELD(PlaysWhenEnabled))

protected:
    /// Answers whether the effect has begun since it was last reset.
    bool HasBegun() const { return _hasBegun; }

private:
    bool _isPlaying = false;
    bool _hasBegun = false;
    float _time = 0.0f; ///< The time is below 0 during the initial delay.
};

/// Sweeps a bright band across the graphic.
class ShineEffect : public TimedEffect {
public:
    float Width = 0.25f;
    float Angle = 135.0f; ///< The angle in degrees.
    float Softness = 1.0f;
    float Brightness = 1.0f;

    void ChangeLook(DrawLook& look) override;

    FIELDS(FIELDS_OF(TimedEffect), FIELD(Width), FIELD(Angle), FIELD(Softness), FIELD(Brightness))
};

/// Has the graphic appear from left to right.
class TransitionEffect final : public TimedEffect {
public:
    void Show() { Play(); }

    void ChangeLook(DrawLook& look) override;

    FIELDS(FIELDS_OF(TimedEffect))
};

/// Colours the graphic along a line.
class GradientEffect final : public GraphicEffect {
public:
    void SetGradient(Gradient gradient);
    /// Sets the direction in degrees against the clock: 0 from left to right, 90 from bottom to top.
    void SetRotation(float degrees);

    void ChangeMesh(DrawMesh& mesh, const Rect& area) override;

    FIELDS(FIELD(_gradient), FIELD(_rotation))

private:
    Gradient _gradient;
    float _rotation = 0.0f;
};

/// Lets the letters of a label rise and sink in a wave, coloured in turn.
class TextAnimation final : public TimedEffect {
public:
    float Height = 0.15f; ///< The height of the wave, as a share of the letters' height.
    Gradient Colors;

    TextAnimation() { Loops = PlaysWhenEnabled = true; }

    void ChangeMesh(DrawMesh& mesh, const Rect& area) override;
    void OnUpdate() override;

    FIELDS(FIELDS_OF(TimedEffect), FIELD(Height), FIELD(Colors))
};

} // namespace Engine

#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "core/data/constants/FamePoints.h"
#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/scene/Fields.h"

namespace Engine {
class ClipPlayer;
class Graphic;
class Label;
class ParticleSystem;
class Timeline;
} // namespace Engine

// The parts of the followers' panel: each shows its side of a step and tells when it has shown it.

namespace UISystem {

class UIProgressBarView;
using Game::Constants::FamePointsValuesTypes;

/// A bar that shows how much of the room the player has won over, and what the throw adds to it until its result is
/// known. Steps are shares of the whole.
class GameplayFamePointBar final : public Engine::Behaviour {
public:
    Engine::Event<> OnFillAnimationEnded;
    Engine::Event<> OnFinalAnimationEnded;

    void Clear();
    void SwitchHighlight(bool isOn);
    /// Adds a step, which is pending until the final one. A step that still waits for its start gives way to the next.
    void AddFillProgressStep(float progressStep, float delay, bool animated);
    /// Applies all steps that are pending, or takes them back.
    void AddFinalFillProgressStep(float progressStep, bool shouldApplyFill, float delay, bool animated);

    FIELDS(FIELD(_progress), FIELD(_fillProgress), FIELD(_fxRoot), FIELD(_imgHighlight), OPTIONAL(_objFillFX),
           OPTIONAL(_ojbApplyFillFX), OPTIONAL(_objRejectFillFX), FIELD(_highlightDisabledColor))

private:
    Engine::Routine Fill(float step, float delay, bool animated);
    Engine::Routine Finish(float step, bool apply, float delay, bool animated);
    void EndFill();
    void EndFinal();

    Engine::Ref<UIProgressBarView> _progress;
    Engine::Ref<UIProgressBarView> _fillProgress;
    Engine::Ref<UIProgressBarView> _fxRoot; ///< The bar that carries the effect at the fill's edge.
    Engine::Ref<Engine::Graphic> _imgHighlight;
    Engine::Ref<Engine::ParticleSystem> _objFillFX;
    Engine::Ref<Engine::ParticleSystem> _ojbApplyFillFX;
    Engine::Ref<Engine::ParticleSystem> _objRejectFillFX;
    Engine::Color _highlightDisabledColor{1.0f, 1.0f, 1.0f, 0.0f};
    Engine::Routine _fillCoroutine;
    Engine::Routine _finalFillCoroutine;
};

/// The number of followers that the player has won over, and what the throw adds to it until its result is known.
class GameplayFamePointCounter final : public Engine::Behaviour {
public:
    Engine::Event<> OnFPAnimationEnded;

    void Clear();
    void HideHighlight();
    void SetMaxFP(int32_t count);
    /// Sets the number. Pending followers stay pending.
    void SetCurrentFP(int32_t count);
    void AddFP(int32_t fpStep, float delay, bool animated);
    /// Applies all pending followers.
    void AddFinalFP(int32_t fpStep, float delay, bool animated);
    /// Takes back all pending followers.
    void ClearFinalFP(float delay, bool animated);

    void OnDisabled() override { HideHighlight(); }

    FIELDS(FIELD(_lblCurrentFP), FIELD(_lblMaxFP), FIELD(_imgFollowerHighlight), FIELD(_highlightDisabledColor))

private:
    enum class Pending { Keep, Apply, Drop };

    void Count(int32_t from, int32_t to, Pending then, float delay, bool animated);
    void End(Pending then);
    void ShowCount(float count);

    Engine::Ref<Engine::Label> _lblCurrentFP;
    Engine::Ref<Engine::Label> _lblMaxFP;
    Engine::Ref<Engine::Graphic> _imgFollowerHighlight;
    Engine::Color _highlightDisabledColor{1.0f, 1.0f, 1.0f, 0.0f};
    int32_t _currentFPCount = 0;
    int32_t _fpDelta = 0; ///< The pending followers.
    std::shared_ptr<Engine::Timeline> _counting;
};

/// The label that names the side of the throw that is being counted.
class GameplayFamePointSource final : public Engine::Behaviour {
public:
    struct ColorData {
        FamePointsValuesTypes Type{};
        Engine::Color Color;

        FIELDS(FIELD(Type), FIELD(Color))
    };

    Engine::Event<> OnAnimationEnded;

    void Clear();
    void ShowFamePointSource(FamePointsValuesTypes fpType, std::string_view fpDescription);

    FIELDS(FIELD(_lblSource), FIELD(_imgLike), FIELD(_animation), FIELD(_colorData))

private:
    Engine::Routine Play();

    Engine::Ref<Engine::Label> _lblSource;
    Engine::Ref<Engine::Graphic> _imgLike;
    Engine::Ref<Engine::ClipPlayer> _animation;
    Engine::List<ColorData> _colorData;
};

/// The label that tells whether the throw's result keeps the followers.
class GameplayFamePointResult final : public Engine::Behaviour {
public:
    static constexpr const char* SUCCESS_CLIP_NAME = "ANIM_FamePointSuccessResult";
    static constexpr const char* FAIL_CLIP_NAME = "ANIM_FamePointFailResult";

    Engine::Event<> OnAnimationEnded;

    void Clear();
    void ShowFamePointResult(FamePointsValuesTypes fpType, std::string_view fpDescription);

    FIELDS(FIELD(_animation), FIELD(_lblResultSuccess), FIELD(_lblResultFail))

private:
    Engine::Routine Play(const char* clip);

    Engine::Ref<Engine::ClipPlayer> _animation;
    Engine::Ref<Engine::Label> _lblResultSuccess;
    Engine::Ref<Engine::Label> _lblResultFail;
};

} // namespace UISystem

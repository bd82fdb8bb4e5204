#pragma once

#include <limits>

#include "engine/motion/ParticleSystem.h"
#include "engine/scene/Fields.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/SpriteRenderer.h"

namespace Gameplay {

/// Shows at the ball's place where the throw goes. Angles are in degrees, to the right of straight.
class BaseAimControl : public Engine::Behaviour {
public:
    void SwitchState(bool isEnabled) { Owner()->SetActive(isEnabled); }
    Engine::Vector3 GetPosition() const { return Owner()->Position(); }
    /// Shows the sign of the highest loft, which is seen from full power on.
    void SwitchMaxLoft(bool isEnabled) { _objMaxLoft->SetActive(isEnabled); }

    /// Turns the whole aim.
    virtual void SetRootYRotation(float /*angle*/) { }
    /// Turns the swinging part of the aim.
    virtual void SetAimYRotation(float /*angle*/, float /*directionAngle*/) { }
    virtual void UpdateArrowVisualForAngle(float angle, float snapAngle);
    virtual void SwitchGlow(bool /*isGlow*/) { }

    void OnEnabled() override { _previousAimAngle = NO_ANGLE; }

    FIELDS(FIELD(_objMaxLoft), OPTIONAL(_aimCenterFX))

private:
    static constexpr float NO_ANGLE = std::numeric_limits<float>::lowest();

    Engine::Ref<Engine::SceneObject> _objMaxLoft;
    Engine::Ref<Engine::ParticleSystem> _aimCenterFX; ///< This effect plays when the aim crosses the middle.
    float _previousAimAngle = NO_ANGLE;
};

/// The look of the aim's arrow, which is longer and brighter near the middle.
class SlingshotAimArrow final : public Engine::Behaviour {
public:
    void UpdateArrowVisualForAngle(float angle, float snapAngle);
    void SwitchGlow(bool isGlow);

    FIELDS(FIELD(_arrowFill), FIELD(_glowRenderer), FIELD(_fillColor), FIELD(_highlightFillColor),
           FIELD(_glowFillColor), FIELD(_centeredScale), FIELD(_maxDeviationScale), FIELD(_maxDeviationAngle))

private:
    Engine::Ref<Engine::SpriteRenderer> _arrowFill;
    Engine::Ref<Engine::MeshRenderer> _glowRenderer;
    Engine::Color _fillColor = Engine::Color::FromBytes(64, 214, 255);
    Engine::Color _highlightFillColor = Engine::Color::FromBytes(122, 255, 120);
    Engine::Color _glowFillColor = Engine::Color::FromBytes(255, 214, 64);
    float _centeredScale = 1.0f;
    float _maxDeviationScale = 0.7f;
    float _maxDeviationAngle = 45.0f;
    bool _isGlow = false;
};

/// An arrow that lies on the lane.
class DefaultAimControl final : public BaseAimControl {
public:
    void SetRootYRotation(float angle) override;
    void SetAimYRotation(float angle, float directionAngle) override;
    void UpdateArrowVisualForAngle(float angle, float snapAngle) override;
    void SwitchGlow(bool isGlow) override { _aimArrow->SwitchGlow(isGlow); }

    FIELDS(FIELDS_OF(BaseAimControl), FIELD(_arrowRoot), FIELD(_aimRoot), FIELD(_aimArrow))

private:
    Engine::Ref<Engine::SceneObject> _arrowRoot;
    Engine::Ref<Engine::SceneObject> _aimRoot;
    Engine::Ref<SlingshotAimArrow> _aimArrow;
};

/// A pointer that turns in its own plane.
class BCAimControl final : public BaseAimControl {
public:
    void SetRootYRotation(float angle) override;
    void SetAimYRotation(float angle, float directionAngle) override;

    FIELDS(FIELDS_OF(BaseAimControl), FIELD(_objRoot), FIELD(_objArrow))

private:
    Engine::Ref<Engine::SceneObject> _objRoot;
    Engine::Ref<Engine::SceneObject> _objArrow;
};

} // namespace Gameplay

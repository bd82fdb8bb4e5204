#pragma once

#include "engine/scene/Fields.h"
#include "engine/ui/GraphicEffect.h"

namespace Engine {
class Rectangle;
}

// These widgets do one small thing each.

namespace UISystem {

/// The effect for the tint and the shine of buttons and cells.
class UIHsvModifierUpdated final : public Engine::HsvEffect {
public:
    FIELDS(FIELDS_OF(HsvEffect))
};
class UIShinyTransparent final : public Engine::ShineEffect {
public:
    FIELDS(FIELDS_OF(ShineEffect))
};

/// A hand that points at something and stays on it.
class PressHandFollowHelper final : public Engine::Behaviour {
public:
    void SetFollowerTransform(Engine::Rectangle* followed);

    void OnLateUpdate() override;

    FIELDS(OPTIONAL(_followedTransform), FIELD(_trackedPivot))

private:
    Engine::Ref<Engine::Rectangle> _followedTransform;
    Engine::Vector2 _trackedPivot{0.5f, 0.5f}; ///< The place that the hand points at, as shares of the object's size.
};

} // namespace UISystem

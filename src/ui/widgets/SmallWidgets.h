#pragma once

#include "engine/scene/Fields.h"
#include "engine/ui/GraphicEffect.h"

namespace Engine {
class Rectangle;
}

// Widgets that do one small thing each.

namespace UISystem {

/// The tint and the shine of buttons and cells.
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
    void SetFollowerTransform(Engine::Rectangle* followed) { _followedTransform = followed; }

    void OnLateUpdate() override;

    FIELDS(OPTIONAL(_followedTransform), FIELD(_trackedPivot))

private:
    Engine::Ref<Engine::Rectangle> _followedTransform;
    Engine::Vector2 _trackedPivot{0.5f, 0.5f}; ///< where on it, as shares of its size
};

} // namespace UISystem

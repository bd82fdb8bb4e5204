#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// What all graphics and controls on and below its object have in common, while it runs.
class CanvasGroup final : public Behaviour {
public:
    /// Times their own opacity, and that of groups above.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    /// Whether controls below it can be used.
    void SetInteractable(bool interactable) { _interactable = interactable; }
    /// Whether pointers hit what is below it.
    bool TakesHits() const { return _takesHits; }
    void SetTakesHits(bool takesHits) { _takesHits = takesHits; }
    /// How far beside its place all of it is drawn. Pointers hit it where it was, so that nothing slips from a finger.
    Vector2 Shift() const { return _shift; }
    void SetShift(Vector2 shift) { _shift = shift; }
    bool IgnoresOuterGroups() const { return _ignoresOuterGroups; }

    /// Whether no group on the object or above it forbids its controls.
    static bool IsInteractable(const SceneObject& object);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_alpha), FIELD(_interactable), FIELD(_takesHits), FIELD(_ignoresOuterGroups))

private:
    float _alpha = 1.0f;
    bool _interactable = true;
    bool _takesHits = true;
    bool _ignoresOuterGroups = false;
    Vector2 _shift;
};

} // namespace Engine

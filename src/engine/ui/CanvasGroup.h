#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// Settings that all graphics and controls on and below its object share, while it runs.
class CanvasGroup final : public Behaviour {
public:
    /// Gives the opacity, which is multiplied with the graphics' own and that of groups above.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    /// Sets whether controls below the group can be used.
    void SetInteractable(bool interactable) { _interactable = interactable; }
    /// Answers whether pointers hit graphics below the group.
    bool TakesHits() const { return _takesHits; }
    void SetTakesHits(bool takesHits) { _takesHits = takesHits; }
    /// Gives how far beside their place all graphics are drawn. Pointers hit them where they were, so that nothing
    /// slips from a finger.
    Vector2 Shift() const { return _shift; }
    void SetShift(Vector2 shift) { _shift = shift; }
    bool IgnoresOuterGroups() const { return _ignoresOuterGroups; }

    /// Answers whether no group on the object or above it forbids its controls.
    static bool IsInteractable(const SceneObject& object);
    /// Gives the opacity of the groups on the object and above it, for what lies among graphics without being one.
    static float AlphaOf(const SceneObject& object);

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

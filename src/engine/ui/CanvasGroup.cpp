/*
 * Answers what the groups around an object allow by climbing from it to the root of the tree, past
 * groups that do not run. A running group also registers itself in its object's rectangle, where
 * the drawing order finds it.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

bool CanvasGroup::IsInteractable(const SceneObject& object)
{
    for (const SceneObject* above = &object; above; above = above->Parent()) {
        const auto* group = above->FindBehaviour<CanvasGroup>();
        if (!group || !group->IsRunning())
            continue;
        if (!group->_interactable)
            return false;
        // This group has allowed its controls, and its word is final: those above are not asked.
        if (group->_ignoresOuterGroups)
            return true;
    }
    return true;
}

float CanvasGroup::AlphaOf(const SceneObject& object)
{
    float alpha = 1.0f;
    for (const SceneObject* above = &object; above; above = above->Parent()) {
        const auto* group = above->FindBehaviour<CanvasGroup>();
        if (!group || !group->IsRunning())
            continue;
        // Two nested groups of 0.5 give 0.25.
        alpha *= group->_alpha;
        if (group->_ignoresOuterGroups)
            break;
    }
    return alpha;
}

void CanvasGroup::OnEnabled()
{
    Rectangle::Of(*Owner()).Parts.Group = this;
    UserInterface::OnStructureChanged();
}

void CanvasGroup::OnDisabled()
{
    Rectangle::Of(*Owner()).Parts.Group = nullptr;
    UserInterface::OnStructureChanged();
}

} // namespace Engine

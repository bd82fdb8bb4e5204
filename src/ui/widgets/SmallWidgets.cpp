/*
 * Moves its object in each late update onto a tracked point of another rectangle.
 */
#include "ui/widgets/SmallWidgets.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Rectangle.h"

using Engine::Vector2;
using Engine::Vector3;

namespace UISystem {

void PressHandFollowHelper::SetFollowerTransform(Engine::Rectangle* followed) { _followedTransform = followed; }

void PressHandFollowHelper::OnLateUpdate()
{
    if (!_followedTransform)
        return;
    const Engine::SceneObject& followed = *_followedTransform->Owner();
    // With a pivot of 0, a tracked 0.5 and a width of 200, the point lies 100 right of the
    // followed position.
    const Vector2 place = static_cast<Vector2>(followed.LocalPosition())
        + Scale(_followedTransform->Size(), _trackedPivot - _followedTransform->Pivot());
    Owner()->SetPosition(followed.Parent() ? followed.Parent()->ToWorldPoint(place) : Vector3(place));
}

} // namespace UISystem

/*
 * Keeps one entry for each object type in a sorted list and looks up scene objects and their rigid
 * bodies in it. Setup goes through the same insertion as single additions, so repeating it
 * replaces entries of the same types.
 */
#include "match_rules/replayer/ReplayObjectProvider.h"

#include <algorithm>

namespace Replayer {

void ReplayObjectProvider::SetupReplayRecorder(const ReplayObject& ball, const Engine::List<ReplayObject>& pins)
{
    AddObject(ball);
    for (const ReplayObject& pin : pins)
        AddObject(pin);
}

void ReplayObjectProvider::AddObject(const ReplayObject& replayObject)
{
    // This is the first entry whose type is not lower: either the one to replace or the spot to
    // insert before. With types 1 and 3, adding 2 inserts before 3.
    const auto place = std::ranges::lower_bound(_objects, replayObject.Type, {}, &ReplayObject::Type);
    if (place != _objects.end() && place->Type == replayObject.Type)
        *place = replayObject;
    else
        _objects.Items().insert(place, replayObject);
}

const ReplayObject* ReplayObjectProvider::Find(ReplayObjectType type) const
{
    const auto found = std::ranges::find(_objects, type, &ReplayObject::Type);
    return found == _objects.end() ? nullptr : &*found;
}

Engine::SceneObject* ReplayObjectProvider::GetObjectForType(ReplayObjectType type) const
{
    const ReplayObject* found = Find(type);
    return found ? found->Object.Get() : nullptr;
}

Engine::RigidBody* ReplayObjectProvider::GetBodyForType(ReplayObjectType type) const
{
    const ReplayObject* found = Find(type);
    // The body is looked up anew at each call, on `BodyObject` and not on the watched `Object`.
    return found && found->BodyObject ? found->BodyObject->FindBehaviour<Engine::RigidBody>() : nullptr;
}

} // namespace Replayer

#pragma once

#include "engine/base/List.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "model/match/Replay.h"

namespace Replayer {

using Shared::Messages::ReplayObjectType;

/// A thing on the lane that replays tell about.
struct ReplayObject {
    ReplayObjectType Type{};
    Engine::Ref<Engine::SceneObject> Object; ///< The recorder watches this object.
    Engine::Ref<Engine::SceneObject> BodyObject; ///< The player of replays moves this object.
};

/// Finds the ball and the pins of a match scene by their types. The recorder and the player of a match share one.
class ReplayObjectProvider {
public:
    /// The pins come in the order of their places.
    void SetupReplayRecorder(const ReplayObject& ball, const Engine::List<ReplayObject>& pins);
    /// Adds an object, or puts it in the place of one of the same type.
    void AddObject(const ReplayObject& replayObject);

    /// The answer is null when there is no such object, or it is gone.
    Engine::SceneObject* GetObjectForType(ReplayObjectType type) const;
    Engine::RigidBody* GetBodyForType(ReplayObjectType type) const;
    const Engine::List<ReplayObject>& GetAllObjects() const { return _objects; }

private:
    const ReplayObject* Find(ReplayObjectType type) const;

    Engine::List<ReplayObject> _objects; ///< The objects by rising type.
};

} // namespace Replayer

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
    Engine::Ref<Engine::SceneObject> Object; ///< is watched by the recorder
    Engine::Ref<Engine::SceneObject> BodyObject; ///< is moved by the player
};

/// The ball and the pins of a match scene, by their types. Recorder and player of a match share one.
class ReplayObjectProvider {
public:
    /// The pins in the order of their places.
    void SetupReplayRecorder(const ReplayObject& ball, const Engine::List<ReplayObject>& pins);
    /// Takes the place of an object of the same type.
    void AddObject(const ReplayObject& replayObject);

    /// Null when there is none, or it is gone.
    Engine::SceneObject* GetObjectForType(ReplayObjectType type) const;
    Engine::RigidBody* GetBodyForType(ReplayObjectType type) const;
    const Engine::List<ReplayObject>& GetAllObjects() const { return _objects; }

private:
    const ReplayObject* Find(ReplayObjectType type) const;

    Engine::List<ReplayObject> _objects; ///< by rising type
};

} // namespace Replayer

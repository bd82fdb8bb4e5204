#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/physics/Contact.h"
#include "lane/Ball.h"
#include "match/events/GameplayEvent.h"

namespace Gameplay {

/// Tells what is seen of a ball on its way, whoever threw it: where it passes, and what it touches, each thing once.
class BallWatch final {
public:
    explicit BallWatch(PhysicSubject& physicSubject)
        : _physicSubject(physicSubject)
    {
    }

    /// A new throw.
    void Begin(Ball& ball);
    /// Once a frame.
    void Update();
    /// True for the first pin of the throw.
    bool HasTouchedNoPin() const { return _touchedPins.empty(); }
    void OnPin(const Engine::Contact& contact);

private:
    PhysicSubject& _physicSubject;
    Engine::Ref<Ball> _ball;
    float _previousBallZPosition = 0.0f; ///< a multiple of the step
    std::vector<Engine::Ref<Engine::SceneObject>> _touchedPins;
};

} // namespace Gameplay

#pragma once

#include <vector>

#include "core/data/constants/Lane.h"
#include "engine/base/Ref.h"
#include "engine/physics/Contact.h"
#include "lane/Ball.h"
#include "match/events/GameplayEvent.h"

namespace Gameplay {

/// Tells what is seen of a ball on its way, whoever threw it: the places that it passes and the things that it touches,
/// each once.
class BallWatch final {
public:
    /// A ball that has rolled farther is behind the last row of pins.
    static constexpr float PAST_PINS_Z = Game::Constants::TRACK_LENGTH + Game::Constants::PINDECK_LENGTH;

    explicit BallWatch(PhysicSubject& physicSubject)
        : _physicSubject(physicSubject)
    {
    }

    /// Begins to watch a new throw.
    void Begin(Ball& ball);
    /// Looks at the ball, once a frame.
    void Update();
    /// Answers whether the ball has touched no pin in this throw yet.
    bool HasTouchedNoPin() const { return _touchedPins.empty(); }
    void OnPin(const Engine::Contact& contact);

private:
    PhysicSubject& _physicSubject;
    Engine::Ref<Ball> _ball;
    float _previousBallZPosition = 0.0f; ///< The ball's place when it was last looked at, as a multiple of the step.
    std::vector<Engine::Ref<Engine::SceneObject>> _touchedPins;
};

} // namespace Gameplay

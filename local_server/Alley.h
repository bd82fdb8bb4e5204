#pragma once

#include <memory>
#include <random>

#include "model/match/PlayerMatchData.h"
#include "model/match/Replay.h"

class ILogger;

namespace LocalServer {

/// A lane on which players who do not exist throw: the ball and the pins are simulated and recorded as a phone would do
/// it. Values are in metres, kilograms and seconds.
class Alley final {
public:
    struct Throw {
        float Speed = 8.5f;
        float Target = 0.0f; ///< The place where the ball is to meet the pins, from the lane's middle.
        /// How far the ball passes beside its target, because the hand let go too early or too late.
        float Missed = 0.0f;
        int32_t Ball = 0; ///< The ball's place in the list that the player chooses from.
        float ChoiceSeconds = 1.0f; ///< The seconds before the list of balls.
        float AimSeconds = 1.5f; ///< The seconds with the slingshot drawn.
    };

    /// Records a throw at these pins, which are places in the text of the layout. The replay names no player yet.
    static std::shared_ptr<Shared::Messages::ReplayTurnData>
    Record(const Shared::Text& pinLayout, const Shared::List<int32_t>& standing, Throw thrown);

    /// Throws a whole match for a player who has none yet, on the player's own pin layouts: the better the rating, the
    /// better the aim.
    static void Play(const std::shared_ptr<Shared::Messages::PlayerMatchData>& player, const ILogger& logger,
                     std::mt19937& random);
};

} // namespace LocalServer

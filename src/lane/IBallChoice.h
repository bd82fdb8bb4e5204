#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "model/match/ShortPlayerData.h"

namespace Gameplay {

using Shared::Messages::ShortPlayerData;

/// The choice of the ball that the player throws. The ball menu makes it.
class IBallChoice : public Engine::Object {
public:
    using MatchBallState = ShortPlayerData::PlayerRackspotState::MatchBallState;

    virtual ~IBallChoice() = default;

    /// Tells the template's id of the chosen ball. An absent id means that the choice was cleared for a new throw.
    Engine::Event<const Engine::Text&> OnBallSelected;

    /// Gives the chosen ball, or null while none is chosen.
    virtual std::shared_ptr<MatchBallState> GetLastSelectedBall() const = 0;
};

} // namespace Gameplay

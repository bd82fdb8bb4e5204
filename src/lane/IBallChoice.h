#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "model/match/ShortPlayerData.h"

namespace Gameplay {

using Shared::Messages::ShortPlayerData;

/// Which ball the player throws. The ball menu decides.
class IBallChoice : public Engine::Object {
public:
    using MatchBallState = ShortPlayerData::PlayerRackspotState::MatchBallState;

    virtual ~IBallChoice() = default;

    /// A ball was chosen: its template's id. An absent one: the choice was cleared for a new throw.
    Engine::Event<const Engine::Text&> OnBallSelected;

    /// Null while none is chosen.
    virtual std::shared_ptr<MatchBallState> GetLastSelectedBall() const = 0;
};

} // namespace Gameplay

#pragma once

#include <memory>

#include "physics/Ball.h"
#include "physics/IBallChoice.h"
#include "screens/match/InGameController.h"

namespace Shared::Messages::Configs {
struct CurveData;
}

namespace UISystem {

/// The balls that the player can choose from before a throw.
class BallSelectModule final : public Gameplay::IBallChoice {
public:
    using BallItems = Engine::List<std::shared_ptr<MatchBallState>>;

    BallItems Rack;

    void Init(Client::IPlayerData& /*playerData*/, Gameplay::Ball& /*ball*/) {}
    void Setup(BallSelectMenu& /*ballSelectMenu*/, Client::EntityTemplatesHolder& /*templateHolder*/,
               InGameController& /*inGameController*/, Gameplay::ExtraEffectHelper& /*extraEffectHelper*/,
               const std::shared_ptr<Shared::Messages::Configs::CurveData>& /*ballCurveData*/)
    {
    }
    std::shared_ptr<MatchBallState> GetLastSelectedBall() const override { return nullptr; }
    void SetupBallForThrow(BallItems ballItems, bool /*isPlayerTurn*/) { Rack = std::move(ballItems); }
};

} // namespace UISystem

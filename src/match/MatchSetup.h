#pragma once

#include <cstdint>
#include <memory>

#include "core/services/CoreServices.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/ObjectHolder.h"
#include "model/match/Rooms.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/IInGameController.h"

// What every match does before its first throw, whoever leads the throws.

namespace UISystem {
class InGameController;
}

namespace Gameplay {

/// Never null: a room that the configs do not know changes nothing.
std::shared_ptr<Shared::Messages::Configs::RoomGame> FindRoom(int32_t roomId);

/// With the lane for predictions, once it is loaded.
void SetupPrediction(ObjectHolder& scene, Client::IPlayerData& playerData);
/// Has the replays of the match follow them, once the pins are there.
void RecordBallAndPins(const ObjectHolder& scene, Replayer::ReplayObjectProvider& recorded);

struct MatchSetup {
    Client::CoreLoop::CoreServices& Services;
    ObjectHolder& Scene;
    UISystem::IInGameController& Hud; ///< shown already
    UISystem::BallSelectModule& BallSelect;
    Gameplay::ExtraEffectHelper& EffectHelper;
    const Shared::Messages::Configs::RoomGame& Room;

    /// Makes screen, slingshot, prediction and lane known to each other, and the room felt.
    void Connect() const;
};

/// The screen of a match with a score sheet, as it is before the first throw.
void PrepareScreen(UISystem::InGameController& hud, Gameplay::ExtraEffectHelper& effectHelper);

/// Where the chosen ball will go; without one nothing is predicted.
void PredictFor(ObjectHolder& scene, const Engine::Text& ballId);
/// Behind the ball.
void SetupTrail(ObjectHolder& scene, bool isBallBlasterActive);

/// What of a player's gear counts on the lane.
struct ThrowerStats {
    int32_t Accuracy;
    int32_t Speed;
    int32_t Loft;
};

/// The lane plays with the stats of whoever throws.
void ApplyStats(const ThrowerStats& stats, Client::IPlayerData& playerData, ISlingshot& slingshot, PinHolder& pins,
                float pinMassFactor);

} // namespace Gameplay

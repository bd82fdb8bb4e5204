#pragma once

#include <cstdint>
#include <memory>

#include "core/services/CoreServices.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/ObjectHolder.h"
#include "model/match/Rooms.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/IInGameController.h"

// The functions of this file prepare every match for its first throw, whoever leads the throws.

namespace UISystem {
class InGameController;
}

namespace Gameplay {

/// Gives the room, and never null: a room that the configs do not know changes nothing.
std::shared_ptr<Shared::Messages::Configs::RoomGame> FindRoom(int32_t roomId);

/// Prepares the scene for predictions, once the lane for them is loaded.
void SetupPrediction(ObjectHolder& scene, Client::IPlayerData& playerData);
/// Makes the replays of the match follow ball and pins, once the pins are there.
void RecordBallAndPins(const ObjectHolder& scene, Replayer::ReplayObjectProvider& recorded);

struct MatchSetup {
    Client::CoreLoop::CoreServices& Services;
    ObjectHolder& Scene;
    UISystem::IInGameController& Hud; ///< The screen is shown already.
    UISystem::BallSelectModule& BallSelect;
    Gameplay::ExtraEffectHelper& EffectHelper;
    const Shared::Messages::Configs::RoomGame& Room;

    /// Makes screen, slingshot, prediction and lane known to each other, and applies what the room changes.
    void Connect() const;
};

/// Brings the screen of a match with a score sheet into its state before the first throw.
void PrepareScreen(UISystem::InGameController& hud, Gameplay::ExtraEffectHelper& effectHelper);

/// Predicts where the chosen ball will go. Without a ball nothing is predicted.
void PredictFor(ObjectHolder& scene, const Engine::Text& ballId);
/// Sets up the trail behind the ball.
void SetupTrail(ObjectHolder& scene, bool isBallBlasterActive);

/// The stats of a player's gear that count on the lane.
struct ThrowerStats {
    int32_t Accuracy;
    int32_t Speed;
    int32_t Loft;
};

/// Makes the lane play with the stats of the player who throws.
void ApplyStats(const ThrowerStats& stats, Client::IPlayerData& playerData, ISlingshot& slingshot, PinHolder& pins,
                float pinMassFactor);

} // namespace Gameplay

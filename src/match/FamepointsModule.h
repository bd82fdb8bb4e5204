#pragma once

#include <memory>
#include <string>

#include "core/data/constants/FamePoints.h"
#include "core/services/Forward.h"
#include "engine/base/Map.h"
#include "engine/base/Subscriptions.h"
#include "lane/control/ISlingshot.h"
#include "model/match/ThrowResult.h"
#include "screens/match/famepoints/GameplayFamePointModule.h"

namespace Shared::Messages::Configs {
struct FamePointsConfig;
struct RoomGame;
} // namespace Shared::Messages::Configs

namespace UISystem {
class FamePointFXHolder;
class InGameController;
} // namespace UISystem

namespace Gameplay {

using Game::Constants::FamePointsValuesTypes;

class Ball;
struct TurnContext;

/// Counts the followers for a good throw: some for each of its sides, and the sum is multiplied by what the result is
/// worth.
class FamepointsModule final : public Engine::Object {
public:
    FamepointsModule(Client::IPlayerData& playerData, TurnContext& turnContext,
                     const Shared::Messages::Configs::RoomGame& room);

    /// Gives the most followers of the match's room, with the player's charisma.
    int32_t MaxRoomFollowers() const { return _maxRoomFollowers; }

    /// Begins the throw. Followers fly around the ball while the player aims.
    void OnThrowStart(UISystem::InGameController& hud, const Ball& ball);
    void OnThrowEnd();
    void StopPrediction();
    /// Gives the followers for one side of the throw. The condition is 0 to 100, except for spin, where it is the
    /// ball's spin.
    int32_t CalculateFPValue(FamePointsValuesTypes type, float conditionValue) const;
    static float GetAccurancyProgress(SlingshotThrowStatus status);
    void AddThrowFP(FamePointsValuesTypes type, int32_t value, std::string_view descriptionText);
    /// Multiplies the followers that the throw has brought so far.
    void FinalizeFamePoints(Shared::Messages::ThrowResult throwResult);
    const Engine::Map<FamePointsValuesTypes, ThrowFPDescription>& ThrowValues() const { return _fpThrowValues; }

    bool ShouldShow = true; ///< Whether the prediction is shown.

private:
    void OnTossProgressChanged(const float& progress);
    void OnAccuracyProgressChanged(const SlingshotThrowStatus& status);
    void OnSpinChanged(const int32_t& spin);
    void ShowPrediction(FamePointsValuesTypes type, float share);

    static constexpr float FULL_CONDITION = 100.0f;
    static constexpr float THROWS_TO_FULL_HOUSE = 4.0f; ///< The number of strikes that win the whole room over.

    Client::IPlayerData& _playerData;
    TurnContext& _turnContext;
    std::shared_ptr<Shared::Messages::Configs::FamePointsConfig> _famePointsConfig;
    int32_t _maxSpin = 0;
    int32_t _maxRoomFollowers = 0;
    int32_t _maxThrowFollowers = 0;
    Engine::Map<FamePointsValuesTypes, ThrowFPDescription> _fpThrowValues;
    Engine::Ref<UISystem::FamePointFXHolder> _prediction; ///< The prediction for the throw in progress.
    Engine::Subscriptions _subscriptions;
    Engine::Subscriptions _aim; ///< These last until the ball is let go.
};

} // namespace Gameplay

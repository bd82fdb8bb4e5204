#pragma once

#include "core/data/TutorialStage.h"
#include "core/local_match/LocalMatchRouter.h"
#include "engine/base/Action.h"

namespace Shared::Messages {
class ISerializer;
}
namespace Shared::Messages::ReplayRecording {
struct RecordedReplay;
}

namespace Network {

/// Plays a match of the tutorial, of the physics experiments or of the test-replay window: against a recorded opponent,
/// or alone. At the end it sends what the server would, with rewards that never change.
class TutorialNetworkRouter final : public LocalMatchRouter {
public:
    using RecordedReplay = Shared::Messages::ReplayRecording::RecordedReplay;
    /// Gives the opponent's match, as a fresh copy at each call, or null when there is none.
    using Opponent = Engine::Delegate<std::shared_ptr<RecordedReplay>()>;

    static constexpr int32_t TUTORIAL_ROOM_ID = 1;

    int32_t GameRoomID = TUTORIAL_ROOM_ID;

    TutorialNetworkRouter(Client::IPlayerData& playerData, Tutorial::TutorialStage currentStage,
                          const Shared::Messages::ISerializer& serializer, Opponent opponent,
                          CustomNetworkMode customMode = CustomNetworkMode::None)
        : LocalMatchRouter(playerData)
        , _tutorialStage(currentStage)
        , _serializer(serializer)
        , _opponent(std::move(opponent))
        , _customMode(customMode)
    {
    }

    CustomNetworkMode CustomMode() const override { return _customMode; }

private:
    int32_t Room() const override { return GameRoomID; }
    std::shared_ptr<PlayerRackspotState> Rack() const override;
    void AddOpponent(Shared::Messages::StartMatchResponse& response) override;
    void AddOpponent(Shared::Messages::MatchSyncResponse& response) override;
    std::shared_ptr<Shared::Messages::OpponentReplayResponse> GetReplayResponse(int32_t requestId) override;
    MessagePtr Received(const std::shared_ptr<Shared::Messages::AddPlayerTurnRequest>& request) override;
    void SendMatchComplete() override;

    std::shared_ptr<Shared::Messages::PlayerMatchData> GetOpponentMatchData() const;
    Shared::List<Shared::Messages::Configs::ConsumableType> UsedConsumables() const;

    const Tutorial::TutorialStage _tutorialStage;
    const Shared::Messages::ISerializer& _serializer;
    const Opponent _opponent;
    const CustomNetworkMode _customMode;
};

} // namespace Network

#pragma once

#include <memory>

#include "core/data/PlayerData.h"
#include "network/NetworkRouter.h"

namespace Network {

using Shared::Text;

/// The player's balls, as a match takes them.
std::shared_ptr<Shared::Messages::ShortPlayerData::PlayerRackspotState> RackOf(Client::IPlayerData& playerData);

/// Answers the requests of a match as the server would, a moment later: the base of the routers. All other requests go
/// to the server.
class LocalMatchRouter : public INetworkRouter, public std::enable_shared_from_this<LocalMatchRouter> {
public:
    /// With neither, the match gets one of the room's sequences, and keeps it.
    Text PinLayoutId = ""; ///< of every fresh rack
    Text LayoutSequence = ""; ///< a layout for each of them; wins over the single one

    bool RouteSendedMessage(const MessagePtr& message) final;
    bool RouteRecevedMessage(const MessagePtr& /*message*/) final { return false; }
    void SetMatchModule(std::shared_ptr<Orvel::Match::IMatchModule> matchModule) final
    {
        _matchModule = std::move(matchModule);
    }
    void SetNetworkReceiver(INetworkReceiver* receiver) final { _receiver = receiver; }

protected:
    using PlayerRackspotState = Shared::Messages::ShortPlayerData::PlayerRackspotState;

    explicit LocalMatchRouter(Client::IPlayerData& playerData)
        : _playerData(playerData)
    {
    }

    virtual int32_t Room() const = 0;
    /// Whether all answers tell of the sequence that was drawn first.
    virtual bool KeepsDrawnSequence() const { return true; }
    /// The balls that the player brings.
    virtual std::shared_ptr<PlayerRackspotState> Rack() const { return RackOf(_playerData); }

    // What a match has beside the player: the base knows of nobody else.
    virtual void AddOpponent(Shared::Messages::StartMatchResponse& /*response*/) { }
    virtual void AddOpponent(Shared::Messages::MatchSyncResponse& /*response*/) { }
    virtual std::shared_ptr<Shared::Messages::OpponentReplayResponse> GetReplayResponse(int32_t requestId);

    /// The throw as the match is to record it.
    virtual MessagePtr Received(const std::shared_ptr<Shared::Messages::AddPlayerTurnRequest>& request);
    /// The match is over for the player, who has just been answered.
    virtual void SendMatchComplete() { }

    void Send(const MessagePtr& answer);
    const std::shared_ptr<Orvel::Match::IMatchModule>& MatchModule() const { return _matchModule; }

    Client::IPlayerData& _playerData;

private:
    struct PinLayouts {
        Shared::List<std::shared_ptr<Shared::Messages::MatchPinLayout>> Layouts;
        Text Sequence;
    };

    MessagePtr Answer(const MessagePtr& request);
    std::shared_ptr<Shared::Messages::MatchSyncResponse> GetSyncMessage(int32_t requestId);
    PinLayouts ChooseLayouts();
    void TellMatch(const MessagePtr& request);

    INetworkReceiver* _receiver = nullptr;
    std::shared_ptr<Orvel::Match::IMatchModule> _matchModule; ///< null until the match exists
};

} // namespace Network

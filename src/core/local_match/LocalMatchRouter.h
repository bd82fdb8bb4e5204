#pragma once

#include <memory>

#include "core/data/PlayerData.h"
#include "network/NetworkRouter.h"

namespace Network {

using Shared::Text;

/// Gives the player's balls, as a match takes them.
std::shared_ptr<Shared::Messages::ShortPlayerData::PlayerRackspotState> RackOf(Client::IPlayerData& playerData);

/// Answers the requests of a match as the server would, a moment later: the base of the routers. All other requests go
/// to the server.
class LocalMatchRouter : public INetworkRouter, public std::enable_shared_from_this<LocalMatchRouter> {
public:
    /// Without a layout and without a sequence, the match gets one of the room's sequences, and keeps it.
    Text PinLayoutId = ""; ///< The layout of every fresh rack.
    Text LayoutSequence = ""; ///< A layout for each fresh rack, which wins over the single one.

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
    /// Answers whether all answers tell of the sequence that was drawn first.
    virtual bool KeepsDrawnSequence() const { return true; }
    /// Gives the balls that the player brings.
    virtual std::shared_ptr<PlayerRackspotState> Rack() const { return RackOf(_playerData); }

    // Adds whatever the match has beside the player. The base knows of nobody else.
    virtual void AddOpponent(Shared::Messages::StartMatchResponse& /*response*/) { }
    virtual void AddOpponent(Shared::Messages::MatchSyncResponse& /*response*/) { }
    virtual std::shared_ptr<Shared::Messages::OpponentReplayResponse> GetReplayResponse(int32_t requestId);

    /// Gives the throw as the match is to record it.
    virtual MessagePtr Received(const std::shared_ptr<Shared::Messages::AddPlayerTurnRequest>& request);
    /// Tells that the match is over for the player, who has just been answered.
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
    std::shared_ptr<Orvel::Match::IMatchModule> _matchModule; ///< The module is null until the match exists.
};

} // namespace Network

#include "core/local_match/LocalMatchRouter.h"

#include "core/data/ConfigLocator.h"
#include "engine/base/Random.h"
#include "foundation/Director.h"
#include "foundation/Settings.h"
#include "match_rules/IMatchModule.h"
#include "match_rules/PinLayoutGenerator.h"
#include "match_rules/PlayerMatch.h"
#include "model/leagues/LeagueSeason.h"
#include "model/match/Constants.h"
#include "model/match/PinLayouts.h"
#include "model/match/Rooms.h"

namespace Network {
namespace {

using namespace Shared;
using namespace Shared::Messages;
using Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedRequest;
using Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedResponse;

constexpr float ANSWER_DELAY = 0.2f;

int32_t LevelOf(const Client::PlayerInventory& inventory, const Text& id)
{
    const auto item = inventory.GetCastedEntity<Entities::BaseUpgradeableEntity>(id);
    return item ? item->Level : 0;
}

std::shared_ptr<ShortPlayerData::PlayerInventoryState> WornBy(const Client::PlayerInventory& inventory)
{
    const auto worn = std::make_shared<ShortPlayerData::PlayerInventoryState>();
    if (const auto preset = inventory.InventoryModel() ? inventory.ActivePreset() : nullptr)
        for (const Text& id : preset->Entities) {
            const auto entry = std::make_shared<ShortPlayerData::PlayerInventoryState::InventoryEntryState>();
            entry->TemplateId = id;
            entry->Level = LevelOf(inventory, id);
            worn->InventoryState.push_back(entry);
        }
    return worn;
}

std::shared_ptr<ShortPlayerData> ProfileOf(Client::IPlayerData& player)
{
    const auto profile = std::make_shared<ShortPlayerData>();
    profile->Avatar = player.AvatarID().Get();
    profile->Nick = player.Nick().Get();
    profile->PlayerId = player.PlayerId().Get();
    profile->Rating = player.Rating().Get();
    const auto& leagues = player.Leagues().Get();
    profile->CurrentLeagueId = leagues && leagues->CurrentLeagueInfo ? leagues->CurrentLeagueInfo->LeagueId : Text("");
    profile->Charisma = player.PlayerItemStats().Charisma().Get();
    profile->EquipRate = player.PlayerItemStats().EquipRate().Get();
    profile->ProfileViews = player.ProfileViewCount().Get();
    if (const auto& stats = player.Stats().Get())
        profile->Stat = stats->ShortStat;
    profile->Inventory = WornBy(player.PlayerInventory());
    return profile;
}

std::shared_ptr<PlayerRpgCharacteristics> CharacteristicsOf(const Client::PlayerItemStats& stats)
{
    const auto characteristics = std::make_shared<PlayerRpgCharacteristics>();
    characteristics->Speed = static_cast<float>(stats.SpeedStat().Get());
    characteristics->Stamina = static_cast<float>(stats.StaminaStat().Get());
    characteristics->Accuracy = static_cast<float>(stats.AccuracyStat().Get());
    characteristics->Concentration = static_cast<float>(stats.ConcentrationStat().Get());
    characteristics->Loft = static_cast<float>(stats.LoftStat().Get());
    return characteristics;
}

} // namespace

std::shared_ptr<ShortPlayerData::PlayerRackspotState> RackOf(Client::IPlayerData& playerData)
{
    const auto& inventory = playerData.PlayerInventory();
    const auto rack = std::make_shared<ShortPlayerData::PlayerRackspotState>();
    if (!inventory.InventoryModel() || !inventory.Rackspot())
        return rack;
    for (const Text& id : inventory.Rackspot()->Entities) {
        const auto ball = std::make_shared<ShortPlayerData::PlayerRackspotState::MatchBallState>();
        ball->BallTemplateId = id;
        ball->Level = LevelOf(inventory, id);
        rack->BallsState.push_back(ball);
    }
    return rack;
}

bool LocalMatchRouter::RouteSendedMessage(const MessagePtr& message)
{
    const auto is = [&]<class... T>() { return (dynamic_cast<T*>(message.get()) || ...); };
    const bool endsMatch = is.operator()<LeaveMatchRequest, MatchCompletedRequest>();
    if (!endsMatch
        && !is.operator()<StartMatchRequest, MatchSyncRequest, OpponentReplayRequest, AddPlayerTurnRequest>())
        return false;
    if (const MessagePtr answer = Answer(message)) {
        // The game may take the router away before the answer is due.
        Director::Instance().GlobalScheduler().Schedule(
            [self = shared_from_this(), answer, endsMatch] {
                self->Send(answer);
                if (endsMatch)
                    self->SendMatchComplete();
            },
            ANSWER_DELAY);
    }
    return true;
}

void LocalMatchRouter::Send(const MessagePtr& answer)
{
    if (answer && _receiver)
        _receiver->OnReceve(answer);
}

void LocalMatchRouter::TellMatch(const MessagePtr& request)
{
    if (_matchModule)
        _matchModule->ProcessMessage(request.get(), _playerData.PlayerId().Get());
}

MessagePtr LocalMatchRouter::Answer(const MessagePtr& request)
{
    const int32_t id = request->RequestId;
    if (const auto start = std::dynamic_pointer_cast<StartMatchRequest>(request)) {
        const auto response = std::make_shared<StartMatchResponse>();
        response->RequestId = id;
        response->RoomTypeId = start->RoomID;
        AddOpponent(*response);
        return response;
    }
    if (const auto sync = std::dynamic_pointer_cast<MatchSyncRequest>(request))
        return _matchModule ? _matchModule->GetSyncMessage(*sync, _playerData.PlayerId().Get()) : GetSyncMessage(id);
    if (const auto turn = std::dynamic_pointer_cast<AddPlayerTurnRequest>(request)) {
        TellMatch(Received(turn));
        return nullptr;
    }
    MessagePtr response;
    if (std::dynamic_pointer_cast<OpponentReplayRequest>(request)) {
        TellMatch(request);
        return GetReplayResponse(id);
    }
    if (std::dynamic_pointer_cast<LeaveMatchRequest>(request)) {
        TellMatch(request);
        response = std::make_shared<LeaveMatchResponse>();
    } else {
        response = std::make_shared<MatchCompletedResponse>();
    }
    response->RequestId = id;
    return response;
}

MessagePtr LocalMatchRouter::Received(const std::shared_ptr<AddPlayerTurnRequest>& request) { return request; }

std::shared_ptr<OpponentReplayResponse> LocalMatchRouter::GetReplayResponse(int32_t requestId)
{
    const auto response = std::make_shared<OpponentReplayResponse>();
    response->RequestId = requestId;
    response->PlayerId = "-1";
    response->Replays = EMPTY;
    return response;
}

std::shared_ptr<MatchSyncResponse> LocalMatchRouter::GetSyncMessage(int32_t requestId)
{
    const auto response = std::make_shared<MatchSyncResponse>();
    response->RequestId = requestId;
    response->RoomId = Room();
    response->PlayerMetaData = EMPTY;
    const auto profile = ProfileOf(_playerData);
    profile->Rackspot = Rack();
    auto [layouts, sequence] = ChooseLayouts();
    response->PlayerMetaData.push_back(PlayerMatch::CreateMetaData(Room(), Settings::ControlType().Get(), profile,
                                                                   CharacteristicsOf(_playerData.PlayerItemStats()),
                                                                   std::move(layouts), std::move(sequence)));
    AddOpponent(*response);
    return response;
}

LocalMatchRouter::PinLayouts LocalMatchRouter::ChooseLayouts()
{
    const auto rooms = Client::ConfigLocator::BorrowTypedConfig<Configs::RoomsConfig>();
    const auto patterns = Client::ConfigLocator::BorrowTypedConfig<Configs::PinLayoutConfig>();
    PinLayouts chosen{EMPTY, LayoutSequence};
    List<Text> ids = EMPTY;
    if (LayoutSequence.empty() && !PinLayoutId.empty()) {
        for (int i = 0; i < Constants::PIN_LAYOUT_MAX_COUNT; ++i)
            ids.push_back(PinLayoutId);
    } else if (const auto room = rooms ? rooms->GetRoomData(Room()) : nullptr) {
        if (chosen.Sequence.empty() && !room->Sequences.empty())
            chosen.Sequence = Engine::Random::Shared().Pick(room->Sequences)->Id;
        if (room->ContainsSequence(chosen.Sequence))
            ids = RandomPinLayoutGenerator::GetLayoutIds(*room->GetPinLayoutSequence(chosen.Sequence));
    }
    if (ids.empty())
        Logger::Global().LogError("Room {0} has no pin layouts \"{1}\"", Room(), chosen.Sequence);

    for (const Text& id : ids) {
        const auto layout = patterns ? patterns->GetLayout(id) : nullptr;
        if (!layout)
            Logger::Global().LogError("Pin layout \"{0}\" is not configured", id);
        chosen.Layouts.push_back(std::make_shared<MatchPinLayout>(
            MatchPinLayout{id, layout ? layout->Pattern : Text(Constants::PIN_LAYOUT_DEFAULT_PATTERN)}));
    }
    if (KeepsDrawnSequence())
        LayoutSequence = chosen.Sequence;
    return chosen;
}

} // namespace Network

#include "screens/progress/leagues/LeaguePlayerDataProvider.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "model/leagues/LeagueMessages.h"
#include "model/leagues/LeaguesConfig.h"
#include "model/match/ShortPlayerData.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/RewardDescription.h"

using Client::ConfigLocator;
using Engine::Text;
using Shared::Messages::FindBy;
using Shared::Messages::Configs::LeagueRewards;
using Shared::Messages::Configs::LeaguesConfig;

namespace UISystem {

LeaguePlayerDataProvider::LeaguePlayerDataProvider(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _leagueModule(services.LeagueModule())
{
}

void LeaguePlayerDataProvider::Init(const Text& leagueId, int32_t version)
{
    ResetMovedCell();
    _leagueId = leagueId;
    _leagueVersion = version;
    _leagueConfig = ConfigLocator::BorrowTypedConfig<LeaguesConfig>();
    _activeLeagueDesc = _leagueConfig ? _leagueConfig->GetById(leagueId) : nullptr;
    const int promoted = _activeLeagueDesc ? _activeLeagueDesc->PromotionRange : -1;
    const int safe = _activeLeagueDesc ? _activeLeagueDesc->DemotionRange : -1;
    _promotionZoneIndex = promoted;
    _demotionZoneIndex = promoted >= 0 && safe >= 0 ? safe + 1 : safe;

    _totalCount = 0;
    if (!_leagueModule.CurrentLeagueRatingUpdated.Get())
        return;
    const int players = _leagueModule.GetLeaguePlayerCount(leagueId, version);
    if (players > 0)
        _totalCount = players + (_promotionZoneIndex >= 0 ? 1 : 0) + (_demotionZoneIndex >= 0 ? 1 : 0);
}

void LeaguePlayerDataProvider::Clear()
{
    ResetMovedCell();
    _promotionZoneIndex = _demotionZoneIndex = -1;
    _totalCount = 0;
    _leagueConfig.reset();
    _activeLeagueDesc.reset();
}

// --- Places and rows

int LeaguePlayerDataProvider::PlayerPlace() const
{
    return _leagueModule.GetLeagueRatingSlotIndexForPlayerId(_leagueId, _leagueVersion,
                                                             _services.PlayerData().PlayerId().Get());
}

int LeaguePlayerDataProvider::GetPlayerCellIndex() const { return GetActualCellIndex(PlayerPlace()); }

int LeaguePlayerDataProvider::GetTargetCellIndex() const
{
    return std::max(std::min(GetPlayerCellIndex() - 3, _totalCount - 1), 0);
}

int LeaguePlayerDataProvider::GetActualCellIndex(int place) const
{
    if (place < 0)
        return -1;
    if (place < _promotionZoneIndex)
        return place;
    int row = _promotionZoneIndex >= 0 ? place + 1 : place;
    if (_demotionZoneIndex >= 0 && row >= _demotionZoneIndex)
        ++row;
    return row;
}

void LeaguePlayerDataProvider::MovePlayerCell(int fromPlace, int toPlace)
{
    _movedFromIndex = fromPlace;
    _movedToIndex = toPlace;
}

int LeaguePlayerDataProvider::GetModifiedPlayerIndex(int place) const
{
    const int from = _movedFromIndex;
    const int to = _movedToIndex;
    if (from < 0 || to < 0)
        return place;
    if (place == to)
        return from;
    if (from <= place && place < to)
        return place + 1;
    if (to < place && place <= from)
        return place - 1;
    return place;
}

LeaguePlayerCell::Place LeaguePlayerDataProvider::DescribePlace(int place) const
{
    LeaguePlayerCell::Place described;
    described.Position = place + 1;
    if (!_activeLeagueDesc)
        return described;
    const Text rewardId = _activeLeagueDesc->GetRewardId(described.Position);
    const auto rewards = FindBy(_activeLeagueDesc->LeagueRewards, &LeagueRewards::Id, rewardId);
    if (!rewardId.IsAbsent() && rewards && !rewards->Rewards.empty() && rewards->Rewards.front())
        described.ChestId = rewards->Rewards.front()->EntityId;
    described.ChestIconPath = Client::GetChestIconPath(_services, described.ChestId);
    return described;
}

// --- The rows

std::string LeaguePlayerDataProvider::GetCellTypeKeyForIndex(int index)
{
    return index == _promotionZoneIndex || index == _demotionZoneIndex ? "PlayerZone" : "Player";
}

void LeaguePlayerDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    if (auto* zone = dynamic_cast<LeagueZoneCell*>(&cell)) {
        if (index == _promotionZoneIndex)
            zone->SetupPromotion();
        else
            zone->SetupDemotion();
        return;
    }
    const bool isBelowPromotion = _promotionZoneIndex >= 0 && index > _promotionZoneIndex;
    const bool isBelowDemotion = _demotionZoneIndex >= 0 && index > _demotionZoneIndex;
    const int placeIndex = index - (isBelowPromotion ? 1 : 0) - (isBelowDemotion ? 1 : 0);
    const auto slot =
        _leagueModule.GetLeagueRatingSlotByIndex(_leagueId, _leagueVersion, GetModifiedPlayerIndex(placeIndex));
    if (!slot)
        return; // The table is being fetched anew.
    const Client::IPlayerData& player = _services.PlayerData();
    const bool isPlayer = slot->Profile->PlayerId == player.PlayerId().Get();
    LeaguePlayerCell::Place place = DescribePlace(placeIndex);
    place.IsPromoted = _promotionZoneIndex >= 0 && !isBelowPromotion;
    place.IsDemoted = isBelowDemotion;
    place.IsFirst = placeIndex == 0;
    place.IsLast = _activeLeagueDesc && place.Position == _activeLeagueDesc->MaxPlayers;
    dynamic_cast<LeaguePlayerCell&>(cell).Setup(
        *slot, place, isPlayer, isPlayer ? player.IsPremiumAcive().Get() : slot->Profile->PaidRewardLineUnlocked);
}

void LeaguePlayerDataProvider::SetupPlayerCell(LeaguePlayerCell& cell) const
{
    const int place = PlayerPlace();
    if (const auto slot = _leagueModule.GetLeagueRatingSlotByIndex(_leagueId, _leagueVersion, place))
        cell.Setup(*slot, DescribePlace(place), /*isPlayer=*/false, _services.PlayerData().IsPremiumAcive().Get());
}

void LeaguePlayerDataProvider::CellWillDraw(UIScrollViewCell& cell)
{
    if (auto* player = dynamic_cast<LeaguePlayerCell*>(&cell)) {
        cell.Handlers.Add(player->OnChestIconClicked, {*this, &LeaguePlayerDataProvider::RaiseChest});
        cell.Handlers.Add(player->OnProfileClicked, {*this, &LeaguePlayerDataProvider::RaiseProfile});
        cell.Handlers.Add(player->OnVisibilityChanged, {*this, &LeaguePlayerDataProvider::HandleCellVisibilityChanged});
    }
}

void LeaguePlayerDataProvider::CellWillHide(UIScrollViewCell& cell)
{
    cell.SetVisible(false); // The cell may be removed without having left the screen before.
}

void LeaguePlayerDataProvider::HandleCellVisibilityChanged(UIScrollViewCell& cell)
{
    if (dynamic_cast<LeaguePlayerCell&>(cell).PlayerId() == _services.PlayerData().PlayerId().Get())
        OnPlayerCellVisibilityChanged.Raise(cell.IsVisible(), GetPlayerCellIndex());
}

} // namespace UISystem

/*
 * Feeds the ladder's list from the config of the leagues. Init builds a sorted list of
 * descriptions and remembers the player's league; the index getters and UpdateCellAtIndex then
 * work on that list until Clear empties it. Without a config the list is empty, the player's row
 * is -1 and the list opens at 0.
 */
#include "screens/progress/leagues/LeagueInfoDataProvider.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/services/CoreServices.h"
#include "model/leagues/LeaguesConfig.h"
#include "screens/progress/leagues/LeagueCells.h"

using Client::ConfigLocator;
using Engine::Text;
using Shared::Messages::Configs::LeagueDescription;
using Shared::Messages::Configs::LeaguesConfig;

namespace UISystem {

void LeagueInfoDataProvider::Init(const Text& playersLeagueId)
{
    _currentPlayerLeagueId = playersLeagueId;
    _leagueConfig = ConfigLocator::BorrowTypedConfig<LeaguesConfig>();
    _leagueDescriptions.clear();
    if (_leagueConfig)
        _leagueDescriptions = _leagueConfig->LeagueDescriptions.Items();
    // Nulls must go before the sort, which reads Order through each pointer. The sort is stable,
    // so leagues of equal order keep the config's sequence.
    std::erase(_leagueDescriptions, nullptr);
    std::ranges::stable_sort(_leagueDescriptions, {}, &LeagueDescription::Order);
}

void LeagueInfoDataProvider::Clear()
{
    _currentPlayerLeagueId = "";
    _leagueDescriptions.clear();
    _leagueConfig.reset();
}

int LeagueInfoDataProvider::GetPlayerCellIndex() const
{
    const auto found = std::ranges::find(_leagueDescriptions, _currentPlayerLeagueId, &LeagueDescription::Id);
    return found == _leagueDescriptions.end() ? -1 : static_cast<int>(found - _leagueDescriptions.begin());
}

int LeagueInfoDataProvider::GetTargetCellIndex() const
{
    const int player = GetPlayerCellIndex();
    const int last = static_cast<int>(_leagueDescriptions.size()) - 1;
    if (player < 0)
        return 0;
    // With ten leagues, row 5 opens at 4, row 1 at 0, and rows 8 and 9 both at 6. The clamp serves
    // short lists: a sole league gives 0 - 3, hence 0. An empty list has returned above, as its
    // upper bound would be -1.
    int target = player - 1;
    if (player == last)
        target = player - 3;
    else if (player == last - 1)
        target = player - 2;
    else if (player < 2)
        target = 0;
    return std::clamp(target, 0, last);
}

void LeagueInfoDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    const LeagueDescription& league = *_leagueDescriptions[static_cast<size_t>(index)];
    const Client::LeagueVisualConfigData* visual = _services.TemplateHolder().GetVisualLeagueData(league.Id);
    // If the player's league is not found, this is -1 and the next row would be 0, so the check
    // for player >= 0 keeps the first league from being marked as next. A league without visual
    // data gets an empty name and icon path.
    const int player = GetPlayerCellIndex();
    dynamic_cast<LeagueInfoCell&>(cell).Setup(
        visual ? Client::Localization::GetTranslation(visual->Name) : Text(),
        visual ? Client::EntityTemplatesHolder::GetPathToLeagueIcon(visual->Icon) : std::string(),
        league.CardsMultiplyer, index == player, player >= 0 && index == player + 1);
}

} // namespace UISystem

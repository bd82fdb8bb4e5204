#include "integrations/ClientAnalyticHelper.h"

#include <algorithm>
#include <iterator>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "engine/base/Clock.h"
#include "engine/base/TypeName.h"
#include "model/fame/FameLevels.h"
#include "model/leagues/LeagueSeason.h"
#include "model/season/SeasonPass.h"
#include "tutorial/TutorialModule.h"

using Engine::DateTime;

namespace Client {

namespace {

/// Up to a number, one of so many each.
struct Milestones {
    int64_t Last;
    int64_t Step;
};
constexpr Milestones MILESTONES[] = {{20, 1},     {50, 5},     {100, 10},     {500, 50},
                                     {1000, 100}, {5000, 500}, {10000, 1000}, {100000, 10000}};

int32_t FameLevelOf(int64_t followers)
{
    const auto config = ConfigLocator::GetTypedConfig<Shared::Messages::Configs::FameLevelConfig>();
    const auto level = config ? config->GetFameLevel(followers) : nullptr;
    return level ? level->Id : 0;
}

int32_t DaysSince(DateTime date)
{
    constexpr int64_t SECONDS_OF_A_DAY = 86400;
    return static_cast<int32_t>(Engine::Clock::UnixSeconds() / SECONDS_OF_A_DAY
                                - date.UnixSeconds() / SECONDS_OF_A_DAY);
}

void FillStatistics(AnalyticParameters& data, const PlayerSharedStat* stats, int64_t totalGames)
{
    const auto* counts = stats ? stats->ShortStat.get() : nullptr;
    const DateTime joined = DateTime::FromUnixSeconds(stats ? stats->DateOfJoin : 0);
    data["status"] = std::string(Engine::EnumName(stats ? stats->Status : Status::NonPaying));
    data["fame_lvl"] = counts ? FameLevelOf(counts->Followers) : 0;
    data["winrate"] = counts ? static_cast<float>(counts->WinRate) : 0.0f;
    data["games"] = totalGames;
    data["date_of_join"] = stats ? Engine::Format("{0:dd.MM.yyyy}", joined) : "-";
    data["cur_followers"] = counts ? counts->Followers : int64_t{0};
    data["collected_common_items"] = counts ? int32_t{counts->EarnedCommonItems} : -1;
    data["collected_rare_items"] = counts ? int32_t{counts->EarnedRareItems} : -1;
    data["collected_epic_items"] = counts ? int32_t{counts->EarnedEpicItems} : -1;
    data["lt_day"] = stats ? DaysSince(joined) : 0;
}

} // namespace

void ClientAnalyticHelper::FillBaseAnalyticParams(AnalyticParameters& data) const
{
    // The order is that of the log. Values of nobody first; a player's take their places.
    data["player_id"] = std::string("-1");
    data["rating"] = int32_t{-1};
    data["soft_balance"] = uint64_t{0};
    data["hard_balance"] = uint64_t{0};
    data["cur_room"] = int32_t{1};
    FillStatistics(data, _playerData ? _playerData->Stats().Get().get() : nullptr, GetTotalGames());
    data["cur_league"] = std::string();
    data["cur_league_position"] = int32_t{-1};
    data["cur_equipRate"] = uint64_t{0};
    data["cur_charisma"] = 0.0f;
    data["cur_profileViews"] = int64_t{0};
    data["cur_rfm_segment"] = std::string();
    data["spass_status"] = false;
    data["collected_balls_items"] = int32_t{-1};
    data["collected_gear_items"] = int32_t{-1};
    data["interstitial_disable_status"] = false;
    if (!_playerData)
        return;

    const IPlayerData& player = *_playerData;
    const Engine::Text& id = player.PlayerId().Get();
    data["player_id"] = id.IsAbsent() ? AnalyticValue{} : AnalyticValue{std::string(id)};
    data["rating"] = player.Rating().Get();
    data["soft_balance"] = player.CurrenrySilver().Get();
    data["hard_balance"] = player.CurrenryGold().Get();
    data["cur_room"] = player.LastUnlockerRoomId().Get();
    if (const auto& leagues = player.Leagues().Get(); leagues && leagues->CurrentLeagueInfo) {
        data["cur_league"] = std::string(leagues->CurrentLeagueInfo->LeagueId);
        data["cur_league_position"] = leagues->CurrentLeagueInfo->Place;
    }
    data["cur_equipRate"] = player.PlayerItemStats().EquipRate().Get();
    data["cur_charisma"] = player.PlayerItemStats().Charisma().Get();
    data["cur_profileViews"] = player.ProfileViewCount().Get();
    if (const auto& offers = player.SpecialOffersData().SpecialOffers(); offers && offers->PlayerSegment)
        data["cur_rfm_segment"] = offers->PlayerSegment->Letters();
    if (const auto& line = player.RewardLine().Get(); line && line->CurrentSeason)
        data["spass_status"] = line->CurrentSeason->PaidRewardLineUnlocked;
    data["collected_balls_items"] = int32_t{player.PlayerInventory().OwnedBalls()};
    data["collected_gear_items"] = int32_t{player.PlayerInventory().OwnedGears()};
    data["interstitial_disable_status"] = player.AdsDisabled().Get();
}

int64_t ClientAnalyticHelper::GetTotalGames() const
{
    const auto stats = _playerData ? _playerData->Stats().Get() : nullptr;
    if (!stats || !stats->ShortStat)
        return 0;
    const bool isLearning = _tutorialModule && _tutorialModule->CurrentTutorialStage() < Tutorial::TutorialStage::Six;
    return isLearning ? -1 : stats->ShortStat->TotalMatches;
}

bool ClientAnalyticHelper::NeedTrackEventForValue(int64_t value)
{
    const auto milestones = std::ranges::find_if(MILESTONES, [&](const auto& row) { return value <= row.Last; });
    return value >= -1 && milestones != std::end(MILESTONES) && value % milestones->Step == 0;
}

AnalyticParameters ClientAnalyticHelper::PlayerStats(IPlayerData& playerData)
{
    return ParametersOf(playerData.GetAnalyticPlayerStats());
}

} // namespace Client

#include "integrations/ClientAnalyticHelper.h"

#include <algorithm>
#include <iterator>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Clock.h"
#include "engine/base/TypeName.h"
#include "model/fame/FameLevels.h"
#include "model/leagues/LeagueSeason.h"
#include "model/season/SeasonPass.h"

using Engine::DateTime;

namespace Client {

namespace {

/// Up to the number `Last` every `Step`th value is a milestone.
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

/// Gives the values that every event tells, in the order of the log, as they are without a player.
const AnalyticParameters& ParametersOfNobody()
{
    static const AnalyticParameters parameters{{"player_id", "-1"},
                                               {"rating", int32_t{-1}},
                                               {"soft_balance", uint64_t{0}},
                                               {"hard_balance", uint64_t{0}},
                                               {"cur_room", int32_t{1}},
                                               {"status", "NonPaying"},
                                               {"fame_lvl", int32_t{0}},
                                               {"winrate", 0.0f},
                                               {"games", int64_t{0}},
                                               {"date_of_join", "-"},
                                               {"cur_league", ""},
                                               {"cur_league_position", int32_t{-1}},
                                               {"cur_equipRate", uint64_t{0}},
                                               {"cur_charisma", 0.0f},
                                               {"cur_profileViews", int64_t{0}},
                                               {"cur_rfm_segment", ""},
                                               {"cur_followers", int64_t{0}},
                                               {"spass_status", false},
                                               {"collected_common_items", int32_t{-1}},
                                               {"collected_rare_items", int32_t{-1}},
                                               {"collected_epic_items", int32_t{-1}},
                                               {"collected_balls_items", int32_t{-1}},
                                               {"collected_gear_items", int32_t{-1}},
                                               {"interstitial_disable_status", false},
                                               {"lt_day", int32_t{0}}};
    return parameters;
}

void FillStatistics(AnalyticParameters& data, const PlayerSharedStat& stats)
{
    const DateTime joined = DateTime::FromUnixSeconds(stats.DateOfJoin);
    data["status"] = std::string(Engine::EnumName(stats.Status));
    data["date_of_join"] = Engine::Format("{0:dd.MM.yyyy}", joined);
    data["lt_day"] = DaysSince(joined);
    if (!stats.ShortStat)
        return;
    const auto& counts = *stats.ShortStat;
    data["fame_lvl"] = FameLevelOf(counts.Followers);
    data["winrate"] = static_cast<float>(counts.WinRate);
    data["cur_followers"] = counts.Followers;
    data["collected_common_items"] = int32_t{counts.EarnedCommonItems};
    data["collected_rare_items"] = int32_t{counts.EarnedRareItems};
    data["collected_epic_items"] = int32_t{counts.EarnedEpicItems};
}

} // namespace

void ClientAnalyticHelper::FillBaseAnalyticParams(AnalyticParameters& data) const
{
    for (const auto& [name, value] : ParametersOfNobody())
        data[name] = value;
    if (!_playerData)
        return;

    const IPlayerData& player = *_playerData;
    const Engine::Text& id = player.PlayerId().Get();
    data["player_id"] = id.IsAbsent() ? AnalyticValue{} : AnalyticValue{std::string(id)};
    data["rating"] = player.Rating().Get();
    data["soft_balance"] = player.CurrenrySilver().Get();
    data["hard_balance"] = player.CurrenryGold().Get();
    data["cur_room"] = player.LastUnlockerRoomId().Get();
    data["games"] = GetTotalGames();
    if (const auto& stats = player.Stats().Get())
        FillStatistics(data, *stats);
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
    return isLearning ? int64_t{-1} : int64_t{stats->ShortStat->TotalMatches};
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

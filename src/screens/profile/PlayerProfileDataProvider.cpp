/*
 * Builds the profile to show from one of two sources: the live data of the device's own player, or
 * the short record of somebody else. Both ways end in Show, which replaces the profile and the
 * three bound values together. Only the own profile then subscribes to changes. Profiles from
 * records with an id go through a cache shared by the providers, because MakeProfile may fill gaps
 * with random values that would differ at each call.
 */
#include "screens/profile/PlayerProfileDataProvider.h"

#include <utility>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "foundation/LimitedSizeDictionary.h"
#include "foundation/Logger.h"
#include "model/leagues/LeagueSeason.h"
#include "model/player/PlayerDataFallback.h"
#include "model/profile/ProfileData.h"

using Shared::Messages::ShortPlayerData;
using Shared::Messages::Configs::ProfileDataFallbackConfig;
using Shared::Messages::Entities::PlayerDataFallback;

namespace Client {

namespace {

using ItemInfo = PlayerProfileData::ItemInfo;

// A rack with fewer than 6 balls is filled up to 7, while one with exactly 6 stays as it is. So 5
// balls become 7, with two beginner's balls at the end.
constexpr int FEWEST_BALLS = 6;
constexpr int COMPLETED_BALLS = 7;
constexpr const char* BEGINNERS_BALL = "newbie_1";
constexpr const char* FIRST_LEAGUE = "league_1";

// The static lives as long as the process, so a profile made through one provider is found again
// by another.
LimitedSizeDictionary<std::string, PlayerProfileData>& CachedProfiles()
{
    static LimitedSizeDictionary<std::string, PlayerProfileData> profiles(PlayerProfileDataProvider::MAX_CACHE_COUNT);
    return profiles;
}

// Keeps the order of the ids. An id that the inventory doesn't resolve to an upgradeable entity is
// skipped, so the result can be shorter than the list of ids.
List<ItemInfo> OwnItems(const PlayerInventory& inventory, const List<Text>& ids)
{
    List<ItemInfo> items = Engine::EMPTY;
    for (const Text& id : ids)
        if (const auto item = inventory.GetCastedEntity<Shared::Messages::Entities::BaseUpgradeableEntity>(id))
            items.push_back({id, item->Level});
    return items;
}

// The outer loop runs over the initial state to get the rack's order, and the inner one finds the
// level. With the order a, b and the states b at level 3, a at level 1, the result is a 1, b 3.
// Ids without a state drop out and count as missing for the filling below.
List<ItemInfo> BallsOf(const ShortPlayerData& data)
{
    List<ItemInfo> balls = Engine::EMPTY;
    if (data.Rackspot)
        for (const Text& id : data.Rackspot->InitialBallsState)
            for (const auto& ball : data.Rackspot->BallsState)
                if (ball && ball->BallTemplateId == id)
                    balls.push_back({id, ball->Level});
    if (balls.Count() < FEWEST_BALLS) {
        Logger::Global().LogError("Player do not have balls!!!!! ID {0}", data.PlayerId);
        while (balls.Count() < COMPLETED_BALLS)
            balls.push_back({BEGINNERS_BALL, 1});
    }
    return balls;
}

/// Gives the ranges from which a profile is made up. They are empty when the server has none.
std::shared_ptr<const PlayerDataFallback> FallbackFor(int32_t rating)
{
    // The rating is looked up only in a list that has entries. The result is never null, so
    // callers read its ranges without a check.
    const auto config = ConfigLocator::GetTypedConfig<ProfileDataFallbackConfig>();
    const auto fallback =
        config && !config->PlayerDataFallbacks.empty() ? config->GetFallbackByRating(rating) : nullptr;
    return fallback ? fallback : std::make_shared<PlayerDataFallback>();
}

/// Draws a value from a range. It is 0 where there is no range.
auto Draw(const auto& range) { return range ? range->GetRandValue() : decltype(range->GetRandValue()){}; }

// The rating picks the ranges, so it has to be in the profile before this is called.
void MakeUp(PlayerProfileData& profile)
{
    const auto fallback = FallbackFor(profile.Rating);
    profile.Charisma = Draw(fallback->PlayerCharisma);
    profile.ProfileViews = Draw(fallback->ProfieViews);
    profile.EquipRate = static_cast<uint64_t>(Draw(fallback->ER));
    profile.Silver = static_cast<uint64_t>(Draw(fallback->LifetimeSilver));
    profile.PaidRewardLineUnlocked = fallback->IsPremiumAcive;

    const auto stats = std::make_shared<PlayerProfileData::Stat>();
    // The ranges give one type of number, while the statistics differ in theirs, so each draw is
    // cast to the type of the field it fills.
    const auto draw = [](auto& value, const PlayerDataFallback::Range& range) {
        value = static_cast<std::remove_reference_t<decltype(value)>>(Draw(range));
    };
    draw(stats->DownedPins, fallback->Pins);
    draw(stats->EarnedCommonItems, fallback->CommonCollected);
    draw(stats->EarnedEpicItems, fallback->EpicCollected);
    draw(stats->EarnedRareItems, fallback->RareCollected);
    draw(stats->Followers, fallback->Followers);
    draw(stats->IdealMatches, fallback->PerfectGame);
    draw(stats->LongestWinStreak, fallback->LongestWinstreak);
    draw(stats->TotalFollowers, fallback->LifetimeFollowers);
    draw(stats->TotalMatches, fallback->GamesPlayed);
    draw(stats->TotalSilverEarned, fallback->LifetimeSilver);
    draw(stats->TotalSpares, fallback->Spares);
    draw(stats->TotalStrikes, fallback->Strikes);
    // The range is in percent and the statistic is a fraction: a draw of 55 is stored as 0.55.
    stats->WinRate = static_cast<float>(Draw(fallback->Winrate)) / 100.0f;
    profile.PlayerStats = stats;

    // One piece is drawn from each of the six lists. A list that yields none adds nothing, so a
    // made-up player can wear fewer than six.
    for (const auto* gears : {&fallback->Glasses, &fallback->Shoes, &fallback->Gloves, &fallback->Medallions,
                              &fallback->Workout, &fallback->Character})
        if (const auto gear = PlayerDataFallback::GetRandGear(*gears))
            profile.Gears.push_back({gear->TemplateID, gear->Level});
}

Text LeagueOf(IPlayerData& playerData)
{
    const auto leagues = playerData.Leagues().Get();
    return leagues && leagues->CurrentLeagueInfo ? leagues->CurrentLeagueInfo->LeagueId : Text("");
}

} // namespace

// Another player's id is turned away before anything changes, so the profile shown until then
// stays, along with its subscriptions.
bool PlayerProfileDataProvider::Setup(std::string_view playerId)
{
    if (playerId != _playerData.PlayerId().Get()) {
        Logger::Global().LogError("SETUP PROFILE WITH ID Works for current user profile only (for NOW)");
        return false;
    }
    const PlayerInventory& inventory = _playerData.PlayerInventory();
    PlayerProfileData profile;
    profile.PlayerID = playerId;
    profile.Nick = _playerData.Nick().Get();
    profile.AvatarID = _playerData.AvatarID().Get();
    profile.Rating = _playerData.Rating().Get();
    profile.CurrentLeagueId = LeagueOf(_playerData);
    profile.Charisma = _playerData.PlayerItemStats().Charisma().Get();
    profile.ProfileViews = _playerData.ProfileViewCount().Get();
    profile.EquipRate = _playerData.PlayerItemStats().EquipRate().Get();
    profile.PaidRewardLineUnlocked = _playerData.IsPremiumAcive().Get();
    // Without statistics the profile keeps the default object it was created with, so the pointer
    // can be read for the silver below.
    if (const auto stats = _playerData.Stats().Get(); stats && stats->ShortStat)
        profile.PlayerStats = stats->ShortStat;
    profile.Silver = profile.PlayerStats->TotalSilverEarned;
    if (inventory.InventoryModel()) {
        profile.Balls = OwnItems(inventory, inventory.Rackspot()->Entities);
        if (const auto preset = inventory.ActivePreset())
            profile.Gears = OwnItems(inventory, preset->Entities);
    }
    // Show has to come before the bindings, as it clears the subscriptions. The bindings update
    // only the three bound values; what Profile() returns stays as it was at this call.
    Show(std::move(profile));
    Bind(_subscriptions, _playerData.Nick(), [this](const Text& nick) { _nick.Set(nick); });
    Bind(_subscriptions, _playerData.AvatarID(), [this](const Text& avatarID) { _avatarID.Set(avatarID); });
    Bind(_subscriptions, _playerData.Leagues(), [this](const auto&) { _currentLeagueId.Set(LeagueOf(_playerData)); });
    return true;
}

// A profile without an id has no key for the cache, so it is made anew at each call and its random
// values may change.
void PlayerProfileDataProvider::Setup(const ShortPlayerData& shortPlayerData)
{
    const std::string id = shortPlayerData.PlayerId.Str();
    if (id.empty()) // Players whom the game made up have no id.
        return Show(MakeProfile(shortPlayerData));
    if (id == _playerData.PlayerId().Get()) {
        Setup(id);
        return;
    }
    auto& known = CachedProfiles();
    // While an id is cached, a newer record of the same player is not read. Show gets a copy, so
    // the cached entry stays as it was made.
    if (!known.ContainsKey(id))
        known.Add(id, MakeProfile(shortPlayerData));
    Show(known[id]);
}

// The old subscriptions go first, so that a change to the own player can't overwrite the values of
// the profile shown next. The profile is stored before the bound values are set, so their
// listeners already find the new one in Profile().
void PlayerProfileDataProvider::Show(PlayerProfileData profile)
{
    Clear();
    _profile = std::move(profile);
    _nick.Set(_profile.Nick);
    _avatarID.Set(_profile.AvatarID);
    _currentLeagueId.Set(_profile.CurrentLeagueId);
}

PlayerProfileData PlayerProfileDataProvider::MakeProfile(const ShortPlayerData& data) const
{
    PlayerProfileData profile;
    profile.PlayerID = data.PlayerId;
    profile.Nick = data.Nick;
    profile.AvatarID = data.Avatar;
    profile.Rating = data.Rating;
    profile.Balls = BallsOf(data);
    // Either part is enough for the record's own values to be used. With statistics alone the gear
    // stays empty; with an inventory alone the statistics and the silver keep their defaults.
    if (data.Stat || data.Inventory) {
        profile.CurrentLeagueId = data.CurrentLeagueId;
        profile.Charisma = data.Charisma;
        profile.ProfileViews = data.ProfileViews;
        profile.EquipRate = data.EquipRate;
        profile.PaidRewardLineUnlocked = data.PaidRewardLineUnlocked;
        if (data.Stat)
            profile.PlayerStats = data.Stat;
        profile.Silver = profile.PlayerStats->TotalSilverEarned;
        if (data.Inventory)
            for (const auto& gear : data.Inventory->InventoryState)
                if (gear)
                    profile.Gears.push_back({gear->TemplateId, gear->Level});
    } else {
        MakeUp(profile);
    }
    // Zero views count as missing, also in a record that has statistics. The number stays 0 if
    // there is no range to draw from.
    if (profile.ProfileViews == 0)
        profile.ProfileViews = Draw(FallbackFor(data.Rating)->ProfieViews);
    // MakeUp sets no league, so made-up profiles get theirs here: that of the device's player, or
    // the first league if that one is unknown too.
    if (profile.CurrentLeagueId.empty())
        profile.CurrentLeagueId = LeagueOf(_playerData);
    if (profile.CurrentLeagueId.empty())
        profile.CurrentLeagueId = FIRST_LEAGUE;
    return profile;
}

} // namespace Client

/*
 * Checks how PlayerData takes in the components that the server sends and passes them on as bound
 * values, events and small queries. Most tests hand over components with UpdateComponents, or a
 * whole model with SetPlayerModel, and then read the part of PlayerData concerned. The order in
 * which listeners are told matters as much as the values, so several tests write the calls into a
 * string. Time is simulated with a held clock and World.Step. The last test needs no player and
 * checks InventoryNewItemHelper against PlayerStorage directly.
 */
#include "core/data/PlayerData.h"

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "engine/base/Clock.h"
#include "engine/device/StoredSettings.h"
#include "engine/scene/World.h"
#include "foundation/PlayerStorage.h"
#include "model/chests/WinChests.h"
#include "model/events/RewardableEvents.h"
#include "model/fame/FameProgress.h"
#include "model/season/SeasonPass.h"
#include "model/shop/SpecialOffers.h"
#include "tests/foundation/TestLog.h"

using namespace Client;
using namespace Shared::Messages;
using Shared::EMPTY;

namespace {

// PlayerStorage and Clock are static and outlast a test. The storage is therefore emptied for each
// one, and the destructor releases the clock even when an assertion has ended the test early.
class PlayerDataTest : public testing::Test {
protected:
    PlayerDataTest() { PlayerStorage::DeleteAll(); }
    ~PlayerDataTest() override { Engine::Clock::Reset(); }

    // The order of these members matters: Data is built with a reference to Templates, so
    // Templates has to exist before it and is destroyed after it.
    Engine::World World;
    EntityTemplatesHolder Templates;
    PlayerData Data{Templates};
};

// Fields that `fill` leaves alone keep their defaults, as in a component that carries little. T
// has to be named by the caller, since it cannot be deduced from a lambda.
template <class T>
std::shared_ptr<T> Component(const std::function<void(T&)>& fill)
{
    const auto component = std::make_shared<T>();
    fill(*component);
    return component;
}

} // namespace

TEST_F(PlayerDataTest, TellsEachValueInOrderAndTheLoginLast)
{
    std::string order;
    // Returns a listener that appends its name. It copies `name` but refers to `order`, so `order`
    // has to outlive the bindings' use. Binding tells nothing by itself: the string is not cleared
    // before the first check, and yet each name stands in it once.
    const auto note = [&](const char* name) { return [&order, name](const auto&) { order += name; }; };
    Data.PlayerId().Bind(ValueChangedDelegate<Text>(note("id ")), true);
    Data.Nick().Bind(ValueChangedDelegate<Text>(note("nick ")), true);
    Data.Rating().Bind(ValueChangedDelegate<int32_t>(note("rating ")), true);
    Data.AdsDisabled().Bind(ValueChangedDelegate<bool>(note("ads ")), true);
    Data.CurrenrySilver().Bind(ValueChangedDelegate<uint64_t>(note("silver ")), true);
    // Reads the silver while the gold is being told. "early " would show that a listener for gold
    // can still see the old silver.
    const auto noteGold = [&](const uint64_t&) { order += Data.CurrenrySilver().Get() == 5 ? "gold " : "early "; };
    Data.CurrenryGold().Bind(ValueChangedDelegate<uint64_t>(noteGold), true);
    Data.UnlockedRooms().Bind(ValueChangedDelegate<List<int32_t>>(note("rooms ")), true);
    Data.LastUnlockerRoomId().Bind(ValueChangedDelegate<int32_t>(note("last ")), true);
    Data.WinChestList().Bind(ValueChangedDelegate<PlayerData::WinChests>(note("chests ")), true);
    Data.ExtraWinChest().Bind(ValueChangedDelegate<std::shared_ptr<ExtraWinChest>>(note("extra ")), true);
    Data.IsPremiumAcive().Bind(ValueChangedDelegate<bool>(note("premium ")), true);
    Data.RewardLine().Bind(ValueChangedDelegate<std::shared_ptr<PlayerSharedRewardLine>>(note("line ")), true);
    Data.IsAuthorized().Bind(ValueChangedDelegate<bool>(note("authorized")), true);

    const auto model = std::make_shared<PlayerSharedModel>();
    model->PlayerId = "p7";
    model->SetComponent(Component<PlayerSharedInfo>([](auto& info) {
        info.Nick = "Ann";
        info.Rating = 3;
        info.AdsDisabled = true;
    }));
    model->SetComponent(Component<PlayerSharedWallet>([](auto& wallet) {
        wallet.Silver = 5;
        wallet.Gold = 1;
    }));
    const auto rooms = Component<PlayerSharedRooms>([](auto& component) {
        component.UnlockedRooms = {1, 2};
        component.LastUnlockedRoomId = 2;
    });
    model->SetComponent(rooms);
    // An empty component is enough for the chests and the extra chest to be told.
    model->SetComponent(Component<PlayerSharedWinChests>([](auto&) { }));
    model->SetComponent(Component<PlayerSharedRewardLine>([](auto& line) {
        line.CurrentSeason = std::make_shared<RewardLine::SeasonVersion>();
        // The premium state comes from the current season in the reward line, not from a value of
        // its own.
        line.CurrentSeason->PaidRewardLineUnlocked = true;
    }));
    Data.SetPlayerModel(model);
    // "authorized" comes last, so whoever waits for the login finds the other values in place.
    EXPECT_EQ(order, "id nick rating ads silver gold rooms last chests extra line premium authorized");

    order.clear();
    // Hands over the very same objects. Nick, rating and ads compare equal and stay silent, while
    // the rooms are told although nothing in them has changed.
    Data.UpdateComponents({model->GetComponent<PlayerSharedInfo>(), rooms});
    EXPECT_EQ(order, "rooms last ") << "equal values are not told again, but the room is";

    // This reward line has no CurrentSeason. The premium state is then left as it was instead of
    // falling back to false.
    Data.UpdateComponents({Component<PlayerSharedRewardLine>([](auto&) { })});
    EXPECT_TRUE(Data.IsPremiumAcive().Get()) << "between two seasons";
}

TEST_F(PlayerDataTest, KeepsTheBoostersThatAreShownInTheirOrder)
{
    // Each call sends a new component, so the boosters of the call before are replaced and not
    // added to.
    const auto give = [&](std::initializer_list<std::pair<ConsumableType, int>> held) {
        Data.UpdateComponents({Component<PlayerSharedConsumables>([&](auto& component) {
            for (const auto& [type, count] : held) {
                component.Consumables.emplace_back().Type = type;
                component.Consumables.back().Count = count;
            }
        })});
    };
    const ConsumablesData& consumables = Data.ConsumablesData();
    // Three kinds are given but two are kept: WinOnLoose is not among those shown. Focus is
    // preferred for the first throw although Luck was given before it.
    give({{ConsumableType::FirstThrowLuck, 2}, {ConsumableType::WinOnLoose, 4}, {ConsumableType::FirstThrowFocus, 1}});
    EXPECT_EQ(consumables.Consumables()->Consumables.size(), 2u);
    EXPECT_EQ(consumables.GetFirstThrowConsumable(), ConsumableType::FirstThrowFocus);
    EXPECT_FALSE(consumables.IsConsumablesForFirstThrowChanged()) << "nothing to compare with";
    // The first-throw boosters go from Luck and Focus to Luck alone, which counts as a change now
    // that there is an earlier list.
    give({{ConsumableType::FirstThrowLuck, 2}, {ConsumableType::RatingSaver, 1}});
    EXPECT_TRUE(consumables.IsConsumablesForFirstThrowChanged());
    // The 2 is the count of FirstThrowLuck and the 1 that of RatingSaver. Each has a fixed place
    // in the text, and the other places say 0.
    EXPECT_EQ(consumables.GetAnalyticConsumablesCount(), "[0;2;0;0;1]");
    // RatingSaver was given last but comes first, so the list follows its own order and not the
    // server's.
    EXPECT_EQ(consumables.Consumables()->Consumables[0].Type, ConsumableType::RatingSaver);
}

TEST_F(PlayerDataTest, ShowsOneOfferAfterTheOther)
{
    const SpecialOffersData& offers = Data.SpecialOffersData();
    const auto running = Component<PlayerSharedSpecialOffers>([](auto& component) {
        for (const char* id : {"a", "b", "c"}) {
            component.Running.push_back(std::make_shared<SpecialOffer::SpecialOfferGroupEntity>());
            component.Running.back()->Id = id;
        }
        component.LastOfferId = "c";
    });
    std::string shown;
    for (int visit = 0; visit < 5; ++visit) {
        // The component is the same on each visit, with LastOfferId still "c", so moving on
        // depends on the offer having been marked as seen. After "c" the turn returns to "a".
        Data.UpdateComponents({running});
        shown += offers.ActiveOfferId();
        offers.MarkOfferAsSeen(offers.ActiveOfferId());
    }
    EXPECT_EQ(shown, "abcab");
    EXPECT_FALSE(offers.ShouldShowActiveOfferOnMMEnter(3)) << "seen ones come every other time";
    EXPECT_TRUE(offers.ShouldShowActiveOfferOnMMEnter(4));

    // Created only now, so the single line counted below belongs to the update that follows.
    const TestLog log;
    // "d" is not among the running offers. That writes one line to the log, but the component is
    // still taken over.
    running->LastOfferId = "d";
    Data.UpdateComponents({running});
    EXPECT_EQ(log.Lines.size(), 1u) << "an error for the reports: " << log.Text();
    EXPECT_EQ(offers.SpecialOffers()->LastOfferId, "d");
}

TEST_F(PlayerDataTest, AsksForNewRewardsWhenTheirTimeHasCome)
{
    // Fixes the present at 1'000'000, from which the refresh times below are counted. The seconds
    // are then stepped through, not waited for.
    Engine::Clock::HoldWallClock(Engine::DateTime::FromUnixSeconds(1'000'000));
    std::string order;
    const FreeCalendarData& calendar = Data.FreeCalendarData();
    calendar.OnRewardCalendarUpdated.Add([&] { order += "updated "; });
    calendar.OnRewardCalendarUpdateRequired.Add([&] { order += "required "; });
    const auto at = [&](std::optional<int32_t> refresh) {
        Data.UpdateComponents(
            {Component<PlayerSharedRewardsCalendar>([&](auto& component) { component.RefreshTimestamp = refresh; })});
    };
    at(1'000'010);
    at(1'000'020); // This takes the place of the first.
    // 15 steps go past the first time, 10 seconds ahead, but not the second at 20. A "required"
    // here would mean that the first timer was still running.
    for (int second = 0; second < 15; ++second)
        World.Step(1.0f);
    EXPECT_EQ(order, "updated updated ");
    // Brings the total to 25 seconds, past the second time, which asks exactly once.
    for (int second = 0; second < 10; ++second)
        World.Step(1.0f);
    EXPECT_EQ(order, "updated updated required ");

    at(1'000'100);
    order.clear();
    // The time has already passed, so new rewards are asked for at once, even before the update
    // itself is told.
    at(999'999);
    EXPECT_EQ(order, "required updated ");
    order.clear();
    at(999'999); // The clock of this server is behind.
    // If another outdated answer led to an immediate question, the client and a server with a slow
    // clock would ask and answer without end.
    EXPECT_EQ(order, "updated ") << "no answer is the next question";
    // 45 seconds hold one pause of half a minute but not two, so one more question is expected.
    for (int second = 0; second < 45; ++second)
        World.Step(1.0f);
    EXPECT_EQ(order, "updated required ") << "again after half a minute";
    // Without a refresh time the waiting question is dropped: the next 45 steps bring nothing
    // after the update.
    at(std::nullopt);
    for (int second = 0; second < 45; ++second)
        World.Step(1.0f);
    EXPECT_EQ(order, "updated required updated ");
}

TEST_F(PlayerDataTest, CountsTheDaysOfADonation)
{
    constexpr int32_t NOW = 1'000'000;
    Engine::Clock::HoldWallClock(Engine::DateTime::FromUnixSeconds(NOW));
    const DonateDailyData& donation = Data.DonateDaily();
    // Before any component has arrived there is no reward, and -1 stands for no donation.
    EXPECT_FALSE(donation.DailyRewardAvailable(NOW));
    EXPECT_EQ(donation.TimeTillEndInSeconds(), -1);
    // Days are whole days of 86'400 seconds, rounded down: 129'600 seconds give 1, 86'400 still
    // give 1, and 86'399 give 0. An end that equals the present is already over and gives -1, not
    // 0. A reward is due from the very second of NextReward, or at once if a running donation has
    // none.
    const struct {
        const char* Name;
        std::optional<int32_t> End, NextReward;
        int32_t DaysLeft;
        bool IsRewardAvailable;
    } cases[] = {
        {"a day and a half to go", NOW + 129'600, std::nullopt, 1, true},
        {"the next reward is due", NOW + 86'399, NOW, 0, true},
        {"the next reward comes later", NOW + 86'400, NOW + 1, 1, false},
        {"over", NOW, std::nullopt, -1, false},
        {"none was made", std::nullopt, std::nullopt, -1, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        Data.UpdateComponents({Component<PlayerSharedDonateDaily>([&](auto& component) {
            component.EndTimestamp = each.End;
            component.NextRewardTimestamp = each.NextReward;
        })});
        EXPECT_EQ(donation.GetDonateDailyDaysLeft(), each.DaysLeft);
        EXPECT_EQ(donation.DailyRewardAvailable(NOW), each.IsRewardAvailable);
    }
}

TEST_F(PlayerDataTest, FindsTheEventWhoseRewardWaits)
{
    using enum RewardableEventType;
    const EventRewardsData& events = Data.EventRewardsData();
    // With no events known the reward counts as given, so nobody is invited to collect it.
    EXPECT_TRUE(events.IsRewardGiverForEventId(JoinDiscord)) << "nothing to give";
    // The event keeps its reward in both passes; only whether it waits for collection depends on
    // the flag, and None means that nothing does.
    for (const bool isGiven : {false, true}) {
        Data.UpdateComponents({Component<PlayerSharedRewardableEvents>([&](auto& component) {
            component.Events.push_back(std::make_shared<RewardableEvent>(RewardableEvent{JoinDiscord, {}, isGiven}));
        })});
        EXPECT_TRUE(events.HasRewardForEventId(JoinDiscord));
        EXPECT_EQ(events.IsRewardGiverForEventId(JoinDiscord), isGiven);
        EXPECT_EQ(events.GetRewardAvailableForCollect(), isGiven ? None : JoinDiscord);
    }
}

TEST_F(PlayerDataTest, RemembersWhichTowersWereLookedAt)
{
    EXPECT_TRUE(Data.GetUnviewedActivities().empty());
    // One step for each case: "open" is unlocked and untouched, "closed" is locked, and "begun"
    // already has level progress. Only the first is worth pointing out to the player.
    Data.UpdateComponents({Component<PlayerSharedFameInfo>([](auto& fame) {
        fame.Progress.push_back(std::make_shared<Fame::FameLevelProgress>());
        for (const char* id : {"open", "closed", "begun"}) {
            const auto step = std::make_shared<Fame::FameStepProgress>();
            step->FameStep = id;
            step->Unlocked = step->FameStep != "closed";
            if (step->FameStep == "begun")
                step->LevelProgress.push_back(std::make_shared<Fame::PVELevelProgress>());
            fame.Progress.back()->FameStepProgresses.push_back(step);
        }
    })});
    EXPECT_EQ(Data.GetUnviewedActivities(), std::vector<Text>{"open"});
    int told = 0;
    using FameInfoPtr = std::shared_ptr<PlayerSharedFameInfo>;
    // Bound after the update, so it counts only what the marking causes. Marking the same tower
    // twice tells the listeners once.
    Data.FameInfo().Bind(ValueChangedDelegate<FameInfoPtr>([&](const auto&) { ++told; }), true);
    Data.MarkPVEActivityViewed("open");
    Data.MarkPVEActivityViewed("open");
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(Data.GetUnviewedActivities().empty());
}

TEST(InventoryNewItemHelper, KeepsWhatWasSeenInTextsOfAHundred)
{
    PlayerStorage::DeleteAll();
    {
        // The inner scope ends this helper, so the checks after it rely on what has reached the
        // storage.
        InventoryNewItemHelper seen;
        for (int i = 0; i < 250; ++i)
            EXPECT_TRUE(seen.AddWatchedItem("item_" + std::to_string(i)));
        EXPECT_FALSE(seen.AddWatchedItem("item_3"));
    }
    // 250 ids make texts of 100, 100 and 50. They are numbered from 0, so the last one is
    // WatchedItemHolder2.
    EXPECT_EQ(PlayerStorage::GetInt("WatchedItemHoldersCount"), 3);
    EXPECT_EQ(PlayerStorage::GetList("WatchedItemHolder2").size(), 50u);
    const InventoryNewItemHelper again;
    EXPECT_FALSE(again.IsItemNew("item_249"));
    // One unseen id is enough: "item_1" was watched, but the ids ended at "item_249".
    EXPECT_TRUE(again.IsAnyNew({"item_1", "item_250"}));
}

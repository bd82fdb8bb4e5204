// These tests are about the player's model and the questions that its components answer.

#include <set>

#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "model/fame/FameProgress.h"
#include "model/player/PlayerAttributes.h"
#include "model/player/PlayerComponents.h"
#include "model/player/PlayerDataFallback.h"
#include "model/player/PlayerSharedModel.h"
#include "model/shop/SpecialOffers.h"

using namespace Shared;
using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Models;

TEST(PlayerSharedModel, HoldsOneComponentOfEachClass)
{
    PlayerSharedModel model;
    EXPECT_EQ(model.GetComponent<PlayerSharedWallet>(), nullptr);
    model.SetComponent(nullptr);
    EXPECT_TRUE(model.Components.empty());

    const auto first = std::make_shared<PlayerSharedWallet>();
    const auto second = std::make_shared<PlayerSharedWallet>();
    // A component is stored under the name of its class, so the second wallet replaces the first.
    // The wallet is still in front afterwards: the map keeps the order of insertion, as by name
    // PlayerSharedRooms would come first, and a replacement keeps its place.
    model.SetComponent(first);
    model.SetComponent(std::make_shared<PlayerSharedRooms>());
    model.SetComponent(second);
    EXPECT_EQ(model.Components.size(), 2u);
    EXPECT_EQ(model.Components.begin()->first, "PlayerSharedWallet");
    EXPECT_EQ(model.GetComponent<PlayerSharedWallet>(), second);

    // A wallet is filed under the name of another class. The lookup also checks the real type and
    // gives null, where an unchecked cast would hand out the wrong object.
    const PlayerSharedModel mixedUp("id", {{"PlayerSharedRooms", first}});
    EXPECT_EQ(mixedUp.GetComponent<PlayerSharedRooms>(), nullptr) << "the player can still sign in";
}

TEST(PlayerAttributes, FindsAValueOfTheWantedKind)
{
    using namespace Attributes;
    PlayerAttributes attributes;
    const auto number = std::make_shared<NumericAttribute>();
    number->Name = "TutorialComplete";
    attributes.Values = {number};
    // Both the name, in its exact case, and the class have to fit. An attribute of the right name
    // but another kind is not converted.
    EXPECT_EQ(attributes.Find<NumericAttribute>("TutorialComplete"), number);
    EXPECT_EQ(attributes.Find<BooleanAttribute>("TutorialComplete"), nullptr);
    EXPECT_EQ(attributes.Find<NumericAttribute>("tutorialcomplete"), nullptr);
}

TEST(PlayerSharedDonateDaily, GivesARewardWhileUnlocked)
{
    struct Case {
        std::optional<int32_t> End;
        std::optional<int32_t> Next;
        int32_t Now;
        bool Unlocked;
        bool Available;
    };
    // The end is not part of the time, so 1000 is already locked, while the next reward is due at
    // exactly 900. Without an end the donation is locked, and without a next time the reward is
    // there at once. In the last case a reward is due, but the lock comes first.
    const Case cases[] = {
        {std::nullopt, std::nullopt, 0, false, false},
        {1000, std::nullopt, 999, true, true},
        {1000, std::nullopt, 1000, false, false},
        {1000, 900, 899, true, false},
        {1000, 900, 900, true, true},
        {1000, 900, 1000, false, false},
    };
    for (const auto& [end, next, now, unlocked, available] : cases) {
        PlayerSharedDonateDaily donation;
        donation.EndTimestamp = end;
        donation.NextRewardTimestamp = next;
        EXPECT_EQ(donation.DonateDailyUnlocked(now), unlocked) << now;
        EXPECT_EQ(donation.DailyRewardAvailable(now), available) << now;
    }
}

TEST(PlayerComponents, FindOffersItemsAndLetters)
{
    PlayerSharedSpecialOffers offers;
    EXPECT_EQ(offers.GetRunningOffer("any"), nullptr);
    for (const char* id : {"first", "second"}) {
        offers.Running.push_back(std::make_shared<SpecialOffer::SpecialOfferGroupEntity>());
        offers.Running.back()->Id = id;
    }
    // An id that is not running, or is written in another case, gives the first running offer.
    // Callers that need the exact one have to compare the id themselves.
    for (const auto& [wanted, found] : {std::pair("second", "second"), {"Second", "first"}, {"other", "first"}})
        EXPECT_EQ(offers.GetRunningOffer(wanted)->Id, found) << wanted;

    PlayerSharedInventory inventory;
    // Only the ball gets a template id, so "shoes" is not found, and that search has to get past
    // the null entry.
    inventory.Arsenal = {std::make_shared<BallItem>(), nullptr, std::make_shared<ShoesItem>()};
    inventory.Arsenal[0]->TemplateId = "ball";
    EXPECT_EQ(inventory.GetArsenalItem("ball"), inventory.Arsenal[0]);
    EXPECT_EQ(inventory.GetArsenalItem("shoes"), nullptr);
    // Three items give a ball and a null, so the result can hold nulls and callers have to check
    // each entry.
    const auto balls = inventory.GetEntitiesByType<BallItem>(EntityType::Character);
    EXPECT_EQ(balls,
              (List<std::shared_ptr<BallItem>>{std::dynamic_pointer_cast<BallItem>(inventory.Arsenal[0]), nullptr}));

    PlayerSegment segment;
    // An empty letter and one never set both print as a dash.
    segment.R = "A";
    segment.P = "";
    EXPECT_EQ(segment.Letters(), "A--");
}

TEST(ProfailMinMaxPair, MayEndOneBelowItsStart)
{
    // A start one above the end passes as an empty range, and drawing from it gives the start. A
    // gap of two, as with 6 and 4 below, throws. The range up to the largest int32_t has to pass
    // as well, so a check that adds one to Max in 32 bits would overflow.
    const ProfailMinMaxPair empty{.Min = 5, .Max = 4};
    EXPECT_TRUE(empty.Validate("range"));
    EXPECT_EQ(empty.GetRandValue(), 5);
    EXPECT_TRUE((ProfailMinMaxPair{.Min = 0, .Max = std::numeric_limits<int32_t>::max()}).Validate("range"));
    try {
        ProfailMinMaxPair{.Min = 6, .Max = 4}.Validate("RatingRange");
        FAIL();
    } catch (const std::invalid_argument& error) {
        EXPECT_STREQ(error.what(), "Min 6 > Max 4 RatingRange");
    }
}

TEST(PlayerDataFallback, DrawsSixDifferentBallsAtMost)
{
    // A fixed seed makes the draws the same in each run.
    Engine::Random::Shared() = Engine::Random(7);
    for (const auto& [templates, shown] : {std::pair(3, 3u), {6, 6u}, {9, 6u}}) {
        List<std::shared_ptr<BallInfo>> balls;
        for (int i = 0; i < 18; ++i) {
            balls.push_back(std::make_shared<BallInfo>());
            // The remainder spreads the 18 balls over the templates: with 3 templates each occurs
            // six times, with 9 twice. No template may be drawn twice, so 3 templates give only
            // three balls, while 9 are cut to six.
            balls.back()->TemplateID = std::to_string(i % templates);
        }
        std::set<std::string> drawn;
        // The set refuses a template that it already holds, so a repeated one fails here.
        for (const auto& ball : PlayerDataFallback::GetRandomBalls(balls))
            EXPECT_TRUE(drawn.insert(ball->TemplateID).second);
        EXPECT_EQ(drawn.size(), shown);
    }
    EXPECT_EQ(PlayerDataFallback::GetRandGear(EMPTY), nullptr);
}

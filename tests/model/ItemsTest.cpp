// These tests are about owned items, the templates they are made from, and the presets they are put into.

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/TypeName.h"
#include "model/BaseMessage.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/Presets.h"
#include "model/entities/TemplateConfigs.h"
#include "tests/model/TemplateHolder.h"

using namespace Shared;
using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace {

template <class Template>
std::shared_ptr<IEntityTemplate> Named()
{
    auto named = std::make_shared<Template>();
    named->Id = "id";
    named->Icon = "icon";
    named->SortOrder = 7;
    // Not every template has a StartLevel. The test is made at compile time for each type, so
    // those without the field still compile and skip the assignment.
    if constexpr (requires { named->StartLevel; })
        named->StartLevel = 2;
    return named;
}

BallTemplate BallWithLevels(std::initializer_list<int32_t> levels)
{
    BallTemplate ball;
    for (const int32_t level : levels) {
        ball.LevelParams.emplace_back().Level = level;
        // The cards needed follow from the level, ten for each, so reaching level 2 takes 20
        // cards.
        ball.LevelParams.back().UpgradeCards = static_cast<uint32_t>(level * 10);
    }
    return ball;
}

} // namespace

// Each template has to make its own class of item and copy the shared fields into it. Balls and
// cards are the exceptions for the sort order: their items stay at 0 although the template says 7.
// A card item also keeps the default type.
TEST(EntityTemplate, CreatesItsKindOfItem)
{
    struct Case {
        std::shared_ptr<IEntityTemplate> Template;
        const char* Class;
        EntityType Type;
        int SortOrder = 7;
    };
    const Case cases[] = {
        {Named<AccessoryTemplate>(), "AccessoryItem", EntityType::Accessory},
        {Named<CharacterTemplate>(), "Character", EntityType::Character},
        {Named<GlassesTemplate>(), "GlassesItem", EntityType::Glasses},
        {Named<GlovesTemplate>(), "GlovesItem", EntityType::Gloves},
        {Named<ShoesTemplate>(), "ShoesItem", EntityType::Shoes},
        {Named<WorkoutTemplate>(), "WorkoutItem", EntityType::Workout},
        {Named<BallTemplate>(), "BallItem", EntityType::Ball, 0},
        {Named<CardTemplate>(), "CardItem", EntityType{}, 0},
        {Named<ConsumableTemplate>(), "ConsumableItem", EntityType::Consumable},
        {Named<GoldPackTemplate>(), "GoldPackItem", EntityType::GoldPack},
        {Named<SilverPackTemplate>(), "SilverPackItem", EntityType::SilverPack},
        {Named<SpecialOfferItemTemplate>(), "SpecialOfferItem", EntityType::SpecialOfferItem},
        {Named<ConsumableBoosterTemplate>(), "ConsumableBooster", EntityType::ConsumableBooster},
        {Named<ConsumableBoosterPackTemplate>(), "ConsumableBoosterPack", EntityType::ConsumableBoosterPack},
    };
    for (const auto& [itemTemplate, className, type, sortOrder] : cases) {
        SCOPED_TRACE(className);
        const auto item = itemTemplate->CreateEntity();
        EXPECT_EQ(Engine::TypeNameOf(*item), className);
        EXPECT_EQ(item->TemplateId, "id");
        EXPECT_EQ(item->Icon, "icon");
        EXPECT_EQ(item->Type, type);
        EXPECT_EQ(item->SortOrder, sortOrder);
        // Items that cannot be upgraded have no level, so the cast gives null for them and the
        // check is skipped.
        if (const auto upgradeable = std::dynamic_pointer_cast<BaseUpgradeableEntity>(item)) {
            EXPECT_EQ(upgradeable->Level, 2);
        }
    }
    // These stand for something to be drawn from and not for one item, so creating an entity from
    // them is an error.
    for (const auto& drawn : {Named<ChestTemplate>(), Named<ChestGroupTemplate>(), Named<CardPackTemplate>(),
                              Named<CardPackGroupTemplate>()})
        EXPECT_THROW(drawn->CreateEntity(), std::logic_error);
}

// The price is read from the level after the current one, found by its number and not by its
// place, which is why the levels are listed as 3, 1, 2. A ball at the highest level, or with no
// levels at all, counts as fully upgraded. With levels 1 and 3, a ball at 1 is below the top but
// level 2 does not exist, so the config is to blame.
TEST(UpgradeableItem, NeedsTheCardsOfTheNextLevel)
{
    struct Case {
        const char* Name;
        BallTemplate Template;
        int32_t Level;
        uint32_t Cards;
        ErrorType Expected;
    };
    const Case cases[] = {
        {"enough", BallWithLevels({3, 1, 2}), 1, 20, ErrorType::Ok},
        {"one too few", BallWithLevels({3, 1, 2}), 1, 19, ErrorType::NotEnoughUpgradeCards},
        {"at the top", BallWithLevels({3, 1, 2}), 3, 1000, ErrorType::FullyUpgraded},
        {"no levels", BallWithLevels({}), 0, 1000, ErrorType::FullyUpgraded},
        {"a gap in the levels", BallWithLevels({1, 3}), 1, 1000, ErrorType::BadConfig},
    };
    for (const auto& [name, itemTemplate, level, cards, expected] : cases) {
        SCOPED_TRACE(name);
        BallItem ball;
        ball.Level = level;
        ball.CardsCount = cards;
        EXPECT_EQ(ball.IsEnoughCardsForUpgrade(itemTemplate), expected);
    }
}

// The pointers returned lead into the template's own list, so they are good for as long as the
// template lives and its list is unchanged. Level 2 does not exist, which makes the next level
// null and not 3. Two entries share the highest level, and the earlier one, at index 1, is
// returned.
TEST(UpgradeableItem, ReadsItsLevelFromTheTemplate)
{
    const BallTemplate itemTemplate = BallWithLevels({1, 3, 3});
    BallItem ball;
    ball.Level = 1;
    EXPECT_EQ(ball.GetParams(itemTemplate), &itemTemplate.LevelParams[0]);
    EXPECT_EQ(ball.GetNextLevelParams(itemTemplate), nullptr);
    EXPECT_EQ(ball.GetMaxParams(itemTemplate), &itemTemplate.LevelParams[1]);

    ShoesTemplate shoes;
    shoes.LevelParams.emplace_back().Level = 1;
    EXPECT_EQ(ball.GetMaxParams(shoes), nullptr);
    // Naming the base class in the call picks its version, which accepts the shoes, whereas the
    // ball's own version above answers null for a template of another kind.
    EXPECT_NE(ball.BaseUpgradeableEntity::GetMaxParams(shoes), nullptr);
    EXPECT_THROW(ball.GetParams(CardTemplate()), std::bad_cast);
}

TEST(ConsumableItem, LastsGamesOrHours)
{
    // The clock is held at midnight so that the moment of expiry can be hit to the second.
    Engine::Clock::HoldWallClock(Engine::DateTime(2024, 1, 1));
    ConsumableTemplate consumable;
    consumable.UseTypeQuantity = 2;
    const auto games = std::dynamic_pointer_cast<ConsumableItem>(consumable.CreateEntity());
    EXPECT_TRUE(games->IsValid(consumable));
    // Without a UseType being set, the item lasts by count, so using up what remains ends it
    // whatever the time.
    games->UseTypeRemain = 0;
    EXPECT_FALSE(games->IsValid(consumable));

    consumable.UseType = ConsumableTemplate::ConsumableType::ByDurationHrs;
    // Has to be created before the clock is moved, because the two hours run from creation. The
    // item is good at 1:59:59 and has ended at exactly 2:00.
    const auto hours = std::dynamic_pointer_cast<ConsumableItem>(consumable.CreateEntity());
    Engine::Clock::HoldWallClock(Engine::DateTime(2024, 1, 1, 1, 59, 59));
    EXPECT_TRUE(hours->IsValid(consumable));
    Engine::Clock::HoldWallClock(Engine::DateTime(2024, 1, 1, 2));
    EXPECT_FALSE(hours->IsValid(consumable));
    EXPECT_THROW(hours->IsValid(CardTemplate()), std::out_of_range);
    // The held time is not tied to this test, so without this call later code that asks for the
    // time would still get 2024.
    Engine::Clock::Reset();
}

// Neither booster is given a type, so both have the default one and the second build finds a
// duplicate. It throws without touching the index, which still leads to the first booster.
TEST(ConsumableBoostersConfig, KeepsItsIndexWhenATypeComesTwice)
{
    Configs::ConsumableBoostersConfig config;
    const auto add = [&](auto& list, const char* id) {
        // The element type is taken from the list itself, so one helper serves lists of different
        // templates.
        list.push_back(std::make_shared<typename std::remove_cvref_t<decltype(list)>::value_type::element_type>());
        list.back()->Id = id;
    };
    add(config.ConsumablePackTemplates, "pack");
    add(config.ConsumableTemplates, "booster");
    config.BuildIndex();
    add(config.ConsumableTemplates, "same type");
    EXPECT_THROW(config.BuildIndex(), std::invalid_argument);
    EXPECT_EQ(config.BoostersByType.Get(Configs::ConsumableType::FirstThrowFocus)->Id, "booster");

    std::string ids;
    // The boosters come before the packs here, although the pack was added first.
    for (const auto& itemTemplate : config.AsEnumerable())
        ids += itemTemplate->Id.Str() + ';';
    EXPECT_EQ(ids, "booster;same type;pack;");
}

// An arsenal takes at most one pair of shoes, and a rackspot takes up to six different balls. Both
// accept an empty list, and both refuse an item that is not owned or has no template.
TEST(Preset, KeepsItsLimits)
{
    struct Owned final : IArsenalValidator {
        std::shared_ptr<BaseEntity> GetArsenalItem(std::string_view id) const override
        {
            // Ownership depends on the start of the id alone. So "nothing" counts as owned and
            // fails for want of a template, while "foreign ball" has a template and fails for want
            // of an owner.
            return id.starts_with("foreign") ? nullptr : std::make_shared<BaseEntity>();
        }
    };
    TemplateHolder templates;
    // Seven balls that pass as owned are needed to go over the limit of six without repeating one,
    // as a repeat is refused for a reason of its own.
    for (const char* ball : {"b1", "b2", "b3", "b4", "b5", "b6", "b7", "foreign ball"})
        templates.Add<BallTemplate>(ball);
    for (const char* shoes : {"shoes", "other shoes"})
        templates.Add<ShoesTemplate>(shoes);
    templates.Add<GlovesTemplate>("gloves");
    templates.Add<ConsumableTemplate>("consumable");

    struct Case {
        const char* Name;
        List<Text> Entities;
        bool Arsenal;
        bool Rackspot;
    };
    const Case cases[] = {
        {"empty", {}, true, true},
        {"one of each", {"shoes", "gloves", "consumable"}, true, false},
        {"two pairs of shoes", {"shoes", "other shoes"}, false, false},
        {"six balls", {"b1", "b2", "b3", "b4", "b5", "b6"}, false, true},
        {"seven balls", {"b1", "b2", "b3", "b4", "b5", "b6", "b7"}, false, false},
        {"one ball twice", {"b1", "b1"}, false, false},
        {"not owned", {"foreign ball"}, false, false},
        {"unknown", {"nothing"}, false, false},
    };
    for (const auto& [name, entities, arsenalIsValid, rackspotIsValid] : cases) {
        SCOPED_TRACE(name);
        ArsenalPreset arsenal;
        RackspotPreset rackspot;
        // Both presets get the same list, so each case shows how their rules differ: six balls
        // suit the rackspot and not the arsenal.
        arsenal.Entities = rackspot.Entities = entities;
        EXPECT_EQ(arsenal.Validate(templates, Owned()), arsenalIsValid);
        EXPECT_EQ(rackspot.Validate(templates, Owned()), rackspotIsValid);
    }
}

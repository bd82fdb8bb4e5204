/*
 * Maps enum values and quest titles to localization keys, and builds the paths of service
 * configuration files. Most name functions are a single call of Find on a constant table. Some
 * return the key itself and leave the translation to the caller, while others pass it through
 * Localization and return finished text. A value without a row yields the fallback key instead of
 * an error, so a new enum value needs its row here to get a name.
 */
#include "core/data/Vocabulary.h"

#include "core/data/GameParameters.h"
#include "core/data/Localization.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "foundation/ProjectConfiguration.h"
#include "model/ads/Placements.h"
#include "model/match/Constants.h"
#include "model/quests/QuestTypes.h"

using Game::Constants::FamePointsValuesTypes;
using Shared::Messages::Placements::Configs::PlacementId;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;
using namespace Shared::Messages::Entities;

namespace Client::Vocabulary {
namespace {

// The array has no bound, so each table takes its size from its rows and Find deduces it. Adding a
// row needs no count to be changed.
template <class T>
using Table = std::pair<T, Key>[];

// Stamina is shown under LUCK_STAT and Concentration under FOCUS_STAT, so the keys do not follow
// the names of the enum. None has no row and gets the empty key.
constexpr Table<PlayerStatTypes> PLAYER_STATS = {
    {PlayerStatTypes::Accuracy, ACCURACY_STAT},   {PlayerStatTypes::Speed, SPEED_STAT},
    {PlayerStatTypes::Loft, LOFT_STAT},           {PlayerStatTypes::Stamina, LUCK_STAT},
    {PlayerStatTypes::Concentration, FOCUS_STAT},
};
constexpr Table<PlayerStatTypes> PLAYER_STAT_TOOLTIPS = {
    {PlayerStatTypes::Accuracy, "InventoryGearHighAccSlowAim"},
    {PlayerStatTypes::Speed, "InventoryGearHowFastYouGetTheBallRolling"},
    {PlayerStatTypes::Loft, "InventoryBallsBallImpactLoft"},
    {PlayerStatTypes::Stamina, "InventoryGearAChanceOfAnUnexpectedGain"},
    {PlayerStatTypes::Concentration, "InventoryGearHigherFocusGivesA"},
};
constexpr Table<BallStatTypes> BALL_STATS = {
    {BallStatTypes::Power, POWER_STAT},
    {BallStatTypes::Trajectory, TRAJECTORY_STAT},
    {BallStatTypes::Spin, SPIN_STAT},
    {BallStatTypes::Critical, CRITICAL_STAT},
};
constexpr Table<BallStatTypes> BALL_STAT_TOOLTIPS = {
    {BallStatTypes::Power, "InventoryBallsBallImpactPower"},
    {BallStatTypes::Trajectory, "InventoryBallsBallTrajectory"},
    {BallStatTypes::Spin, "InventoryBallsSpinBallCurveGain"},
    {BallStatTypes::Critical, "InventoryBallsCriticalSpeedCha"},
};
constexpr Table<EntityRarity> RARITIES = {
    {EntityRarity::Common, "RarenessCommon"},
    {EntityRarity::Rare, "RarenessRare"},
    {EntityRarity::Epic, "RarenessEpic"},
    {EntityRarity::Legendary, "RarenessLegendary"},
};
// Legendary has no row, so GetCardPackLocKey gives an empty key for it although GetRarityName
// knows it.
constexpr Table<EntityRarity> CARD_PACKS = {
    {EntityRarity::Common, "CardPackNameCommonCards"},
    {EntityRarity::Rare, "CardPackNameRareCards"},
    {EntityRarity::Epic, "CardPackNameEpicCards"},
};
constexpr Table<BallCategory> BALL_CATEGORIES = {
    {BallCategory::Newbie, BALL_CATEGORY_NEWBIE},
    {BallCategory::Power, BALL_CATEGORY_POWER},
    {BallCategory::Trajectory, BALL_CATEGORY_TRAJECTORY},
    {BallCategory::Spin, BALL_CATEGORY_SPIN},
};
// These reuse the keys of player and ball stats, so changing the text of one of those keys changes
// it here too. Toss goes under LOFT_STAT.
constexpr Table<FamePointsValuesTypes> FAME_POINTS = {
    {FamePointsValuesTypes::Speed, SPEED_STAT},
    {FamePointsValuesTypes::Toss, LOFT_STAT},
    {FamePointsValuesTypes::Spin, SPIN_STAT},
    {FamePointsValuesTypes::Accuracy, ACCURACY_STAT},
};
// Types without a row are allowed: GetTitleForEntityType then uses the name of the enum value as
// the key.
constexpr Table<EntityType> ENTITY_TITLES = {
    {EntityType::Character, "GearTypesPopUpCharacters"}, {EntityType::Shoes, "GearTypesPopUpShoes"},
    {EntityType::Gloves, "GearTypesPopUpGloves"},        {EntityType::Glasses, "GearTypesPopUpGlasses"},
    {EntityType::Accessory, "GearTypesPopUpAmulets"},    {EntityType::Workout, "GearTypesPopUpActivities"},
};
// The left side is the key of the title, the right side the key of the description. Keys are
// compared by their whole content, so a title renamed in the quest data must be renamed here as
// well, or its description key comes out empty.
constexpr Table<std::string_view> QUEST_DESCRIPTIONS = {
    {"QuestsMakeStrikes", "QuestsMakeNStrikes"},
    {"QuestsPickUpSpares", "QuestsPickUpNSpares"},
    {"QuestsPickUpSplits", "QuestsPickUpNSplits"},
    {"QuestsMakeShots", "QuestsMakeNShots"},
    {"QuestsKnockPinsDown", "QuestsShootNPins"},
    {"QuestsEarnSilver", "QuestsEarnNSilverCoins"},
    {"QuestsEarnFollowers", "QuestsEarnNFollowers"},
    {"QuestsPlayGames", "QuestsPlayNGames"},
    {"QuestsGamesOnTourN", "QuestsPlayNGamesInTour"},
    {"QuestsWinGames", "QuestsWinNGames"},
    {"QuestsWinsOnTourN", "QuestsWinGamesInTourN"},
    {"QuestsEarnRatingPoints", "QuestsEarnNRatingPoints"},
    {"QuestsOpenBoxes", "QuestsOpenNOfAnyBoxes"},
    {"QuestsGetCards", "QuestsGetNOfAnyCards"},
    {"QuestsGetCommonCards", "QuestsGetNCommonCards"},
    {"QuestsGetRareCards", "QuestsGetNRareCards"},
    {"QuestsGetEpicCards", "QuestsGetNEpicCards"},
    {"QuestsGetBallCards", "QuestsGetNBallsCards"},
    {"QuestsGetGearCards", "QuestsGetNGearCards"},
    {"QuestsPerfectShots", "QuestsMakeNPerfectShots"},
    {"QuestsSpinningShots", "QuestsMakeNShotsWithASpinningBall"},
    {"QuestsAccurateShots", "QuestsMakeNShotsWithAnAccurateBall"},
    {"QuestsPowerfulShots", "QuestsMakeNShotsWithAPowerfulBall"},
    {"QuestsUpgradeItems", "QuestsUpgradeNItems"},
    {"QuestsSpendSilver", "QuestsSpendNSilverCoins"},
    {"QuestsSpendGold", "QuestsSpendNGoldCoins"},
};

// Scans the rows in order and returns the first match, so a second row for the same value would
// never be reached.
template <class T, size_t SIZE>
Key Find(const std::pair<T, Key> (&table)[SIZE], const T& value, Key fallback = "")
{
    for (const auto& [entry, key] : table)
        if (entry == value)
            return key;
    return fallback;
}

} // namespace

Key GetPlayerStatName(PlayerStatTypes type) { return Find(PLAYER_STATS, type); }
Key GetBallStatName(BallStatTypes type) { return Find(BALL_STATS, type); }
Key GetRarityName(EntityRarity rarity) { return Find(RARITIES, rarity); }
Key GetCardPackLocKey(EntityRarity rarity) { return Find(CARD_PACKS, rarity); }
Key GetFPConditionNameByType(FamePointsValuesTypes type) { return Find(FAME_POINTS, type, "none"); }
Key GetQuestDescriptionLocKey(std::string_view titleKey) { return Find(QUEST_DESCRIPTIONS, titleKey); }

int32_t GetQuestRoomForDescriptionByStat(QuestStatAttributeLabel stat)
{
    // The room is the distance from the first label of a run, plus one: GamesRoom_1 gives 0 + 1 =
    // 1, and the label two places later gives 3. This needs the labels of each run to be
    // consecutive and in room order. The two runs must also not overlap within LAST_ROOM places,
    // or a label for won games would be taken for a room of the first run.
    for (const auto first : {QuestStatAttributeLabel::GamesRoom_1, QuestStatAttributeLabel::GamesWonRoom_1}) {
        const int32_t room = static_cast<int32_t>(stat) - static_cast<int32_t>(first) + 1;
        if (room >= 1 && room <= Shared::Messages::Constants::LAST_ROOM)
            return room;
    }
    // Rooms start at 1, so -1 cannot be mistaken for one.
    return -1;
}

Engine::Text GetBallTypeName(BallCategory category)
{
    return Localization::GetTranslation(Find(BALL_CATEGORIES, category));
}

Engine::Text GetPlayerStatTooltipMessage(PlayerStatTypes type)
{
    return Localization::GetTranslation(Find(PLAYER_STAT_TOOLTIPS, type));
}

Engine::Text GetBallStatTooltipMessage(BallStatTypes type)
{
    const Key key = Find(BALL_STAT_TOOLTIPS, type);
    // Only the critical tooltip takes a number; the others are translated as they stand.
    if (type != BallStatTypes::Critical)
        return Localization::GetTranslation(key);
    // The parameter is held as a fraction despite its name: 0.25 is passed to the text as 25.
    return Localization::Format(key, GameParameters::Default().CriticalEffectSpeedIncreasePercent * 100.0f);
}

Engine::Text GetTitleForEntityType(EntityType type)
{
    const std::string_view key = Find(ENTITY_TITLES, type);
    // An empty key marks a type without a row, and the enum's own name is then what gets looked
    // up.
    return Localization::GetTranslation(key.empty() ? Engine::EnumName(type) : key);
}

// Each Inter placement repeats the texts of its plain counterpart, so the two rows have to be
// changed together. The extern declaration in the header gives this constant external linkage;
// without it the map would be local to this source.
const Engine::Map<PlacementId, std::pair<Key, Key>> TUTORIAL_AD_OFFER_TITLE_MAP{
    {PlacementId::TutorialItem, {"AdOneTimeOffersFirstGameKit", "AdOneTimeOffersGetGearedForYour"}},
    {PlacementId::TutorialItemInter, {"AdOneTimeOffersFirstGameKit", "AdOneTimeOffersGetGearedForYour"}},
    {PlacementId::TutorialItem2, {"AdOneTimeOffersPowerYourBall", "AdOneTimeOffersGetCardsPerform"}},
    {PlacementId::TutorialItem2Inter, {"AdOneTimeOffersPowerYourBall", "AdOneTimeOffersGetCardsPerform"}},
    {PlacementId::TutorialItem3, {"AdOneTimeOffersPowerYourShoes", "AdOneTimeOffersGetCardsPerform"}},
    {PlacementId::TutorialItem3Inter, {"AdOneTimeOffersPowerYourShoes", "AdOneTimeOffersGetCardsPerform"}},
};

Key GetRandomProfileJournalPhrase() { return Engine::Random::Shared().Pick(ProfileJournalPhrases); }

Key GetConfigPostfixForEnvironment(BuildEnvironment environment)
{
    // Every environment other than Development counts as release.
    return environment == BuildEnvironment::Development ? "dev" : "release";
}

std::string GetOriginalConfigPath(Engine::Platform platform)
{
    // The path is only put together here; whether the file exists is not checked.
    const std::string& folder = Engine::Folders().ApplicationData;
    switch (platform) {
    case Engine::Platform::IPhone:
        return folder + "/Plugins/IOS/GoogleService-Info.plist";
    case Engine::Platform::Android:
        return folder + "/Plugins/Android/google-services.json";
    default:
        // The empty path means that the platform has no such file, and GetConfigPathForEnvironment
        // relies on it.
        return "";
    }
}

std::string GetConfigPathForEnvironment(Engine::Platform platform, BuildEnvironment environment)
{
    std::string path = GetOriginalConfigPath(platform);
    // The postfix goes before the last dot, so Development turns google-services.json into
    // google-services_dev.json, and dots in folder names do no harm. An empty path must be left
    // out: rfind would find no dot, and insert would throw for that position.
    if (!path.empty())
        path.insert(path.rfind('.'), std::string("_") + GetConfigPostfixForEnvironment(environment));
    return path;
}

} // namespace Client::Vocabulary

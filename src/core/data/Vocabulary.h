#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "core/data/StatTypes.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/FamePoints.h"
#include "engine/base/Map.h"
#include "engine/base/Text.h"
#include "model/entities/EntityType.h"

namespace Engine {
enum class Platform;
}
enum class BuildEnvironment : int32_t;

namespace Shared::Messages::Placements::Configs {
enum class PlacementId : int32_t;
}
namespace Shared::Messages::Quests::Template {
enum class QuestStatAttributeLabel : int32_t;
}

/// The names of the game's things.
namespace Client::Vocabulary {

// --- Keys of names. The answer is an empty text for a value without one

Key GetPlayerStatName(PlayerStatTypes type);
Key GetBallStatName(BallStatTypes type);
Key GetRarityName(Shared::Messages::Entities::EntityRarity rarity);
Key GetCardPackLocKey(Shared::Messages::Entities::EntityRarity rarity);
/// The answer is "none" for a value without a name.
Key GetFPConditionNameByType(Game::Constants::FamePointsValuesTypes type);
/// Gives the text that says what to do, for the key of a quest's title.
Key GetQuestDescriptionLocKey(std::string_view titleKey);
/// Gives the room that a quest is about, or -1 for quests that are about none.
int32_t GetQuestRoomForDescriptionByStat(Shared::Messages::Quests::Template::QuestStatAttributeLabel stat);

// --- Texts in the player's language

Engine::Text GetBallTypeName(Shared::Messages::Entities::BallCategory category);
Engine::Text GetPlayerStatTooltipMessage(PlayerStatTypes type);
Engine::Text GetBallStatTooltipMessage(BallStatTypes type);
Engine::Text GetTitleForEntityType(Shared::Messages::Entities::EntityType type);

/// The keys of title and message of the advertisements that the tutorial offers.
extern const Engine::Map<Shared::Messages::Placements::Configs::PlacementId, std::pair<Key, Key>>
    TUTORIAL_AD_OFFER_TITLE_MAP;

/// The phrases that a player may say in the profile. One stands there twice, and is heard twice as often.
inline constexpr std::array ProfileJournalPhrases{
    "JournalBowlLikeNoOneIsWatching",
    "JournalYouDontLoseOnlyIfYouDontPlay",
    "JournalYouHaveEveryReasonToCelebrate",
    "JournalYouCantWinIfYouDontPlay",
    "JournalWhosGotItBetter",
    "JournalIThinkFameSuitsYou",
    "JournalOpponentsStay",
    "JournalHeadUpYoullNailIt",
    "JournalEatBowlSleepRepeat",
    "JournalJustKeepTaking",
    "JournalItSmellsLikeGold",
    "JournalYouDontGetLuckyYouMakeYourOwnLuck",
    "JournalRightYouNeedToFocusKeepItUp",
    "JournalYouRock",
    "JournalYouLikeThat",
    "JournalWhosGotItBetter",
    "JournalWhoWantsIdeal",
    "JournalKeepCalmAndRollTheBalls",
    "JournalManYoullBeQualifiedForTheOlympics",
    "JournalYouPlayToWinTheGame",
    "JournalChampionsKeepPlaying",
};
Key GetRandomProfileJournalPhrase();

// --- Where a build for phones finds the configuration of its outside services; an empty text for other platforms

Key GetConfigPostfixForEnvironment(BuildEnvironment environment);
std::string GetOriginalConfigPath(Engine::Platform platform);
std::string GetConfigPathForEnvironment(Engine::Platform platform, BuildEnvironment environment);

} // namespace Client::Vocabulary

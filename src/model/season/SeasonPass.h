#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"

namespace Shared::Messages {

namespace RewardLine {

/// Each level has a reward for everybody and one for those who bought the season pass.
enum class RewardLineType : int32_t { Free, Paid };

enum class RewardStatus : int32_t {
    Received,
    NotReceived, ///< The level is reached, and the reward waits to be claimed.
    NotOpened, ///< The level is still ahead.
};

enum class SeasonPassInAppType : int32_t { Premium, PremiumExtra };

struct RewardSlotTemplate {
    Text RewardEnitityId = "";
    uint32_t RewardCount = 1;

    MEMBERS(MEMBER(RewardEnitityId), MEMBER(RewardCount))
};

/// One reward of a level.
struct RewardSlot {
    RewardStatus Status{};
    Text RewardEnitityId = ""; ///< The template id of the reward.
    uint32_t RewardCount = 0;

    /// Makes a slot that is not opened yet.
    static std::shared_ptr<RewardSlot> Create(const RewardSlotTemplate& slotTemplate);

    MEMBERS(MEMBER(Status), MEMBER(RewardEnitityId), MEMBER(RewardCount))
};

struct RewardLineItemTemplate {
    Text VisualConfig = "";
    int32_t RewardLevel = 0;
    std::shared_ptr<RewardSlotTemplate> FreeRewardSlot = std::make_shared<RewardSlotTemplate>();
    std::shared_ptr<RewardSlotTemplate> PaidRewardSlot = std::make_shared<RewardSlotTemplate>();

    MEMBERS(MEMBER(VisualConfig), MEMBER(RewardLevel), MEMBER(FreeRewardSlot), MEMBER(PaidRewardSlot))
};

/// One level of a player's season.
struct RewardLineItem {
    Text VisualConfig;
    int32_t RewardLevel = 0;
    std::shared_ptr<RewardSlot> FreeRewardSlot = std::make_shared<RewardSlot>();
    std::shared_ptr<RewardSlot> PaidRewardSlot = std::make_shared<RewardSlot>();

    static std::shared_ptr<RewardLineItem> Create(const RewardLineItemTemplate& itemTemplate);

    MEMBERS(MEMBER(VisualConfig), MEMBER(RewardLevel), MEMBER(FreeRewardSlot), MEMBER(PaidRewardSlot))
};

/// A player's progress in one season.
struct SeasonVersion {
    Text Id; ///< The id of the season's template.
    int32_t Version = 0;
    List<std::shared_ptr<RewardLineItem>> RewardLine; ///< The levels, from the lowest to the highest.
    int32_t RewardPoints = 0;
    int32_t Level = 0; ///< The highest level that the player has reached.
    int32_t ExpireTimestamp = 0;
    int32_t SeasonNumber = 0; ///< The number that the player sees.
    bool PaidRewardLineUnlocked = false;

    MEMBERS(MEMBER(Id), MEMBER(Version), MEMBER(RewardLine), MEMBER(RewardPoints), MEMBER(Level),
            MEMBER(ExpireTimestamp), MEMBER(SeasonNumber), MEMBER(PaidRewardLineUnlocked))
};

struct RewardLineTemplate {
    List<std::shared_ptr<RewardLineItemTemplate>> RewardLineItems = EMPTY;

    MEMBERS(MEMBER(RewardLineItems))
};

struct SeasonTemplate {
    Text Id = "";
    Text Name = ""; ///< The key of the season's name.
    int32_t Order = 0;
    std::shared_ptr<RewardLine::RewardLineTemplate> RewardLineTemplate =
        std::make_shared<RewardLine::RewardLineTemplate>();
    int64_t LengthInHour = 0;

    int64_t LengthInSeconds() const { return LengthInHour * 3600; }

    MEMBERS(MEMBER(Id), MEMBER(Name), MEMBER(Order), MEMBER(RewardLineTemplate), MEMBER(LengthInHour))
};

struct RewardLevelTemplate {
    int32_t Level = 0;
    int32_t RewardPoints = 0; ///< The points since the start of the season that reach this level.

    MEMBERS(MEMBER(Level), MEMBER(RewardPoints))
};

/// A product that unlocks the paid rewards.
struct PaidSeasonPassInApp {
    SeasonPassInAppType Type{};
    Text Id = ""; ///< The product's id in the store.
    int32_t RewardPoints = 0; ///< The points that the purchase adds to the season.

    MEMBERS(MEMBER(Type), MEMBER(Id), MEMBER(RewardPoints))
};

/// The product that is offered to a segment of players.
struct SeasonPassRecommendationTemplate {
    Text RfmLetter = "";
    RewardLine::SeasonPassInAppType SeasonPassInAppType{};

    MEMBERS(MEMBER(RfmLetter), MEMBER(SeasonPassInAppType))
};

} // namespace RewardLine

namespace Configs {

struct SeasonsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "SeasonsConfig";
    List<std::shared_ptr<RewardLine::SeasonTemplate>> SeasonTemplates = EMPTY;
    List<std::shared_ptr<RewardLine::PaidSeasonPassInApp>> SeasonPassInApps = EMPTY;

    MEMBERS(MEMBER(SeasonTemplates), MEMBER(SeasonPassInApps), MEMBERS_OF(BaseConfig))
};

/// Levels sold for gold.
struct SeasonPassLevelUnlockTier {
    int32_t Tier = 0;
    int32_t LevelsCount = 0;
    int32_t GoldCost = 0;

    MEMBERS(MEMBER(Tier), MEMBER(LevelsCount), MEMBER(GoldCost))
};

struct RewardLevelConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "RewardLevelConfig";
    /// The levels, by rising number and points.
    List<std::shared_ptr<RewardLine::RewardLevelTemplate>> RewardLevelTemplates = EMPTY;
    List<std::shared_ptr<SeasonPassLevelUnlockTier>> SeasonPassLevelUnlockTiers = EMPTY;

    MEMBERS(MEMBER(RewardLevelTemplates), MEMBER(SeasonPassLevelUnlockTiers), MEMBERS_OF(BaseConfig))
};

struct SeasonPassRecommendationConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "SeasonPassRecommendationConfig";
    List<std::shared_ptr<RewardLine::SeasonPassRecommendationTemplate>> RecommendationTemplates = EMPTY;

    /// Gives the first template for this letter, or null.
    std::shared_ptr<RewardLine::SeasonPassRecommendationTemplate> GetTemplateByRfm(const Text& rfm) const
    {
        return FindBy(RecommendationTemplates, &RewardLine::SeasonPassRecommendationTemplate::RfmLetter, rfm);
    }

    MEMBERS(MEMBER(RecommendationTemplates), MEMBERS_OF(BaseConfig))
};

struct SeasonStartConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "SeasonStartConfig";
    Text FirstSeasonStartString = ""; ///< The date and time of the first season's start.
    Text DefaultSeasonId = "";
    int32_t StartSeasonNumber = 0;

    SeasonStartConfig() { ConfigTarget = ConfigTarget::ServerOnly; }

    MEMBERS(MEMBER(FirstSeasonStartString), MEMBER(DefaultSeasonId), MEMBER(StartSeasonNumber), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages

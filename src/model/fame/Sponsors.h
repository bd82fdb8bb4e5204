#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"

namespace Shared::Messages {

namespace Sponsors {

enum class SponsorBonusType : int32_t {
    CardMultiplier, ///< The player's boxes hold more cards.
    NewCardChance,
};

struct SponsorBonusTemplate {
    Sponsors::SponsorBonusType SponsorBonusType{};
    float Value = 0.0f; ///< The bonus as a fraction: 0.25 is a quarter more.

    MEMBERS(MEMBER(SponsorBonusType), MEMBER(Value))
};

/// A contract that the player can sign at a fame level.
struct SponsorTemplate {
    Text Id = "";
    Text Name = "";
    int32_t FameLevel = 0;
    Text Icon = "";
    Text DailyChestId = "";
    Text WeeklyChestId = "";
    Text QuestLevelRange = ""; ///< The range of its quests' levels, written as "3-7".
    bool IsPremium = false; ///< Only players with the paid season pass can sign this sponsor.
    List<SponsorBonusTemplate> Bonuses = EMPTY;

    MEMBERS(MEMBER(Id), MEMBER(Name), MEMBER(FameLevel), MEMBER(Icon), MEMBER(DailyChestId), MEMBER(WeeklyChestId),
            MEMBER(QuestLevelRange), MEMBER(IsPremium), MEMBER(Bonuses))
};

} // namespace Sponsors

namespace Configs {

struct SponsorsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "SponsorsConfig";
    Text VisualConfig = "";
    List<std::shared_ptr<Sponsors::SponsorTemplate>> SponsorsTemplates = EMPTY;

    /// The answer is null for an unknown sponsor.
    std::shared_ptr<Sponsors::SponsorTemplate> GetSponsor(const Text& sponsorId) const
    {
        return FindBy(SponsorsTemplates, &Sponsors::SponsorTemplate::Id, sponsorId);
    }

    MEMBERS(MEMBER(VisualConfig), MEMBER(SponsorsTemplates), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages

#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"

namespace Shared::Messages {

namespace Quests::Template {
struct TutorialQuestTemplate;
}

namespace Configs {

/// An item that a new player has.
struct InventoryEntity {
    Text TemplateId = "";
    uint32_t Count = 1;

    MEMBERS(MEMBER(TemplateId), MEMBER(Count))
};

/// A ball on the rack of a new player.
struct RackspotConfigEntity {
    int32_t PresetId = 1;
    Text BallTemplateId = "";

    MEMBERS(MEMBER(PresetId), MEMBER(BallTemplateId))
};

/// Everything that a new player starts with.
struct PlayerStartupSettings : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "PlayerStartupSettings";
    int64_t Rating = 0;
    int64_t Gold = 1000;
    int64_t Silver = 100000;
    List<std::shared_ptr<InventoryEntity>> Inventory = EMPTY;
    List<std::shared_ptr<RackspotConfigEntity>> RackspotPresets = EMPTY;
    List<std::shared_ptr<Quests::Template::TutorialQuestTemplate>> TutorialQuests = EMPTY;
    int64_t StartFollowers = 0;
    int32_t StartRewardPoints = 0;
    int32_t StartCharisma = 0;

    MEMBERS(MEMBER(Rating), MEMBER(Gold), MEMBER(Silver), MEMBER(Inventory), MEMBER(RackspotPresets),
            MEMBER(TutorialQuests), MEMBER(StartFollowers), MEMBER(StartRewardPoints), MEMBER(StartCharisma),
            MEMBERS_OF(BaseConfig))
};

/// The rules for players' names. Lengths are counted in characters.
struct PlayerNameSettings : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "PlayerNameSettings";
    int32_t MaxChangeCount = 1;
    Text PatternString = "";
    int32_t MaxLength = 25;
    int32_t MinLength = 5;

    MEMBERS(MEMBER(MaxChangeCount), MEMBER(PatternString), MEMBER(MaxLength), MEMBER(MinLength), MEMBERS_OF(BaseConfig))
};

struct FoulWord {
    Text Value = "";

    MEMBERS(MEMBER(Value))
};

/// Words that no name may hold.
struct FoulDictionarySettings : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "FoulDictionarySettings";
    List<std::shared_ptr<FoulWord>> Words = EMPTY;

    FoulDictionarySettings() { ConfigTarget = Configs::ConfigTarget::ServerOnly; }

    MEMBERS(MEMBER(Words), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages

#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "model/BaseConfig.h"

namespace Shared::Messages::Configs {

/// The qualities of a throw that earn fame points. A throw can earn a quarter of the room's followers, divided by
/// `StrikeModifier`; the first four members say how many percent of that come from each quality at its best.
struct FamePointsConfig : BaseConfig {
    int32_t TossFamePoints = 0;
    int32_t SpinFamePoints = 0;
    int32_t SpeedFamePoints = 0;
    int32_t AccuracyFamePoints = 0;
    // The throw's result multiplies its points by one of these.
    float MissModifier = 0.0f;
    float NiceModifier = 0.0f;
    float OpenModifier = 0.0f;
    float SpareModifier = 0.0f;
    float SplitSpareModifier = 0.0f;
    float StrikeModifier = 0.0f;

    MEMBERS(MEMBER(TossFamePoints), MEMBER(SpinFamePoints), MEMBER(SpeedFamePoints), MEMBER(AccuracyFamePoints),
            MEMBER(MissModifier), MEMBER(NiceModifier), MEMBER(OpenModifier), MEMBER(SpareModifier),
            MEMBER(SplitSpareModifier), MEMBER(StrikeModifier), MEMBERS_OF(BaseConfig))
};

/// The place of a tower in its fame step, counted from 1.
struct PVELevelOrder {
    Text PVELevelID = "";
    int32_t Order = 0;

    MEMBERS(MEMBER(PVELevelID), MEMBER(Order))
};

/// A step on the way to the next fame level. It opens a few towers.
struct FameStep {
    Text FameStepId = "";
    int32_t Followers = 0; ///< The followers needed to reach the step.
    List<std::shared_ptr<PVELevelOrder>> PVELevels = EMPTY;

    /// Gives the tower at this place, or the first listed one. Fails without towers.
    Text GetLvlIDByOrder(int32_t order) const;

    MEMBERS(MEMBER(FameStepId), MEMBER(Followers), MEMBER(PVELevels))
};

struct FameLevel {
    int32_t Id = 0;
    Text Title = "";
    int32_t Followers = 0; ///< The followers needed to reach the level.
    Text DailyChestId = "";
    Text WeeklyChestId = "";
    Text QuestsLevelRange = ""; ///< The range of its quests' levels, written as "3-7".
    Text SponsorsForLevel = ""; ///< The ids of its sponsors, with commas between them.
    List<std::shared_ptr<FameStep>> FameSteps = EMPTY;

    /// Gives the highest step that this number of followers reaches, or null.
    std::shared_ptr<FameStep> GetFameStep(int32_t followers) const;
    /// Gives the lowest step that this number of followers does not reach, or null.
    std::shared_ptr<FameStep> GetNextFameStep(int32_t followers) const;
    bool ContainStep(const Text& id) const;

    /// Gives the ids of the sponsors that offer themselves at this level.
    const List<Text>& GetAvailableSponsors();
    /// Gives the least and the greatest level of the fame level's quests, or zeros before `BuildIndex`.
    std::pair<int32_t, int32_t> GetQuestRange() const { return _questRange; }
    /// Fails when the range of quests cannot be read, and then changes nothing.
    void BuildIndex();

    MEMBERS(MEMBER(Id), MEMBER(Title), MEMBER(Followers), MEMBER(DailyChestId), MEMBER(WeeklyChestId),
            MEMBER(QuestsLevelRange), MEMBER(SponsorsForLevel), MEMBER(FameSteps))

private:
    List<Text> _availableSponsors; ///< The list is absent until it is first asked for.
    std::pair<int32_t, int32_t> _questRange;
};

/// The player's way to fame, measured in followers.
struct FameLevelConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "FameLevelConfig";
    List<std::shared_ptr<FameLevel>> FameLevels = EMPTY; ///< The levels, by rising number of followers.
    int32_t TimerTolerance = 5;
    Text VisualConfig = "";

    /// Gives the highest level that this number of followers reaches, or null when it does not reach the first.
    std::shared_ptr<FameLevel> GetFameLevel(int64_t followers) const;
    std::shared_ptr<FameLevel> GetFameLevelById(int32_t levelId) const;
    /// Gives the level with the next greater id. After the highest level comes that level itself.
    std::shared_ptr<FameLevel> GetNextFameLevel(const std::shared_ptr<FameLevel>& curLevel) const;
    /// Fails at the first level whose range of quests cannot be read.
    void BuildIndex();

    MEMBERS(MEMBER(FameLevels), MEMBER(TimerTolerance), MEMBER(VisualConfig), MEMBERS_OF(BaseConfig))
};

/// The price of being away for a number of days.
struct FameLevelPenalty {
    int32_t FromDays = 0;
    int32_t ToDays = 0;
    float Penalty = 0.0f;

    MEMBERS(MEMBER(FromDays), MEMBER(ToDays), MEMBER(Penalty))
};

struct FameLevelPenaltyConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "FameLevelPenaltyConfig";
    List<FameLevelPenalty> Penalty = EMPTY;

    MEMBERS(MEMBER(Penalty), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs

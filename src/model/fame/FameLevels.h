#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "model/BaseConfig.h"

namespace Shared::Messages::Configs {

/// What of a throw earns fame points. A throw can earn a quarter of the room's followers, divided by `StrikeModifier`;
/// the first four say how many percent of that come from each of its qualities at their best.
struct FamePointsConfig : BaseConfig {
    int32_t TossFamePoints = 0;
    int32_t SpinFamePoints = 0;
    int32_t SpeedFamePoints = 0;
    int32_t AccuracyFamePoints = 0;
    // By these the points are multiplied after the throw's result.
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

/// A tower's place in its fame step, from 1.
struct PVELevelOrder {
    Text PVELevelID = "";
    int32_t Order = 0;

    MEMBERS(MEMBER(PVELevelID), MEMBER(Order))
};

/// Opens a few towers.
struct FameStep {
    Text FameStepId = "";
    int32_t Followers = 0; ///< needed to reach it
    List<std::shared_ptr<PVELevelOrder>> PVELevels = EMPTY;

    /// The tower at this place, else the first listed; fails without towers.
    Text GetLvlIDByOrder(int32_t order) const;

    MEMBERS(MEMBER(FameStepId), MEMBER(Followers), MEMBER(PVELevels))
};

struct FameLevel {
    int32_t Id = 0;
    Text Title = "";
    int32_t Followers = 0; ///< needed to reach it
    Text DailyChestId = "";
    Text WeeklyChestId = "";
    Text QuestsLevelRange = ""; ///< "3-7"
    Text SponsorsForLevel = ""; ///< ids with commas between
    List<std::shared_ptr<FameStep>> FameSteps = EMPTY;

    /// The highest step that so many followers reach, or null.
    std::shared_ptr<FameStep> GetFameStep(int32_t followers) const;
    /// The lowest step that they do not reach, or null.
    std::shared_ptr<FameStep> GetNextFameStep(int32_t followers) const;
    bool ContainStep(const Text& id) const;

    /// Ids of the sponsors that offer themselves at this level.
    const List<Text>& GetAvailableSponsors();
    /// The least and the greatest level of its quests; zeros before `BuildIndex`.
    std::pair<int32_t, int32_t> GetQuestRange() const { return _questRange; }
    /// Fails when the range of quests is none; it is then the old one, as the sponsors are.
    void BuildIndex();

    MEMBERS(MEMBER(Id), MEMBER(Title), MEMBER(Followers), MEMBER(DailyChestId), MEMBER(WeeklyChestId),
            MEMBER(QuestsLevelRange), MEMBER(SponsorsForLevel), MEMBER(FameSteps))

private:
    List<Text> _availableSponsors; ///< absent until first asked for
    std::pair<int32_t, int32_t> _questRange;
};

/// The player's way to fame, measured in followers.
struct FameLevelConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "FameLevelConfig";
    List<std::shared_ptr<FameLevel>> FameLevels = EMPTY; ///< followers ascending
    int32_t TimerTolerance = 5;
    Text VisualConfig = "";

    /// The last level before the first that needs more followers; null when the first does.
    std::shared_ptr<FameLevel> GetFameLevel(int64_t followers) const;
    std::shared_ptr<FameLevel> GetFameLevelById(int32_t levelId) const;
    /// The level with the next greater id; the highest level itself when there is none.
    std::shared_ptr<FameLevel> GetNextFameLevel(const std::shared_ptr<FameLevel>& curLevel) const;
    /// Fails at the first level whose range of quests is none.
    void BuildIndex();

    MEMBERS(MEMBER(FameLevels), MEMBER(TimerTolerance), MEMBER(VisualConfig), MEMBERS_OF(BaseConfig))
};

/// What being away for so many days costs.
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

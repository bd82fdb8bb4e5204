#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseConfig.h"

namespace Shared::Messages::Configs {

/// A curve through the points (`Keys[i]`, `Values[i]`), keys ascending.
struct CurveData {
    List<float> Keys = EMPTY;
    List<float> Values = EMPTY;

    MEMBERS(MEMBER(Keys), MEMBER(Values))
};

/// A value with its place among others: the lowest order comes first.
template <class T>
struct OrderredValue {
    int32_t Order = 0;
    T Value{};

    MEMBERS(MEMBER(Order), MEMBER(Value))
};

/// Pins that a match in the room may be played on.
struct RoomPinLayout {
    Text LayoutID;
    float Weight = 0.0f; ///< in the draw of a match's layouts, which aims at an average of 50

    MEMBERS(MEMBER(LayoutID), MEMBER(Weight))
};

/// Pin layouts for a whole match, one for each fresh rack.
struct PinLayoutSequence {
    Text Id;
    List<std::shared_ptr<OrderredValue<Text>>> Layouts = EMPTY; ///< ids

    MEMBERS(MEMBER(Id), MEMBER(Layouts))
};

/// A lane with its own stakes and rules.
struct RoomGame {
    int32_t RoomId = 0;
    int32_t EnterRating = 0; ///< needed to play here
    int32_t WinRating = 0;
    int32_t LooseRating = 0; ///< taken for a defeat
    int32_t BuyInSilver = 0; ///< price of a match
    int32_t WinSilver = 0;
    uint32_t PracticeGoldPrice = 0;
    int32_t WinRewardPoins = 0;
    int32_t LooseRewardPoints = 0;
    int32_t DrawRewardPoints = 0;
    int32_t BaseWinExp = 0;
    int32_t Audience = 0; ///< followers to win in a match, before the player's charisma adds its percentage
    float AccuracyMultiplier = 0.0f; ///< of the speed at which the aim swings
    float PinWeightMultiplier = 0.0f; ///< of `GameParametersConfig::PinMass`
    bool Practice = false;
    bool ShowBorders = false; ///< borders keep the ball out of the gutters
    bool ShowFollowerScoring = false;
    int32_t MaxLoftFP = 100;
    int32_t MaxSpinFP = 100; ///< spin that earns the full share of a throw's fame points
    std::shared_ptr<CurveData> PowerToBallMass;
    List<std::shared_ptr<RoomPinLayout>> PinLayouts = EMPTY;
    List<std::shared_ptr<PinLayoutSequence>> Sequences = EMPTY;

    /// Fails when there is none.
    std::shared_ptr<PinLayoutSequence> GetPinLayoutSequence(const Text& sequenceId) const;
    bool ContainsSequence(const Text& sequenceId) const;

    MEMBERS(MEMBER(RoomId), MEMBER(EnterRating), MEMBER(WinRating), MEMBER(LooseRating), MEMBER(BuyInSilver),
            MEMBER(WinSilver), MEMBER(PracticeGoldPrice), MEMBER(WinRewardPoins), MEMBER(LooseRewardPoints),
            MEMBER(DrawRewardPoints), MEMBER(BaseWinExp), MEMBER(Audience), MEMBER(AccuracyMultiplier),
            MEMBER(PinWeightMultiplier), MEMBER(Practice), MEMBER(ShowBorders), MEMBER(ShowFollowerScoring),
            MEMBER(MaxLoftFP), MEMBER(MaxSpinFP), MEMBER(PowerToBallMass), MEMBER(PinLayouts), MEMBER(Sequences))
};

struct RoomsConfig : BaseConfig, IValidableConfig {
    static constexpr std::string_view SECTION_NAME = "RoomsConfig";
    Text PathToVisualConfig = "test";
    List<std::shared_ptr<RoomGame>> RoomsGame = EMPTY;

    /// Null when there is none.
    std::shared_ptr<RoomGame> GetRoomData(int32_t id) const;
    /// The last room of this id, else the first room of all; null without rooms.
    std::shared_ptr<RoomGame> GetRoomDataOfFirst(int32_t id) const;
    /// Every sequence must be long enough for a match.
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(PathToVisualConfig), MEMBER(RoomsGame), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs

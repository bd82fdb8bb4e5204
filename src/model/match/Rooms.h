#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseConfig.h"

namespace Shared::Messages::Configs {

/// A curve through the points (`Keys[i]`, `Values[i]`), with rising keys.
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

/// A pin layout that matches in the room may be played on.
struct RoomPinLayout {
    Text LayoutID;
    float Weight = 0.0f; ///< The weight in the draw of a match's layouts, which aims at an average of 50.

    MEMBERS(MEMBER(LayoutID), MEMBER(Weight))
};

/// The pin layouts of a whole match, one for each fresh rack.
struct PinLayoutSequence {
    Text Id;
    List<std::shared_ptr<OrderredValue<Text>>> Layouts = EMPTY; ///< The ids of the layouts.

    MEMBERS(MEMBER(Id), MEMBER(Layouts))
};

/// A lane with its own stakes and rules.
struct RoomGame {
    int32_t RoomId = 0;
    int32_t EnterRating = 0; ///< The rating that a player needs to play here.
    int32_t WinRating = 0;
    int32_t LooseRating = 0; ///< The rating that a defeat costs.
    int32_t BuyInSilver = 0; ///< The price of a match.
    int32_t WinSilver = 0;
    uint32_t PracticeGoldPrice = 0;
    int32_t WinRewardPoins = 0;
    int32_t LooseRewardPoints = 0;
    int32_t DrawRewardPoints = 0;
    int32_t BaseWinExp = 0;
    int32_t Audience = 0; ///< The followers to win in a match, before the player's charisma adds its percentage.
    float AccuracyMultiplier = 0.0f; ///< The factor of the speed at which the aim swings.
    float PinWeightMultiplier = 0.0f; ///< The factor of `GameParametersConfig::PinMass`.
    bool Practice = false;
    bool ShowBorders = false; ///< Borders keep the ball out of the gutters.
    bool ShowFollowerScoring = false;
    int32_t MaxLoftFP = 100;
    int32_t MaxSpinFP = 100; ///< The spin that earns the full share of a throw's fame points.
    std::shared_ptr<CurveData> PowerToBallMass;
    List<std::shared_ptr<RoomPinLayout>> PinLayouts = EMPTY;
    List<std::shared_ptr<PinLayoutSequence>> Sequences = EMPTY;

    /// Fails for an unknown sequence.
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

    /// The answer is null for an unknown room.
    std::shared_ptr<RoomGame> GetRoomData(int32_t id) const;
    /// Gives the last room of this id, or else the first room of all. The answer is null without rooms.
    std::shared_ptr<RoomGame> GetRoomDataOfFirst(int32_t id) const;
    /// Checks that every sequence is long enough for a match.
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(PathToVisualConfig), MEMBER(RoomsGame), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs

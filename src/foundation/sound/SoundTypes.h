/*
 * Numbers the game's sounds and translates between these numbers and their names as text. Both
 * directions work over the range from FIRST to LAST, and Value finds its answer by trying Name on
 * each number in turn.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/base/TypeName.h"

/// The sounds that the game asks for by name. Their numbers stand in stored replays and scenes.
enum class SoundTypes : int32_t {
    None = -1,
    MenuMusic = 0,
    IngameMusic = 1,
    ButtonPress = 2,
    TooltipPress = 3,
    TapToClose = 4,
    PrematchOpponentFound = 5,
    IngameWelcome = 6,
    PlayerTurn = 7,
    OpponentTurn = 8,
    TurnTimeEnding = 9,
    TurnTimeEnd = 10,
    BallMenuOpen = 11,
    BallMenuClose = 12,
    StrikeFx = 13,
    SplitFX = 14,
    SpareFx = 15,
    NiceFx = 16,
    OpenFX = 17,
    MissFX = 18,
    OpponentTurnWarning = 19,
    BallHitLane = 20,
    BallRollOnLane = 21,
    BallRollInGutter = 22,
    BallHitPinSoft = 23,
    BallHitPinMedium = 24,
    BallHitPinHard = 25,
    ThrowBall = 26,
    SwitchFrameMonitor = 27,
    SelectBallOnLane = 28,
    AddTotalScore = 29,
    FPIncrement = 30,
    FPFinalizeSuccess = 31,
    FPFinalizeFail = 32,
    PostGameIncrementPlayerCups = 33,
    PostGameAddExtraCurrency = 34,
    PostGameAddTotalCurrency = 35,
    BallRollSpeedUp = 36,
    PrematchOpponentSearch = 37,
    MenuSectionScroll = 38,
    RoomPageScroll = 39,
    RoomMusic = 40,
    Win = 41,
    Lose = 42,
    ItemUpgrade = 43,
    LuckFX = 44,
    LuckFXApplied = 45,
    CritFX = 46,
    FocusFX = 47,
    ChestFallDown = 48,
    ChestJump = 49,
    ChestExplosion = 50,
    ChestItemShow = 51,
    WheelOfFortuneSpinning = 52,
    WheelOfFortuneStop = 53,
    PremiumPassPurchase = 54,
    EmojiChatBubble = 55,
    PVEAvatarTransition = 56,
    PVEWinFX = 57,
    PVEWinStamp = 58,
    PVEWinButtonAppear = 59,
    PVEFail = 60,
    PVECollectFreeGold = 61,
    // 62 is left out. Because the numbers are stored, closing the gap by moving the later ones
    // down would change which sounds old data means.
    LavaEventAvatarLanding = 63,
    LavaEventAvatarFalling = 64,
};

/// They are more than enumerations have names for by themselves.
template <>
struct Engine::NamedValues<SoundTypes> {
    // Both bounds are inclusive and must take in the lowest and highest enumerator. A sound
    // numbered 65 would have no name until LAST is raised.
    static constexpr int64_t FIRST = -1, LAST = 64;

    static std::string_view Name(SoundTypes value)
    {
        // Places count from 0 while the values begin at -1: None gets place 0, MenuMusic 1 and
        // LavaEventAvatarFalling 65, the last of 66. Numbers outside give an empty name.
        const int64_t place = static_cast<int64_t>(value) - FIRST;
        if (place < 0 || place > LAST - FIRST)
            return {};
        using Places = std::make_integer_sequence<int64_t, LAST - FIRST + 1>;
        return Detail::NameInSignature(Detail::RangeSignature<SoundTypes, FIRST>(Places()), static_cast<size_t>(place));
    }
    static std::optional<SoundTypes> Value(std::string_view name)
    {
        // The comparison is exact, upper and lower case included. An empty text is refused, so it
        // can never match a number whose name is empty.
        for (int64_t value = FIRST; value <= LAST; ++value)
            if (!name.empty() && Name(static_cast<SoundTypes>(value)) == name)
                return static_cast<SoundTypes>(value);
        return std::nullopt;
    }
};

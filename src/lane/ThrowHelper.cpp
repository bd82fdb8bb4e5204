/*
 * Works out what a recorded throw was from the pins left at its end and, after a frame's first
 * throw, from the result before it. It also draws by chance whether pins are tossed and in which
 * order two places come. Neither helper keeps state, but the draws come from the shared random
 * generator.
 */
#include "lane/ThrowHelper.h"

#include "engine/base/Random.h"
#include "foundation/utilities/MathExtensions.h"
#include "match_rules/MatchModuleHelper.h"
#include "match_rules/Replays.h"

namespace Gameplay {

using MathExtensions::MathExtensionMethods;

using namespace Shared::Messages;

ThrowResult ThrowHelper::GetReplayResult(const ReplayTurnData& replay, const PlayerFrameData& frameData,
                                         const Engine::Map<Engine::Text, std::vector<FrameInfo>>& matchFrameInfos)
{
    const Engine::List<int32_t> end = Replays::GetEndPinsUpIndices(replay);
    if (frameData.Throw == 1)
        return MatchModuleHelper::GetResultForFirstThrowInFrame(end, replay.PinLayout);

    const std::vector<FrameInfo>* frames = matchFrameInfos.Find(frameData.PlayerID);
    // Frames count from 1 and are stored from 0, so frame 3 is read at index 2. The check comes
    // before the cast, where frame 0 would wrap to a huge index.
    if (!frames || frameData.Frame < 1 || frameData.Frame > static_cast<int32_t>(frames->size()))
        return ThrowResult::None;
    const ThrowResult previous = (*frames)[static_cast<size_t>(frameData.Frame - 1)].GetLastThrowResult();
    switch (previous) {
    // After any of these results the rack was renewed.
    case ThrowResult::Strike:
    case ThrowResult::Spare:
    case ThrowResult::SpareAfterSplit:
    case ThrowResult::Open:
    case ThrowResult::OpenMiss:
        return MatchModuleHelper::GetResultForFirstThrowInFrame(end, replay.PinLayout);
    // Here pins were left standing, so the throw is judged against those that stood at its start,
    // not against the full layout.
    case ThrowResult::Split:
    case ThrowResult::Miss:
    case ThrowResult::AnyPin:
        return MatchModuleHelper::GetResultForSecondThrowInFrame(Replays::GetStartPinsUnIndices(replay), end, previous);
    default:
        return ThrowResult::None;
    }
}

std::array<bool, 2> PinTossHelper::IsPinsCanBeTossed(float tossPower)
{
    // A chance of 0.7 comes true when the drawn value is below 0.7.
    const auto happens = [](float chance) { return chance > Engine::Random::Shared().Value(); };
    const bool first = happens(MathExtensionMethods::MapValue(tossPower, 0.3f, 1.0f, 0.001f, 0.7f));
    // This is a draw of its own: the second answer can be true while the first is false.
    const bool second = happens(MathExtensionMethods::MapValue(tossPower, 0.85f, 1.0f, 0.001f, 0.25f));
    return {first, second};
}

std::array<int32_t, 2> PinTossHelper::GetTossedIndices()
{
    // Both answers hold places 6 and 9; chance decides just which comes first.
    if (Engine::Random::Shared().Value() > 0.5f)
        return {6, 9};
    return {9, 6};
}

} // namespace Gameplay

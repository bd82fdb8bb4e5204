#include "match_rules/MatchModuleHelper.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include <string>

#include "engine/base/Split.h"
#include "model/match/Constants.h"

namespace Shared::Messages::MatchModuleHelper {
namespace {

constexpr float PIN_UP_MAX_HEIGHT = 0.025f;

struct SplitName {
    int32_t Mask; ///< Bit i stands for pin i.
    std::string_view Name;
};
constexpr SplitName SPLIT_NAMES[] = {
    {744, "Greek Church"},
    {872, "Greek Church"},
    {620, "Big Five"},
    {618, "Big Five"},
    {746, "Big Six"},
    {876, "Big Six"},
    {592, "Sour Apple"},
    {578, "Cocked Hat"},
    {580, "Cocked Hat"},
    {576, "Snake Eyes"},
    {616, "Big Four"},
    {66, "Baby Split"},
    {9, "Baby Split"},
    {33, "Baby Split"},
    {516, "Baby Split"},
    {258, "Baby Split"},
    {68, "Baby Split"},
    {6, "Side-by-Side"},
    {24, "Side-by-Side"},
    {48, "Side-by-Side"},
    {192, "Side-by-Side"},
    {384, "Side-by-Side"},
    {768, "Side-by-Side"},
    {548, ""},
    {640, ""},
    {80, ""},
    {26, ""},
    {52, ""},
    {75, ""},
    {549, ""},
    {40, ""},
    {320, ""},
    {17, ""},
    {130, ""},
    {260, ""},
    {528, ""},
};

bool LeansLittle(float degrees)
{
    const float folded = degrees >= 180.0f ? degrees - 360.0f : degrees;
    return folded > -Constants::PIN_UP_MAX_ANGLE && folded < Constants::PIN_UP_MAX_ANGLE;
}

bool IsPinsAdjancent(int32_t code1, int32_t code2)
{
    switch (std::abs(int64_t{code1} - code2)) {
    case 1:
    case 2: // The pin stands beside the other.
    case 9:
    case 10:
    case 11: // The pin stands in the next row.
    case 20: // The pin stands straight behind the other.
        return true;
    default:
        return false;
    }
}

} // namespace

List<int32_t> FullRack() { return {Constants::AllPinsUpIndices.begin(), Constants::AllPinsUpIndices.end()}; }

bool IsPinUp(std::span<const float> position, std::span<const float> rotation)
{
    if (position.size() < 3 || rotation.size() < 3)
        return false;
    const float height = position[1];
    return height >= 0.0f && height < PIN_UP_MAX_HEIGHT && LeansLittle(rotation[0]) && LeansLittle(rotation[2]);
}

bool IsPinInPlay(float up, float speed, float spin)
{
    constexpr float GYRATION_RADIUS = 0.1f; // In metres: the spin has as much energy as such a part of it in speed.
    constexpr float CREEPING_SPEED = 0.2f; // Less energy does not lift a pin over its edge.
    return !HasPinFallen(up) || std::hypot(speed, spin * GYRATION_RADIUS) >= CREEPING_SPEED;
}

std::vector<int32_t> ParcePinLayout(std::string_view pinLayout)
{
    if (pinLayout.empty())
        pinLayout = Constants::PIN_LAYOUT_DEFAULT_PATTERN;
    const std::vector<std::string_view> pieces = Engine::Split(pinLayout, ',');
    std::vector<int32_t> codes;
    codes.reserve(pieces.size());
    for (std::string_view piece : pieces) {
        while (piece.starts_with(' '))
            piece.remove_prefix(1);
        while (piece.ends_with(' '))
            piece.remove_suffix(1);
        if (piece.empty())
            continue;
        int32_t code = 0;
        const auto [end, error] = std::from_chars(piece.data(), piece.data() + piece.size(), code);
        if (error != std::errc() || end != piece.data() + piece.size())
            throw std::invalid_argument("Not a pin layout's code: " + std::string(piece));
        codes.push_back(code);
    }
    return codes;
}

bool IsPinLayout(std::string_view pinLayout)
{
    try {
        ParcePinLayout(pinLayout);
        return true;
    } catch (const std::invalid_argument&) {
        return false;
    }
}

std::vector<int32_t> CodesOf(std::string_view pinLayout)
{
    return ParcePinLayout(IsPinLayout(pinLayout) ? pinLayout : std::string_view());
}

bool IsSplit(const List<int32_t>& pinPositions, std::string_view pinLayout)
{
    const std::vector<int32_t> layout = CodesOf(pinLayout);
    std::vector<int32_t> standing;
    for (const int32_t place : pinPositions)
        if (place >= 0 && static_cast<size_t>(place) < layout.size())
            standing.push_back(layout[static_cast<size_t>(place)]);
    if (standing.empty())
        return false;

    std::vector<int32_t> reached{standing.front()};
    for (size_t i = 0; i < reached.size(); ++i)
        for (const int32_t code : standing)
            if (IsPinsAdjancent(reached[i], code) && std::ranges::find(reached, code) == reached.end())
                reached.push_back(code);
    return reached.size() < standing.size();
}

ThrowResult GetResultForFirstThrowInFrame(const List<int32_t>& endPinPositions, std::string_view pinLayout)
{
    if (endPinPositions.IsAbsent())
        return ThrowResult::None;
    if (endPinPositions.empty())
        return ThrowResult::Strike;
    if (endPinPositions.Count() == Constants::PIN_COUNT)
        return ThrowResult::Miss;
    return IsSplit(endPinPositions, pinLayout) ? ThrowResult::Split : ThrowResult::AnyPin;
}

ThrowResult GetResultForSecondThrowInFrame(const List<int32_t>& startPinPositions, const List<int32_t>& endPinPositions,
                                           ThrowResult previousResult)
{
    const bool afterSplit = previousResult == ThrowResult::Split;
    if (endPinPositions.IsAbsent()
        || (!afterSplit && previousResult != ThrowResult::Miss && previousResult != ThrowResult::AnyPin))
        return ThrowResult::None;
    if (endPinPositions.empty())
        return afterSplit ? ThrowResult::SpareAfterSplit : ThrowResult::Spare;
    return endPinPositions.size() == startPinPositions.size() ? ThrowResult::OpenMiss : ThrowResult::Open;
}

std::optional<std::string_view> GetSplitName(const List<int32_t>& pinPositions)
{
    uint32_t mask = 0;
    for (const int32_t place : pinPositions)
        if (place >= 0 && place < 32)
            mask |= uint32_t{1} << place;
    const auto found = std::ranges::find(SPLIT_NAMES, static_cast<int32_t>(mask), &SplitName::Mask);
    if (found == std::end(SPLIT_NAMES))
        return std::nullopt;
    return found->Name;
}

} // namespace Shared::Messages::MatchModuleHelper

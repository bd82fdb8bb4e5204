/*
 * Turns a layout's pattern into places, either metres on the lane or anchors in a diagram. Both
 * ways go through the same grid of offsets around the head pin, so the lane and the diagrams agree
 * and keep the pattern's order. Callers that hold only a layout id look its pattern up first.
 */
#include "match_rules/PinLayoutHelper.h"

#include "match_rules/MatchModuleHelper.h"
#include "model/Lookups.h"
#include "model/match/Constants.h"
#include "model/match/PinLayouts.h"

using Engine::Text;
using Engine::Vector2;
using Engine::Vector3;
using Shared::Messages::Configs::PinLayout;

namespace PinLayoutHelper {
namespace {

/// Counts places and rows from the head pin: the back row is at 3.
std::vector<Vector2> GetLayoutOffsetMap(std::string_view pinLayout)
{
    // A code holds the row in its tens and the place in its ones: 44 is the head pin at (0, 0),
    // and 17 gives (3, 3), three places to the side in the back row.
    std::vector<Vector2> offsets;
    for (const int32_t code : Shared::Messages::MatchModuleHelper::CodesOf(pinLayout)) {
        const int32_t place = code % 10;
        const int32_t row = code / 10;
        offsets.push_back({static_cast<float>(place - 4), static_cast<float>(4 - row)});
    }
    return offsets;
}

} // namespace

std::vector<Vector3> GetPinLayoutPositions(std::string_view pinLayout)
{
    std::vector<Vector3> positions;
    for (const Vector2 offset : GetLayoutOffsetMap(pinLayout))
        positions.push_back({offset.x * PinStepHorizontal, 0.0f, offset.y * PinStepVertical});
    return positions;
}

std::vector<Vector3> GetPinLayoutPositions(const Text& layoutId, const PinLayoutConfig* config)
{
    return GetPinLayoutPositions(GetPattern(layoutId, config));
}

std::vector<Vector3> GetDefaultPinLayoutPositions() { return GetPinLayoutPositions(std::string_view()); }

std::vector<Vector2> GetPinMarkerAnchors(Vector2 diagramSize, Vector2 markerSize, std::string_view pinLayout)
{
    // Offsets of -3 and 3 put a marker's edge on the diagram's edge. With a size of 100 and a
    // marker of 10, offset 3 gives (50 + 15 * 3) / 100 = 0.95. The size is a divisor, so it must
    // not be 0.
    const auto anchor = [](float size, float marker, float offset) {
        return (size * 0.5f + (size - marker) / 6.0f * offset) / size;
    };
    std::vector<Vector2> anchors;
    for (const Vector2 offset : GetLayoutOffsetMap(pinLayout))
        anchors.push_back(
            {anchor(diagramSize.x, markerSize.x, offset.x), anchor(diagramSize.y, markerSize.y, offset.y)});
    return anchors;
}

Text GetPattern(const Text& layoutId, const PinLayoutConfig* config)
{
    const auto layout = config ? config->GetLayout(layoutId) : nullptr;
    return layout ? layout->Pattern : Text(Shared::Messages::Constants::PIN_LAYOUT_DEFAULT_PATTERN);
}

Text GetPinLayoutName(const PinLayoutConfig& config, const Text& pinLayout)
{
    const auto layout = Shared::Messages::FindBy(config.Layouts, &PinLayout::Pattern, pinLayout);
    return layout ? layout->Name : Text("");
}

} // namespace PinLayoutHelper

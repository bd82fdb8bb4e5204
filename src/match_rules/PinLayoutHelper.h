#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"
#include "model/match/Constants.h"

namespace Shared::Messages::Configs {
struct PinLayoutConfig;
}

/// Tells where the pins of a layout stand, on the lane and in the small diagrams of the screens.
namespace PinLayoutHelper {

using Shared::Messages::Configs::PinLayoutConfig;

using Shared::Messages::Constants::PinStepHorizontal;
using Shared::Messages::Constants::PinStepVertical;

/// Gives metres from the head pin's spot, in the layout's order.
std::vector<Engine::Vector3> GetPinLayoutPositions(std::string_view pinLayout);
/// Gives the standard rack when the layout or the config is missing.
std::vector<Engine::Vector3> GetPinLayoutPositions(const Engine::Text& layoutId, const PinLayoutConfig* config);
std::vector<Engine::Vector3> GetDefaultPinLayoutPositions();

/// Gives the anchors of the pin markers in a diagram, as shares of its size.
std::vector<Engine::Vector2> GetPinMarkerAnchors(Engine::Vector2 diagramSize, Engine::Vector2 markerSize,
                                                 std::string_view pinLayout);

/// Gives the pattern of a configured layout, or the standard rack's when the layout or the config is missing.
Engine::Text GetPattern(const Engine::Text& layoutId, const PinLayoutConfig* config);
/// Gives the shown name of the first layout with this pattern, or an empty text.
Engine::Text GetPinLayoutName(const PinLayoutConfig& config, const Engine::Text& pinLayout);

} // namespace PinLayoutHelper

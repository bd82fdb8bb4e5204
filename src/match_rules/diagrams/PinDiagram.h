#pragma once

#include <string_view>

#include "engine/base/List.h"
#include "engine/base/Ref.h"
#include "engine/base/Text.h"
#include "engine/base/Vector.h"

namespace Engine {
class SceneObject;
}
namespace Shared::Messages::Configs {
struct PinLayoutConfig;
}

namespace PinLayoutHelper {

/// The objects that stand for the pins in a diagram, in the order of the layout.
using PinMarkers = Engine::List<Engine::Ref<Engine::SceneObject>>;

/// Shows a marker for each pin of the layout at its place in a diagram of this size, and hides those left over.
void SetupPinPositionsForPinLayout(Engine::Vector2 parentSize, const PinMarkers& pinObjects,
                                   std::string_view pinLayout);
/// Places the markers for a configured layout, or for the standard rack when the layout or the config is missing.
void SetupPinPositionsForPinLayout(Engine::Vector2 parentSize, const PinMarkers& pinObjects,
                                   const Engine::Text& layoutId,
                                   const Shared::Messages::Configs::PinLayoutConfig* config);

} // namespace PinLayoutHelper

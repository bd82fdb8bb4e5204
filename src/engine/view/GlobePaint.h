#pragma once

#include "engine/view/Painting.h"

namespace Engine {

/// Gives the colour of a globe's skin. The place goes from 0 to 1 around the globe and from its lower to its upper
/// pole.
Color PaintGlobe(const PaintPart& part, Vector2 at);

} // namespace Engine

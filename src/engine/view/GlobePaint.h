#pragma once

#include "engine/view/Painting.h"

namespace Engine {

/// The colour of a globe's skin; the place from 0 to 1 around it and from its lower to its upper pole.
Color PaintGlobe(const PaintPart& part, Vector2 at);

} // namespace Engine

#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Fields.h"
#include "engine/view/Listed.h"

namespace Engine {

enum class LightKind {
    Sun, ///< A sun shines from far away, along its object's forward.
    Lamp, ///< A lamp shines to all sides, as far as `Range`.
};

class Light final : public Listed<Light> {
public:
    LightKind Kind = LightKind::Sun;
    Engine::Color Color = Engine::Color::WHITE;
    float Intensity = 1.0f;
    float Range = 10.0f; ///< The metres that the light reaches.
    bool CastsShadows = false; ///< Only the shadows of the first sun that casts any are seen.

    FIELDS(FIELD(Kind), FIELD(Color), FIELD(Intensity), FIELD(Range), FIELD(CastsShadows))
};

} // namespace Engine

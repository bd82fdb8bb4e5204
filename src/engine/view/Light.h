#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Fields.h"
#include "engine/view/Listed.h"

namespace Engine {

enum class LightKind {
    Sun, ///< from far away, along its object's forward
    Lamp, ///< to all sides, as far as `Range`
};

class Light final : public Listed<Light> {
public:
    LightKind Kind = LightKind::Sun;
    Engine::Color Color = Engine::Color::WHITE;
    float Intensity = 1.0f;
    float Range = 10.0f; ///< metres
    bool CastsShadows = false; ///< the first sun that does is the one whose shadows are seen

    FIELDS(FIELD(Kind), FIELD(Color), FIELD(Intensity), FIELD(Range), FIELD(CastsShadows))
};

} // namespace Engine

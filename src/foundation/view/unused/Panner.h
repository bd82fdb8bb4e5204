#pragma once

#include "engine/base/List.h"
#include "engine/base/Text.h"
#include "engine/base/Vector.h"
#include "engine/scene/Fields.h"

namespace Toolbox::Rendering {

/// Makes the texture of the renderer on its object flow.
class Panner final : public Engine::Behaviour {
public:
    Engine::Vector2 Speed; ///< The speed in sizes of the texture a second.
    Engine::List<Engine::Text> TextureNames; ///< Names such as "_GlossTex". Without any, the main texture flows.

    void OnFixedUpdate() override;

    FIELDS(FIELD(Speed), FIELD(TextureNames))
};

} // namespace Toolbox::Rendering

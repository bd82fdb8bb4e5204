#pragma once

#include "engine/base/List.h"
#include "engine/base/Text.h"
#include "engine/base/Vector.h"
#include "engine/scene/Fields.h"

namespace Toolbox::Rendering {

/// Has the texture of the renderer on its object flow.
class Panner final : public Engine::Behaviour {
public:
    Engine::Vector2 Speed; ///< sizes of the texture in a second
    Engine::List<Engine::Text> TextureNames; ///< such as "_GlossTex"; without any it is the main texture

    void OnFixedUpdate() override;

    FIELDS(FIELD(Speed), FIELD(TextureNames))
};

} // namespace Toolbox::Rendering

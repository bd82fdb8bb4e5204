#pragma once

#include "engine/scene/Fields.h"
#include "engine/view/Renderer.h"

namespace Gameplay {

/// The visible part of the ball.
class BallRender final : public Engine::Behaviour {
public:
    void Show() { _renderer->Owner()->SetActive(true); }
    void Hide() { _renderer->Owner()->SetActive(false); }

private:
    Engine::Ref<Engine::Renderer> _renderer;

    FIELDS(FIELD(_renderer))
};

} // namespace Gameplay

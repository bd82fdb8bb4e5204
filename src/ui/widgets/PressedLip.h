#pragma once

#include "engine/ui/GraphicEffect.h"

namespace UISystem {

/// Lets a button sink onto the lip at its foot while this effect runs. Only the picture moves.
class PressedLip final : public Engine::GraphicEffect {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void ChangeMesh(Engine::DrawMesh& mesh, const Engine::Rect& area) override;

    FIELDS()

private:
    float _depth = 0.0f;
};

} // namespace UISystem

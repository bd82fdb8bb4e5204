#pragma once

#include <vector>

#include "engine/scene/Fields.h"
#include "engine/ui/DrawList.h"

namespace Engine {

/// A line around letters, in units. It can be up to an eighth of the font size wide.
struct TextOutline {
    float Width = 0.0f;
    Engine::Color Color = Engine::Color::BLACK;

    FIELDS(FIELD(Width), FIELD(Color))
};

/// A shadow behind letters, as in style sheets: to the right and down, in units.
struct TextShadow {
    float X = 0.0f;
    float Y = 0.0f;
    float Blur = 0.0f; ///< The blur can be up to a tenth of the font size.
    Engine::Color Color{0.0f, 0.0f, 0.0f, 0.3f};

    FIELDS(FIELD(X), FIELD(Y), FIELD(Blur), FIELD(Color))
};

/// Puts the outline and the shadow behind the letters that are there.
void AddLetterLook(std::vector<DrawMesh>& meshes, const TextOutline& outline, const TextShadow& shadow, float fontSize);

} // namespace Engine

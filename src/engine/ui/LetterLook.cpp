#include "engine/ui/LetterLook.h"

#include <algorithm>

#include "engine/ui/Font.h"
#include "engine/ui/GlyphDrawing.h"

namespace Engine {

void AddLetterLook(std::vector<DrawMesh>& meshes, const TextOutline& outline, const TextShadow& shadow, float fontSize)
{
    // Turns a length on the screen into a difference of brightness in the pictures of letters, where `Font::SPREAD`
    // pixels take half the range.
    const float share = 0.5f * GLYPH_PICTURE_SIZE / (Font::SPREAD * std::max(fontSize, 1.0f));
    const float grown = std::min(outline.Width * share, 0.5f);
    const bool hasShadow = shadow.Color.a > 0.0f && (shadow.X != 0.0f || shadow.Y != 0.0f || shadow.Blur > 0.0f);

    std::vector<DrawMesh> behind;
    const auto add = [&](Color color, Vector2 offset, float blur) {
        for (const DrawMesh& letters : meshes) {
            DrawMesh& copy = behind.emplace_back(letters);
            copy.Grown = grown;
            copy.Blur = std::min(blur * share, 0.4f);
            for (DrawVertex& vertex : copy.Vertices) {
                vertex.Position += offset;
                vertex.Color = Color32(color);
            }
        }
    };
    if (hasShadow)
        add(shadow.Color, {shadow.X, -shadow.Y}, shadow.Blur);
    if (outline.Width > 0.0f)
        add(outline.Color, {}, 0.0f);
    meshes.insert(meshes.begin(), behind.begin(), behind.end());
}

} // namespace Engine

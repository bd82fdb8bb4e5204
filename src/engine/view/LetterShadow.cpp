/*
 * Finds out whether one text item is merely the shadow of the next, so that both can be drawn at
 * once. Both must be plain text with equal texture, clip, tint and position, and each letter must
 * be shifted by the same way, which is measured in the texture.
 */
#include "engine/view/LetterShadow.h"

#include "engine/picture/Texture.h"
#include "engine/ui/Font.h"

namespace Engine {

namespace {

constexpr float ALIKE = 0.1f; ///< Lengths in pixels that differ by less are alike.

bool IsPlainText(const DrawItem& item)
{
    const DrawMesh& mesh = *item.Mesh;
    return mesh.IsText && mesh.Grown == 0.0f && mesh.Blur == 0.0f && !item.Material && !item.Look
        && !mesh.Vertices.empty() && mesh.IsOfQuads();
}

/// Turns a way in a letter's own space into one in its texture, as the letter may be slanted.
Vector2 WayInTexture(const DrawVertex* corners, Vector2 way)
{
    const Vector2 up = corners[1].Position - corners[0].Position, right = corners[3].Position - corners[0].Position;
    // The way is split into shares of the letter's right and up sides. With sides (10, 0) and (0,
    // 20), the way (5, 5) is 100 / 200 = 0.5 to the right and 50 / 200 = 0.25 up.
    const float turned = right.x * up.y - right.y * up.x;
    return (corners[3].Texture - corners[0].Texture) * ((way.x * up.y - way.y * up.x) / turned)
        + (corners[1].Texture - corners[0].Texture) * ((way.y * right.x - way.x * right.y) / turned);
}

} // namespace

std::optional<LetterShadow> LetterShadow::Find(const DrawItem& item, const DrawItem& next)
{
    if (!IsPlainText(item) || !IsPlainText(next) || item.Mesh->Texture != next.Mesh->Texture || item.Clip != next.Clip
        || item.Tint != next.Tint || item.ToWorld.Position() != next.ToWorld.Position())
        return std::nullopt;
    const std::vector<DrawVertex>&shadow = item.Mesh->Vertices, &letters = next.Mesh->Vertices;
    if (shadow.size() != letters.size())
        return std::nullopt;
    const Vector2 picture = next.Mesh->Texture->Size();
    const auto pixels = [&](Vector2 way) { return Scale(way, picture).Length(); };
    const Vector2 offset = shadow[0].Position - letters[0].Position, way = WayInTexture(letters.data(), offset);
    for (size_t i = 0; i < letters.size(); i += 4) {
        const Vector2 own = WayInTexture(&letters[i], shadow[i].Position - letters[i].Position);
        // The test is negated so that it also turns down a letter without area, whose division by
        // zero gives no usable number.
        if (!(pixels(own) <= Font::SPREAD - Font::BOLD_REACH && pixels(own - way) < ALIKE)
            || shadow[i].Texture != letters[i].Texture || shadow[i].Color != shadow[0].Color)
            return std::nullopt;
    }
    return LetterShadow{way, Engine::Color(shadow[0].Color)};
}

} // namespace Engine

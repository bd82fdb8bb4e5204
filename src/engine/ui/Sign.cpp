#include "engine/ui/Sign.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Utf.h"
#include "engine/ui/Font.h"

namespace Engine {

std::optional<Sign::Picture> Sign::Find(std::string_view name, const Rect& area)
{
    char32_t letter = Font::Sign(name);
    const bool isPicture = !letter;
    if (isPicture) {
        std::u32string letters;
        while (!name.empty())
            letters += TakeCodePoint(name);
        constexpr char32_t FIRST_PICTURE = 0x2000; // no name of a sign has these
        if (letters.empty() || letters[0] < FIRST_PICTURE)
            return std::nullopt;
        letter = Font::Join(letters).second;
    }
    const Glyph& glyph = Font::Default()->Find(letter, /*isBold=*/false, isPicture);
    if (!glyph.Texture)
        return std::nullopt;
    // The signs' font draws them on a square as large as the font size; emojis are larger than that.
    constexpr float SIGN_MIDDLE = 0.375f;
    const Rect& place = glyph.Place;
    const float size = std::min(area.width, area.height) / (isPicture ? std::max(place.width, place.height) : 1.0f);
    const Vector2 middle = isPicture ? place.Center() : Vector2{glyph.Advance * 0.5f, SIGN_MIDDLE};
    const Vector2 corner = area.Center() + (place.Min() - middle) * size;
    return Picture{&glyph, {corner.x, corner.y, place.width * size, place.height * size}, size};
}

void Sign::FillMeshes(std::vector<DrawMesh>& meshes)
{
    if (_name.empty())
        return;
    const std::optional<Picture> found = Find(_name, Rectangle().Area());
    if (!found)
        return Log::Warning("There is no sign {0}", _name);
    DrawMesh& mesh = meshes.emplace_back();
    mesh.Texture = found->Glyph->Texture;
    mesh.IsText = mesh.Texture->Format() == TextureFormat::Alpha;
    const Vector2 min = found->Place.Min(), max = found->Place.Max();
    const Vector2 from = found->Glyph->Part.Min(), to = found->Glyph->Part.Max();
    mesh.AddQuad({min, from}, {{min.x, max.y}, {from.x, to.y}}, {max, to}, {{max.x, min.y}, {to.x, from.y}});
    AddLetterLook(meshes, _outline, _shadow, found->Size);
}

} // namespace Engine

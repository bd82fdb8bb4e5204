// This source stands apart from the rest of the class, as whoever paints pictures of signs needs no windows for it.
#include <algorithm>

#include "engine/base/Utf.h"
#include "engine/ui/Font.h"
#include "engine/ui/Sign.h"

namespace Engine {

std::optional<Sign::Picture> Sign::Find(std::string_view name, const Rect& area)
{
    char32_t letter = Font::Sign(name);
    const bool isPicture = !letter;
    if (isPicture) {
        std::u32string letters;
        while (!name.empty())
            letters += TakeCodePoint(name);
        constexpr char32_t FIRST_PICTURE = 0x2000; // No name of a sign has such letters.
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

} // namespace Engine

#include "engine/ui/Sign.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Utf.h"
#include "engine/ui/Font.h"
#include "engine/ui/TextLayout.h"

namespace Engine {

void Sign::SetName(std::string_view name)
{
    if (_name == name)
        return;
    _name = name;
    MarkShape();
}

void Sign::FillMeshes(std::vector<DrawMesh>& meshes)
{
    if (_name.empty())
        return;
    std::string_view text = _name;
    char32_t letter = Font::Sign(_name);
    if (!letter && static_cast<unsigned char>(text[0]) >= 0x80)
        letter = TakeCodePoint(text);
    if (!letter)
        return Log::Warning("There is no sign {0}", _name);
    const Glyph& glyph =
        Font::Default()->Find(letter, /*isBold=*/false, /*isPicture=*/letter >= 0x2000 && letter < 0xE000);
    if (!glyph.Texture)
        return;
    const Rect area = Rectangle().Area();
    DrawMesh& mesh = meshes.emplace_back();
    mesh.Texture = glyph.Texture;
    mesh.IsText = mesh.Texture->Format() == TextureFormat::Alpha;
    SetLetter set;
    set.Glyph = &glyph;
    // The signs' font draws them on a square as large as the font size; emojis are a quarter wider.
    set.Size =
        std::min(area.width, area.height) / (mesh.IsText ? 1.0f : std::max(glyph.Place.width, glyph.Place.height));
    const Vector2 middle = mesh.IsText ? Vector2{glyph.Advance * 0.5f, 0.375f} : glyph.Place.Center();
    set.AddTo(mesh, area.Center() - middle * set.Size, Color32(Color::WHITE));
    AddLetterLook(meshes, _outline, _shadow, set.Size);
}

} // namespace Engine

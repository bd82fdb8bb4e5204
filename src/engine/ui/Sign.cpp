/*
 * Draws one named sign or emoji as a single quad: `Find` picks the glyph and its place in the
 * rectangle, and `FillMeshes` copies both into a mesh, which `AddLetterLook` follows with outline
 * and shadow at the found font size.
 */
#include "engine/ui/Sign.h"

#include "engine/base/Log.h"
#include "engine/ui/Font.h"

namespace Engine {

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

#include "engine/view/SpriteRenderer.h"

namespace Engine {

const Mesh* SpriteRenderer::MeshFor(const Camera&)
{
    if (!Sprite || !Sprite->Texture)
        return nullptr;
    const Vector2 picture = Sprite->Texture->Size();
    const Rect area = Sprite->TextureRect;
    const Rect whole = Sprite->UntrimmedRect();
    const Vector2 pivot = whole.Min() + Scale(Sprite->Pivot, whole.Size());
    const Color32 color(Color);
    const auto corner = [&](float x, float y) {
        return MeshVertex{(Vector2{x, y} - pivot) / Sprite->PixelsPerMetre, {}, {x / picture.x, y / picture.y}, color};
    };
    const Vector2 min = area.Min(), max = area.Max();
    _mesh.Vertices = {corner(min.x, min.y), corner(min.x, max.y), corner(max.x, max.y), corner(max.x, min.y)};
    _mesh.Triangles = {{0, 1, 2, 0, 2, 3}};
    _mesh.Change();
    return &_mesh;
}

const Material& SpriteRenderer::PlainMaterial() const
{
    static const Material plain("Unlit");
    return plain;
}

} // namespace Engine

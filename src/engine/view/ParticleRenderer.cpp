/*
 * Builds one mesh of particle quads for the camera that asks, and supplies a soft round dot as the
 * material where no other is set. MeshFor reads the particles from the ParticleSystem on the same
 * object, works out their corners in the world's space and writes them into the one member mesh.
 * What one camera got is therefore overwritten when the next one asks.
 */
#include "engine/view/ParticleRenderer.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/ParticleSystem.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/view/Camera.h"
#include "engine/view/Painting.h"

namespace Engine {

const Mesh* ParticleRenderer::MeshFor(const Camera& camera)
{
    const ParticleSystem* system = Owner()->FindBehaviour<ParticleSystem>();
    if (!system || system->Particles().empty())
        return nullptr;
    _mesh.Vertices.clear();
    // All quads share one list of triangles, which must exist before the loop adds to it.
    _mesh.Triangles.assign(1, {});

    const Vector3 right = camera.Owner()->Right(), up = camera.Owner()->Up(), forward = camera.Owner()->Forward();
    const int columns = system->UsesTextureSheet ? std::max(SheetColumns, 1) : 1;
    const int rows = system->UsesTextureSheet ? std::max(SheetRows, 1) : 1;
    const Vector2 pictureSize{1.0f / static_cast<float>(columns), 1.0f / static_cast<float>(rows)};
    const float scale = Owner()->WorldScale().x;
    // The particles of a window fade in with it.
    const Color tint{1.0f, 1.0f, 1.0f, CanvasGroup::AlphaOf(*Owner())};
    for (const Particle& particle : system->Particles()) {
        const Vector3 place = system->WorldPositionOf(particle);
        const Vector2 half = system->SizeOf(particle) * (0.5f * scale);
        Vector3 across = right * half.x;
        Vector3 along = up * half.y;
        if (Stretch > 0.0f) {
            const Vector3 velocity = system->StaysInWorld ? particle.Velocity : Owner()->Rotation() * particle.Velocity;
            // The part of the velocity along the view is taken out, since it can't be seen as
            // length. A particle that flies straight at the camera has nothing left and keeps its
            // plain square axes.
            const Vector3 seen = velocity - forward * Dot(velocity, forward);
            if (seen.SqrLength() > 0.0f) {
                // These are half lengths, hence the 0.5. With half a height of 0.5, a seen speed
                // of 10 and a Stretch of 0.1 it becomes 0.5 + 0.5 = 1.
                along = seen.Normalized() * (along.Length() + seen.Length() * Stretch * 0.5f);
                across = Cross(along, forward).Normalized() * across.Length();
            }
        }
        const float age = 1.0f - particle.RemainingLifetime / particle.StartLifetime;
        // With 4 columns, 2 rows and 1 cycle, an age of 0.7 gives picture 5, which is column 1 in
        // row 1 from above, so x is 0.25 and y is 0. The remainders below wrap further cycles, and
        // an age of 1, back to the first pictures.
        const int shown = static_cast<int>(age * static_cast<float>(columns * rows * system->TextureSheetCycles));
        const float x = static_cast<float>(shown % columns) * pictureSize.x;
        // The rows of pictures are counted from above.
        const float y = 1.0f - static_cast<float>(shown / columns % rows + 1) * pictureSize.y;
        const Color32 color(system->ColorOf(particle) * tint);
        const auto corner = static_cast<uint32_t>(_mesh.Vertices.size());
        _mesh.Vertices.push_back({place - across - along, {}, {x, y}, color});
        _mesh.Vertices.push_back({place - across + along, {}, {x, y + pictureSize.y}, color});
        _mesh.Vertices.push_back({place + across + along, {}, {x + pictureSize.x, y + pictureSize.y}, color});
        _mesh.Vertices.push_back({place + across - along, {}, {x + pictureSize.x, y}, color});
        _mesh.Triangles[0].insert(_mesh.Triangles[0].end(),
                                  {corner, corner + 1, corner + 2, corner, corner + 2, corner + 3});
    }
    _mesh.Change();
    return &_mesh;
}

// The material is made at the first call and then shared by all particle renderers. Its painting
// comes from code and not from a data file, so OnLoaded is called by hand before the material
// takes it.
const Material& ParticleRenderer::PlainMaterial() const
{
    static const Material plain = [] {
        const auto spark = std::make_shared<Painting>();
        spark->Resolution = {64.0f, 64.0f};
        PaintPart dot;
        dot.Shape = PaintShape::Disc;
        dot.Size = {40.0f, 40.0f};
        dot.Softness = 24.0f;
        spark->Parts = {dot};
        spark->OnLoaded();
        Material material("Unlit");
        material.SetTexture(Material::MAIN_TEXTURE, spark);
        return material;
    }();
    return plain;
}

} // namespace Engine

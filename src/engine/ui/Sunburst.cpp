#include "engine/ui/Sunburst.h"

#include <cmath>
#include <numbers>

namespace Engine {

void Sunburst::FillMeshes(std::vector<DrawMesh>& meshes)
{
    constexpr float WIDTH = std::numbers::pi_v<float> / RAYS;
    constexpr float SOFT_EDGE = WIDTH * 0.03f; ///< The edge of a ray fades over this angle to either side.
    DrawMesh& mesh = meshes.emplace_back();
    const Rect area = Rectangle().Area();
    const auto corner = [&](float angle, float far) {
        const Vector2 share{0.5f + 0.5f * far * std::cos(angle), 0.5f + 0.5f * far * std::sin(angle)};
        return DrawVertex{area.Min() + Scale(area.Size(), share), share};
    };
    // The circle's bow reaches beyond a ray's straight end.
    const float far = 1.0f / std::cos(WIDTH * 0.5f + SOFT_EDGE);
    for (uint32_t i = 0; i < RAYS; ++i) {
        const float from = 2.0f * WIDTH * static_cast<float>(i);
        mesh.Vertices.insert(
            mesh.Vertices.end(),
            {corner(0.0f, 0.0f), corner(from - SOFT_EDGE, far), corner(from + WIDTH + SOFT_EDGE, far)});
        mesh.Indices.insert(mesh.Indices.end(), {i * 3, i * 3 + 1, i * 3 + 2});
    }
}

} // namespace Engine

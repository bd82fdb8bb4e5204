#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/view/gl/GlObject.h"

namespace Engine {

class Mesh;

/// The part of a `Mesh` that is on the card.
struct GpuMesh {
    GlVertexArray Layout;
    GlBuffer Vertices;
    GlBuffer Triangles;
    std::vector<uint32_t> Starts; ///< The first corner of each material's triangles, and one more number for the end.
    uint32_t Version = 0;

    /// Draws the triangles of one material, several times when asked to.
    void Draw(size_t material, int times = 1) const;
};

/// Brings the mesh to the card when it is not there or has changed.
const GpuMesh& OnCard(const Mesh& mesh);

} // namespace Engine

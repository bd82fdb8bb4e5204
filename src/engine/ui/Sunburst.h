#pragma once

#include "engine/ui/Graphic.h"

namespace Engine {

/// Rays from the middle of a rectangle to the circle in it, as wide as the gaps between them. Only the rays are drawn,
/// which matters as they like to fill a screen. Their material lets them fade.
class Sunburst final : public Graphic {
public:
    static constexpr int RAYS = 12; ///< Shaders know this number as `SUNBURST_RAYS`.

    FIELDS(FIELDS_OF(Graphic))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;
};

} // namespace Engine

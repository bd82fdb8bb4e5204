#pragma once

#include "engine/ui/Graphic.h"

namespace Engine {

/// Rays from the middle of its rectangle to the circle in it, as wide as the gaps between them. Only they are drawn,
/// which matters as they like to fill a screen. Their material lets them fade.
class Sunburst final : public Graphic {
public:
    static constexpr int RAYS = 12; ///< shaders know it as `SUNBURST_RAYS`

    FIELDS(FIELDS_OF(Graphic))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;
};

} // namespace Engine

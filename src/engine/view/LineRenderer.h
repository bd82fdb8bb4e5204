#pragma once

#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/view/Mesh.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// A ribbon along points, turned to the camera. Its texture runs once along it.
class LineRenderer : public Renderer {
public:
    const std::vector<Vector3>& Positions() const { return _positions; }
    void SetPositions(std::vector<Vector3> positions) { _positions = std::move(positions); }

    bool UsesWorldSpace = true; ///< The points are places in the world. Otherwise they move with the line's object.
    Curve Width = Curve::Constant(0.1f); ///< The width in metres, along the line from 0 to 1.
    float WidthMultiplier = 1.0f;
    Gradient Colors; ///< The colours along the line from 0 to 1.
    void SetColors(Color start, Color end) { Colors = Gradient(start, end); }
    bool FacesUp = false; ///< The line lies on the floor instead of turning to the camera.

    const Mesh* MeshFor(const Camera& camera) override;
    Matrix MeshToWorld() const override { return UsesWorldSpace ? Matrix() : Owner()->ToWorld(); }
    const Material& PlainMaterial() const override;

    FIELDS(FIELD(_positions), FIELD(UsesWorldSpace), FIELD(Width), FIELD(WidthMultiplier), FIELD(Colors),
           FIELD(FacesUp), FIELDS_OF(Renderer))

private:
    std::vector<Vector3> _positions;
    Mesh _mesh;
};

/// A line along the way that its object went.
class TrailRenderer final : public LineRenderer {
public:
    float Seconds = 1.0f; ///< The seconds that the trail lasts.
    float PointDistance = 0.05f; ///< The metres from one point to the next.
    void Clear();

    void OnEnabled() override;
    void OnLateUpdate() override;

    FIELDS(FIELD(Seconds), FIELD(PointDistance), FIELDS_OF(LineRenderer))

private:
    std::vector<double> _times; ///< The times of the points, the newest first.
};

} // namespace Engine

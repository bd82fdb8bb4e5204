/*
 * Builds ribbons anew for each camera that asks, as their sides depend on where the camera is.
 * Each point gives two corners, and each later point joins them to the previous pair. A trail
 * feeds this by changing the points in each late update, with a list of times that must stay as
 * long as the list of points.
 */
#include "engine/view/LineRenderer.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/view/Camera.h"

namespace Engine {

const Mesh* LineRenderer::MeshFor(const Camera& camera)
{
    _mesh.Vertices.clear();
    _mesh.Triangles.assign(1, {});
    const size_t count = _positions.size();
    if (count < 2)
        return nullptr;

    float length = 0.0f;
    for (size_t i = 1; i < count; ++i)
        length += (_positions[i] - _positions[i - 1]).Length();
    // Points that all lie in one place would make the shares below divide by zero.
    if (length == 0.0f)
        return nullptr;

    const Vector3 eye = UsesWorldSpace ? camera.Owner()->Position() : Owner()->ToLocalPoint(camera.Owner()->Position());
    float covered = 0.0f;
    for (size_t i = 0; i < count; ++i) {
        if (i > 0)
            covered += (_positions[i] - _positions[i - 1]).Length();
        const float share = covered / length;
        // The direction goes from the previous point to the next, which turns bends evenly. The
        // ends have one neighbour and use their own place instead of the other.
        const Vector3 way = _positions[std::min(i + 1, count - 1)] - _positions[i > 0 ? i - 1 : 0];
        const Vector3 toEye = FacesUp ? Vector3::UP : eye - _positions[i];
        const Vector3 side = Cross(toEye, way).Normalized() * (Width.Evaluate(share) * WidthMultiplier * 0.5f);
        const Color32 color(Colors.Evaluate(share));
        _mesh.Vertices.push_back({_positions[i] - side, {}, {share, 0.0f}, color});
        _mesh.Vertices.push_back({_positions[i] + side, {}, {share, 1.0f}, color});
        if (i == 0)
            continue;
        const auto corner = static_cast<uint32_t>(i * 2);
        _mesh.Triangles[0].insert(_mesh.Triangles[0].end(),
                                  {corner - 2, corner - 1, corner + 1, corner - 2, corner + 1, corner});
    }
    _mesh.Change();
    return &_mesh;
}

const Material& LineRenderer::PlainMaterial() const
{
    static const Material plain("Unlit");
    return plain;
}

void TrailRenderer::Clear()
{
    _times.clear();
    SetPositions({});
}

void TrailRenderer::OnEnabled()
{
    Clear();
    LineRenderer::OnEnabled();
}

void TrailRenderer::OnLateUpdate()
{
    std::vector<Vector3> points = Positions();
    // The oldest points are at the back, so this stops at the first that is young enough.
    while (!_times.empty() && Clock::Time() - _times.back() > Seconds) {
        _times.pop_back();
        points.pop_back();
    }
    // The newest point goes with the object until it is far enough from the previous one.
    const Vector3 place = Owner()->Position();
    // With a distance of 0.05, a newest point 0.03 away just moves on, while at 0.06 it stays
    // behind and a new one starts. After this there is at least one point, which the lines below
    // need.
    if (points.size() < 2 || (points[0] - points[1]).Length() >= PointDistance) {
        points.insert(points.begin(), place);
        _times.insert(_times.begin(), Clock::Time());
    }
    points[0] = place;
    _times[0] = Clock::Time();
    SetPositions(std::move(points));
}

} // namespace Engine

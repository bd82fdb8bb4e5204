#include "engine/view/Mesh.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Matrix.h"

namespace Engine {

namespace {

/// Edges sharper than this are seen as edges. Less sharp ones look round.
constexpr float SHARP_DEGREES = 50.0f;
/// The most steps from a box's side to the middle of its rounded edge.
constexpr float MAX_EDGE_STEPS = 4.0f;
/// The number of steps by the edge's radius as a share of the longest side, as thin edges are seen thinly.
constexpr float EDGE_STEPS_BY_SHARE = 60.0f;

/// How many pixels a round edge may lie beside its true place.
constexpr float MAX_MISS = 0.3f;
/// Turned parts may miss their place by more pixels, as their corners lie as far outside as the middles of their sides
/// lie inside.
constexpr float MAX_MISS_OF_TURNED = 0.5f;
/// The size on the screen, in pixels for each unit of the mesh, from which on a mesh gets no smoother.
constexpr float NEAR_PIXELS = 512.0f;
constexpr float COARSER = 0.7f; ///< Each coarser mesh is for this share of the pixels.

/// Adds a part to a mesh.
class PartBuilder final {
public:
    PartBuilder(Mesh& mesh, const MeshPart& part, float pixelsPerUnit)
        : _mesh(mesh)
        , _part(part)
        , _pixelsPerUnit(pixelsPerUnit)
        , _placement(Matrix::Placement(part.Position, part.Rotation))
        , _color(part.Color)
    {
        const auto material = static_cast<size_t>(std::max(part.Material, 0));
        if (mesh.Triangles.size() <= material)
            mesh.Triangles.resize(material + 1);
        _triangles = &mesh.Triangles[material];
    }

    void Build()
    {
        const Vector3 half = _part.Size * 0.5f;
        switch (_part.Form) {
        case MeshForm::Box:
            AddBox(half);
            break;
        case MeshForm::Ball:
            AddBall(half.x);
            break;
        case MeshForm::Cylinder:
            Turn({{0.0f, -half.y}, {half.x, -half.y}, {half.x, half.y}, {0.0f, half.y}});
            break;
        case MeshForm::Floor:
            AddGrid({0.0f, 1.0f}, {0.0f, 1.0f}, [half](float u, float v) {
                return std::pair(Vector3((u * 2.0f - 1.0f) * half.x, 0.0f, (v * 2.0f - 1.0f) * half.z), Vector3::UP);
            });
            break;
        case MeshForm::Turned:
            Turn(_part.Profile.Items());
            break;
        case MeshForm::Points:
            AddPoints();
            break;
        }
    }

private:
    int MostCorners() const { return std::clamp(_part.Smoothness, 3, 256); }

    /// Gives the number of corners that something round needs, so that its straight sides lie no farther inside the
    /// true circle than `miss`.
    int Corners(float radius, float miss = MAX_MISS_OF_TURNED) const
    {
        const float seen = std::numbers::pi_v<float> * std::sqrt(radius * _pixelsPerUnit / (2.0f * miss));
        const int most = MostCorners();
        return std::clamp(static_cast<int>(std::min(std::ceil(seen), 256.0f)), std::min(5, most), most);
    }

    /// Tells how far out the corners lie, as a share of the radius. Where a part has all of its own corners, they lie
    /// on the radius.
    float Reach(int corners) const
    {
        return corners >= MostCorners()
            ? 1.0f
            : 2.0f / (1.0f + std::cos(std::numbers::pi_v<float> / static_cast<float>(corners)));
    }

    uint32_t Add(Vector3 position, Vector3 normal, Vector2 texture)
    {
        _mesh.Vertices.push_back({_placement.Point(position), _placement.Direction(normal), texture, _color});
        return static_cast<uint32_t>(_mesh.Vertices.size() - 1);
    }

    /// Adds a net over a surface, where `place` gives position and normal for two coordinates. Seen from its front the
    /// first coordinate goes to the right and the second up.
    template <class Place>
    void AddGrid(const std::vector<float>& across, const std::vector<float>& up, const Place& place)
    {
        const auto first = static_cast<uint32_t>(_mesh.Vertices.size());
        for (const float v : up)
            for (const float u : across) {
                const auto [position, normal] = place(u, v);
                Add(position, normal, {u, v});
            }
        const auto columns = static_cast<uint32_t>(across.size());
        for (uint32_t row = 0; row + 1 < up.size(); ++row)
            for (uint32_t column = 0; column + 1 < columns; ++column) {
                const uint32_t corner = first + row * columns + column;
                _triangles->insert(
                    _triangles->end(),
                    {corner, corner + columns, corner + columns + 1, corner, corner + columns + 1, corner + 1});
            }
    }

    void AddBox(Vector3 half)
    {
        const float radius = std::clamp(_part.Rounding, 0.0f, std::min({half.x, half.y, half.z}));
        const float longest = std::max({half.x, half.y, half.z}) * 2.0f;
        const float byShare = std::clamp(std::round(radius / longest * EDGE_STEPS_BY_SHARE), 1.0f, MAX_EDGE_STEPS);
        const int steps = std::min(static_cast<int>(byShare), (Corners(radius, MAX_MISS) + 7) / 8);
        // Each side has three directions: to the right, up and out of it, as seen from outside.
        struct Side {
            Vector3 Right, Up, Out;
        };
        constexpr Side SIDES[] = {
            {{1, 0, 0}, {0, 1, 0}, {0, 0, -1}}, {{-1, 0, 0}, {0, 1, 0}, {0, 0, 1}},
            {{0, 0, 1}, {0, 1, 0}, {1, 0, 0}},  {{0, 0, -1}, {0, 1, 0}, {-1, 0, 0}},
            {{1, 0, 0}, {0, 0, 1}, {0, 1, 0}},  {{1, 0, 0}, {0, 0, -1}, {0, -1, 0}},
        };
        for (const Side& side : SIDES) {
            const Vector3 &right = side.Right, &up = side.Up, &out = side.Out;
            const float width = std::abs(Dot(half, right));
            const float height = std::abs(Dot(half, up));
            const Vector3 inner = half - Vector3::ONE * radius;
            AddGrid(BoxSteps(width, radius, steps), BoxSteps(height, radius, steps), [&](float u, float v) {
                const Vector3 flat = right * ((u * 2.0f - 1.0f) * width) + up * ((v * 2.0f - 1.0f) * height)
                    + out * Dot(half, Vector3(std::abs(out.x), std::abs(out.y), std::abs(out.z)));
                if (radius == 0.0f)
                    return std::pair(flat, out);
                const Vector3 core{std::clamp(flat.x, -inner.x, inner.x), std::clamp(flat.y, -inner.y, inner.y),
                                   std::clamp(flat.z, -inner.z, inner.z)};
                const Vector3 normal = (flat - core).Normalized();
                return std::pair(core + normal * radius, normal);
            });
        }
    }

    /// Gives steps from 0 to 1 along a side, which are close together where its edges are round.
    static std::vector<float> BoxSteps(float half, float radius, int edgeSteps)
    {
        if (radius == 0.0f)
            return {0.0f, 1.0f};
        std::vector<float> steps;
        for (int i = edgeSteps; i >= 0; --i) {
            const float angle =
                std::numbers::pi_v<float> / 4.0f * static_cast<float>(i) / static_cast<float>(edgeSteps);
            steps.push_back(radius * (1.0f - std::tan(angle)) / half / 2.0f);
        }
        for (int i = edgeSteps; i >= 0; --i)
            steps.push_back(1.0f - steps[static_cast<size_t>(i)]);
        return steps;
    }

    void AddBall(float radius)
    {
        const int corners = Corners(radius), steps = std::max(corners / 2, 2);
        radius *= Reach(corners);
        std::vector<Vector3> profile;
        for (int i = 0; i <= steps; ++i) {
            const float angle = std::numbers::pi_v<float> * (static_cast<float>(i) / static_cast<float>(steps) - 0.5f);
            profile.emplace_back(i == 0 || i == steps ? 0.0f : radius * std::cos(angle), radius * std::sin(angle));
        }
        Turn(profile);
    }

    void Turn(const std::vector<Vector3>& profile)
    {
        if (profile.size() < 2)
            return;
        const auto [lowest, highest] = std::ranges::minmax(profile, {}, [](const Vector3& point) { return point.y; });
        const float height = std::max(highest.y - lowest.y, 1e-6f);
        std::vector<Vector3> normals; // The normals of the pieces between two points.
        for (size_t i = 0; i + 1 < profile.size(); ++i) {
            const Vector3 way = profile[i + 1] - profile[i];
            normals.push_back(Vector3(way.y, -way.x).Normalized());
        }
        const auto normalAt = [&](size_t piece, size_t neighbour) {
            const bool isSharp =
                neighbour >= normals.size() || Angle(normals[piece], normals[neighbour]) > SHARP_DEGREES;
            return isSharp ? normals[piece] : (normals[piece] + normals[neighbour]).Normalized();
        };
        for (size_t piece = 0; piece < normals.size(); ++piece) {
            const Vector3 from = profile[piece], to = profile[piece + 1];
            const Vector3 fromNormal = normalAt(piece, piece - 1), toNormal = normalAt(piece, piece + 1);
            const int lower = Corners(from.x > 0.0f ? from.x : to.x), upper = Corners(to.x > 0.0f ? to.x : from.x);
            const uint32_t below = AddRing(from, fromNormal, lower, (from.y - lowest.y) / height);
            const uint32_t above = AddRing(to, toNormal, upper, (to.y - lowest.y) / height);
            for (int i = 0, j = 0; i < lower || j < upper;) {
                const uint32_t left = below + static_cast<uint32_t>(i), top = above + static_cast<uint32_t>(j);
                const bool goesOnAbove = j < upper && (j + 1) * lower <= (i + 1) * upper;
                if ((goesOnAbove ? to : from).x > 0.0f) // Otherwise the triangle has no width.
                    _triangles->insert(_triangles->end(), {left, top, goesOnAbove ? top + 1 : left + 1});
                ++(goesOnAbove ? j : i);
            }
        }
    }

    /// Adds corners around the axis, at a point of a profile, and returns the first one. The last corner lies where the
    /// first does.
    uint32_t AddRing(Vector3 point, Vector3 normal, int corners, float textureHeight)
    {
        const auto first = static_cast<uint32_t>(_mesh.Vertices.size());
        point.x *= Reach(corners);
        for (int i = 0; i <= corners; ++i) {
            const float share = static_cast<float>(i) / static_cast<float>(corners);
            const float angle = 2.0f * std::numbers::pi_v<float> * share;
            const auto turned = [&](Vector3 v) { return Vector3(v.x * std::sin(angle), v.y, -v.x * std::cos(angle)); };
            Add(turned(point), turned(normal), {share, textureHeight});
        }
        return first;
    }

    void AddPoints()
    {
        const auto& points = _part.Profile;
        for (size_t i = 0; i + 2 < points.size(); i += 3) {
            const Vector3 normal = Cross(points[i + 1] - points[i], points[i + 2] - points[i]).Normalized();
            for (size_t corner = i; corner < i + 3; ++corner)
                _triangles->push_back(Add(points[corner], normal, {points[corner].x, points[corner].y}));
        }
    }

    Mesh& _mesh;
    const MeshPart& _part;
    float _pixelsPerUnit;
    Matrix _placement;
    Color32 _color;
    std::vector<uint32_t>* _triangles;
};

MeshPart Placeholder()
{
    MeshPart part;
    part.Size = Vector3::ONE * 0.5f;
    part.Color = Color{1.0f, 0.0f, 1.0f};
    return part;
}

} // namespace

void Mesh::OnLoaded()
{
    if (Parts.empty())
        Parts = {Placeholder()};
    Build();
}

void Mesh::Build()
{
    _coarser = {};
    Vertices.clear();
    Triangles.clear();
    for (const MeshPart& part : Parts)
        PartBuilder(*this, part, _pixelsPerUnit).Build();
    Vertices.shrink_to_fit();
    for (auto& ofMaterial : Triangles)
        ofMaterial.shrink_to_fit();
    Change();
}

const Mesh& Mesh::SeenAt(float pixelsPerUnit) const
{
    if (Parts.empty() || pixelsPerUnit > NEAR_PIXELS)
        return *this;
    size_t level = 0;
    float pixels = NEAR_PIXELS;
    for (; level + 1 < _coarser.size() && pixelsPerUnit <= pixels * COARSER; ++level)
        pixels *= COARSER;
    std::unique_ptr<Mesh>& coarser = _coarser[level];
    if (!coarser) {
        coarser = std::make_unique<Mesh>();
        coarser->Parts = Parts;
        coarser->Triangles.resize(Triangles.size());
        coarser->Bounds = Bounds;
        coarser->_pixelsPerUnit = pixels;
    }
    return *coarser;
}

Mesh Mesh::Built() const
{
    Mesh built;
    built.Parts = Parts;
    built._pixelsPerUnit = _pixelsPerUnit;
    built.Build();
    return built;
}

bool Mesh::Read(std::string_view /*file*/)
{
    Parts.clear();
    OnLoaded();
    return false;
}

uint32_t Mesh::NextVersion()
{
    static uint32_t latest = 0;
    return ++latest;
}

void Mesh::Change()
{
    _version = NextVersion();
    Bounds = {};
    if (Vertices.empty())
        return;
    Vector3 min = Vertices[0].Position, max = min;
    for (const MeshVertex& vertex : Vertices) {
        const Vector3 p = vertex.Position;
        min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
    }
    Bounds = Engine::Bounds::FromCorners(min, max);
}

} // namespace Engine

#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <memory>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/List.h"
#include "engine/base/Quaternion.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Fields.h"

namespace Engine {

struct MeshVertex {
    Vector3 Position;
    Vector3 Normal; ///< length 1; zero where no light falls on it, as on lines and sparks
    Vector2 Texture; ///< 0 to 1, from the lower left corner
    Color32 Color{255, 255, 255};
};

enum class MeshForm {
    Box, ///< of `Size`
    Ball, ///< of the width `Size.x`
    Cylinder, ///< as wide as `Size.x` and as high as `Size.y`, upright
    Floor, ///< a flat piece of `Size.x` by `Size.z`, seen from above
    Turned, ///< what a lathe makes of `Profile`
    Points, ///< triangles over `Profile`, three points each
};

/// A simple body out of which meshes are put together.
struct MeshPart {
    MeshForm Form = MeshForm::Box;
    Vector3 Size = Vector3::ONE;
    Vector3 Position; ///< of its middle; of its origin, for a profile
    Quaternion Rotation;
    Engine::Color Color = Engine::Color::WHITE;
    List<Vector3> Profile; ///< of a turned one: distance from its axis (x) and height (y), from below
    float Rounding = 0.0f; ///< radius of a box's edges
    int Smoothness = 32; ///< corners around it, seen from near
    int Material = 0; ///< of its renderer, by number

    FIELDS(FIELD(Form), FIELD(Size), FIELD(Position), FIELD(Rotation), FIELD(Color), FIELD(Profile), FIELD(Rounding),
           FIELD(Smoothness), FIELD(Material))
};

/// A surface of triangles. Its file lists the parts that it is built of; a broken one shows a box that nobody can
/// overlook.
class Mesh final : public Asset {
public:
    static constexpr bool HAS_DEFAULT = false;

    List<MeshPart> Parts;

    std::vector<MeshVertex> Vertices;
    /// Three a triangle, seen from the side on which they run with the clock. One list for each material.
    std::vector<std::vector<uint32_t>> Triangles;
    Engine::Bounds Bounds;

    /// Builds the triangles of `Parts`.
    void OnLoaded() override;
    /// A file that is no list of parts.
    bool Read(std::string_view file) override;
    /// Call after changing vertices or triangles.
    void Change();
    /// Another whenever it has become another mesh, and never that of one that lay in the same place.
    uint32_t Version() const { return _version; }

    /// The same with no more triangles than are seen, where a unit of it takes so many pixels. Good as long as this
    /// one. Another one than this holds no triangles before they are `Built`: they are needed once, and many never.
    const Mesh& SeenAt(float pixelsPerUnit) const;
    /// Its parts with their triangles.
    Mesh Built() const;

    /// The slot of what draws.
    mutable std::shared_ptr<void> Uploaded;

    FIELDS(FIELD(Parts))

private:
    void Build();
    static uint32_t NextVersion();

    float _pixelsPerUnit = std::numeric_limits<float>::max(); ///< for which its triangles do
    uint32_t _version = NextVersion();
    mutable std::array<std::unique_ptr<Mesh>, 10> _coarser; ///< each for fewer pixels than the one before it
};

} // namespace Engine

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
    /// The normal has a length of 1. It is zero where no light falls on the mesh, as on lines and sparks.
    Vector3 Normal;
    Vector2 Texture; ///< The place in the texture, from 0 to 1 from the lower left corner.
    Color32 Color{255, 255, 255};
};

enum class MeshForm {
    Box, ///< A box as large as `Size`.
    Ball, ///< A ball of the width `Size.x`.
    Cylinder, ///< An upright cylinder, as wide as `Size.x` and as high as `Size.y`.
    Floor, ///< A flat piece of `Size.x` by `Size.z`, seen from above.
    Turned, ///< A round body that a lathe would make of `Profile`.
    Points, ///< Triangles over `Profile`, with three points each.
};

/// A simple body. Meshes are put together out of these.
struct MeshPart {
    MeshForm Form = MeshForm::Box;
    Vector3 Size = Vector3::ONE;
    Vector3 Position; ///< The place of the part's middle, or for a profile that of its origin.
    Quaternion Rotation;
    Engine::Color Color = Engine::Color::WHITE;
    /// The outline of a turned part, from below: the distance from its axis (x) and the height (y).
    List<Vector3> Profile;
    float Rounding = 0.0f; ///< The radius of a box's edges.
    int Smoothness = 32; ///< The number of corners around the part, seen from near.
    int Material = 0; ///< The number of one of the renderer's materials.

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
    /// Each triangle has three corners and is seen from the side on which they run with the clock. There is one list
    /// for each material.
    std::vector<std::vector<uint32_t>> Triangles;
    Engine::Bounds Bounds;

    /// Builds the triangles of `Parts`.
    void OnLoaded() override;
    /// Takes a file that is no list of parts as broken.
    bool Read(std::string_view file) override;
    /// Tells that the vertices or triangles were changed.
    void Change();
    /// Gives a number that is another one whenever the mesh has changed. No other mesh has the same, not even one that
    /// lay in the same place.
    uint32_t Version() const { return _version; }

    /// Gives a mesh of the same form with no more triangles than can be seen when a unit of it takes this many pixels.
    /// It lives as long as this one. Unless it is this one it holds no triangles before it is `Built`: they are needed
    /// once, and many never.
    const Mesh& SeenAt(float pixelsPerUnit) const;
    /// Gives the mesh of the same parts with their triangles.
    Mesh Built() const;

    /// This belongs to the library that draws.
    mutable std::shared_ptr<void> Uploaded;

    FIELDS(FIELD(Parts))

private:
    void Build();
    static uint32_t NextVersion();

    /// The triangles are fine enough as long as a unit takes no more pixels than this.
    float _pixelsPerUnit = std::numeric_limits<float>::max();
    uint32_t _version = NextVersion();
    /// Each of these is for fewer pixels than the one before it.
    mutable std::array<std::unique_ptr<Mesh>, 10> _coarser;
};

} // namespace Engine

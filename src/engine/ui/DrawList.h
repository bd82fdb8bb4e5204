#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/Matrix.h"
#include "engine/ui/Sorting.h"

namespace Engine {

class BaseCamera;
class Material;
class Texture;

// What the user interface hands to the library that draws: one flat list, in order, made anew when it is asked for.

struct DrawVertex {
    Vector2 Position; ///< in the space of its graphic
    Vector2 Texture; ///< 0 to 1, from the lower left corner
    Color32 Color{255, 255, 255};
};

/// A rounded box, drawn point by point in place of triangles, so that its edges are smooth in any size: see `Box`. The
/// order of the members is known to the text of the shader. Colours hold their opacity in all parts.
struct DrawBox {
    static constexpr size_t MAX_COLORS = 6;
    static constexpr size_t MAX_SHADOWS = 6;

    struct Shadow {
        Vector4 Place; ///< offset, blur, and by how much it is larger than the box
        Vector4 Color;
    };

    Vector4 Area; ///< corner, size
    Vector4 Corners; ///< radii: upper left, upper right, lower right, lower left
    Vector4 Run; ///< x, y: what a unit counts along the colours; z, w: where they begin, from the middle
    Vector4 Counts; ///< colours, shadows inside, shadows in all, 1 when the colours run in rings
    Vector4 Line; ///< width, how far it reaches outside, length of a dash; w: see `BoxStyle::SeenRim`
    Vector4 LineColor;
    std::array<Vector4, MAX_COLORS> Colors;
    std::array<Vector4, 2> Stops;
    std::array<Shadow, MAX_SHADOWS> Shadows; ///< those inside first; each lies over the next

    static constexpr int VALUES = 6 + MAX_COLORS + 2 + 2 * MAX_SHADOWS;
};
static_assert(sizeof(DrawBox) == DrawBox::VALUES * sizeof(Vector4));

/// Triangles that share a texture.
struct DrawMesh {
    std::vector<DrawVertex> Vertices;
    std::vector<uint32_t> Indices; ///< three a triangle, seen from either side
    std::shared_ptr<Engine::Texture> Texture; ///< none: white
    /// The texture holds, in place of opacity, how far each point is from the edge of its letter: 0.5 at the edge, 1
    /// inside and 0 outside at a distance of `Font::SPREAD`.
    bool IsText = false;
    // Of text, as shares of what the texture holds.
    float Grown = 0.0f; ///< by which its letters are stronger: 0.5 at a distance of `Font::SPREAD`
    float Blur = 0.0f; ///< over which their edge fades, to either side
    std::shared_ptr<const DrawBox> Box; ///< none: the triangles themselves

    /// Two triangles over four corners, in order around the quad.
    void AddQuad(const DrawVertex& a, const DrawVertex& b, const DrawVertex& c, const DrawVertex& d)
    {
        const auto first = static_cast<uint32_t>(Vertices.size());
        Vertices.insert(Vertices.end(), {a, b, c, d});
        Indices.insert(Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    /// As `AddQuad` puts them there.
    bool IsOfQuads() const { return Vertices.size() % 4 == 0 && Indices.size() == Vertices.size() / 4 * 6; }
};

/// Changes of colour that a graphic's effects ask for, in this order.
struct DrawLook {
    // Turns colours near one into others.
    Engine::Color Target = Engine::Color::RED;
    float Range = 0.0f; ///< of hue, around the target's: 1 takes in every colour, 0 none
    Vector3 HsvShift; ///< of hue, saturation and value

    float Gray = 0.0f; ///< from its own colours to none at 1

    // A bright band across the graphic.
    float ShinePlace = -1.0f; ///< of its middle, from one edge to the other: 0 to 1. Below 0 there is none.
    float ShineWidth = 0.25f;
    float ShineAngle = 0.0f; ///< degrees
    float ShineSoftness = 1.0f;
    float ShineBrightness = 1.0f;

    float Shown = 1.0f; ///< share that is seen of a graphic that dissolves

    Rect Area; ///< of the graphic, in its own space
};

/// Where a mask lets things be seen.
struct DrawClip {
    Matrix ToWorld; ///< from the mask's own space
    Rect Area; ///< in that space
    Vector4 Corners; ///< radii of the area's: see `DrawBox`
    const DrawMesh* Shape = nullptr; ///< where it is opaque, things are seen; none: in the whole area
    int Outer = -1; ///< the mask around this one, in `DrawList::Clips`
};

struct DrawItem {
    const DrawMesh* Mesh = nullptr;
    Matrix ToWorld;
    Color Tint = Color::WHITE; ///< times the colours of vertices and texture
    const Engine::Material* Material = nullptr; ///< none: the ordinary look
    const DrawLook* Look = nullptr; ///< none: unchanged
    int Clip = -1; ///< in `DrawList::Clips`

    Engine::Sorting Sorting;
    int Layer = 0; ///< of its object, for the masks of cameras
    /// The only camera that draws it. None: all that see its layer.
    const BaseCamera* Camera = nullptr;
    /// Drawn after all cameras, over everything: the world's units are pixels from the lower left corner.
    bool OnScreen = false;
};

/// Something opaque that fills a whole picture, as the backdrop of a window does. Nothing behind it is seen.
struct DrawCover {
    const BaseCamera* Camera = nullptr; ///< whose picture; none: the screen itself
    Engine::Sorting Sorting;
};

/// Null when nothing fills that picture.
inline const DrawCover* FindCover(const std::vector<DrawCover>& covers, const BaseCamera* camera)
{
    const auto cover = std::ranges::find(covers, camera, &DrawCover::Camera);
    return cover == covers.end() ? nullptr : &*cover;
}

/// Pointers in it are good until the next list is made, or the next frame begins.
struct DrawList {
    std::vector<DrawItem> Items; ///< those on the screen itself come last; before that, by sorting
    std::vector<DrawClip> Clips;
    std::vector<DrawCover> Covers; ///< one a picture at most; the graphics behind them are not listed
};

} // namespace Engine

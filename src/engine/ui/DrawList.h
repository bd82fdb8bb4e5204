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

// The user interface hands this to the library that draws: one flat list, in order, made anew when it is asked for.

struct DrawVertex {
    Vector2 Position; ///< The place in the space of its graphic.
    Vector2 Texture; ///< The place in the texture, from 0 to 1 from the lower left corner.
    Color32 Color{255, 255, 255};
};

/// A rounded box, drawn point by point instead of with triangles, so that its edges are smooth in any size. `Box` makes
/// them. The text of the shader knows the order of the members. Colours hold their opacity in all parts.
struct DrawBox {
    static constexpr size_t MAX_COLORS = 6;
    static constexpr size_t MAX_SHADOWS = 6;

    struct Shadow {
        Vector4 Place; ///< The offset, the blur, and by how much the shadow is larger than the box.
        Vector4 Color;
    };

    Vector4 Area; ///< The corner and the size.
    Vector4 Corners; ///< The radii: upper left, upper right, lower right, lower left.
    Vector4 Run; ///< x and y tell what a unit counts along the colours; z and w tell where they begin, from the middle.
    /// The numbers of colours, of shadows inside and of all shadows, and 1 when the colours run in rings.
    Vector4 Counts;
    Vector4 Line; ///< The line's width, how far it reaches outside, the length of a dash, and `BoxStyle::SeenRim`.
    Vector4 LineColor;
    std::array<Vector4, MAX_COLORS> Colors;
    std::array<Vector4, 2> Stops;
    std::array<Shadow, MAX_SHADOWS> Shadows; ///< Shadows inside the box come first, and each lies over the next.

    static constexpr int VALUES = 6 + MAX_COLORS + 2 + 2 * MAX_SHADOWS;
};
static_assert(sizeof(DrawBox) == DrawBox::VALUES * sizeof(Vector4));

/// Triangles that share a texture.
struct DrawMesh {
    std::vector<DrawVertex> Vertices;
    std::vector<uint32_t> Indices; ///< Each triangle has three corners and is seen from either side.
    std::shared_ptr<Engine::Texture> Texture; ///< Without a texture the triangles are white.
    /// The mesh shows letters. Instead of opacity the texture holds how far each point is from the edge of its letter:
    /// 0.5 at the edge, and 1 inside and 0 outside at a distance of `Font::SPREAD`.
    bool IsText = false;
    // --- Strokes of letters, as shares of what the texture holds
    float Grown = 0.0f; ///< Letters are stronger by this. 0.5 stands for a distance of `Font::SPREAD`.
    float Blur = 0.0f; ///< The edge of letters fades over this, to either side.
    std::shared_ptr<const DrawBox> Box; ///< The box to draw, or null for the triangles themselves.

    /// Adds two triangles over four corners, which go in order around the quad.
    void AddQuad(const DrawVertex& a, const DrawVertex& b, const DrawVertex& c, const DrawVertex& d)
    {
        const auto first = static_cast<uint32_t>(Vertices.size());
        Vertices.insert(Vertices.end(), {a, b, c, d});
        Indices.insert(Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    /// Answers whether all triangles lie as `AddQuad` puts them there.
    bool IsOfQuads() const { return Vertices.size() % 4 == 0 && Indices.size() == Vertices.size() / 4 * 6; }
};

/// Changes of colour that a graphic's effects ask for, in this order.
struct DrawLook {
    // --- Colours near one that turn into others
    Engine::Color Target = Engine::Color::RED;
    float Range = 0.0f; ///< The range of hues around the target's: 1 takes in every colour, 0 none.
    Vector3 HsvShift; ///< The shift of hue, saturation and value.

    float Gray = 0.0f; ///< The graphic has its own colours at 0 and none at 1.

    // --- A bright band across the graphic
    /// The place of the band's middle, from 0 at one edge to 1 at the other. Below 0 there is none.
    float ShinePlace = -1.0f;
    float ShineWidth = 0.25f;
    float ShineAngle = 0.0f; ///< The angle in degrees.
    float ShineSoftness = 1.0f;
    float ShineBrightness = 1.0f;

    float Shown = 1.0f; ///< The share that is seen of a graphic that is appearing.

    Rect Area; ///< The area of the graphic, in its own space.
};

/// The area in which a mask lets things be seen.
struct DrawClip {
    Matrix ToWorld; ///< The way from the mask's own space to the world's.
    Rect Area; ///< The area in the mask's own space.
    Vector4 Corners; ///< The radii of the area's corners, in the order of `DrawBox`.
    const DrawMesh* Shape = nullptr; ///< Things are seen where this shape is opaque, or without one in the whole area.
    int Outer = -1; ///< The place in `DrawList::Clips` of the mask around this one.
};

struct DrawItem {
    const DrawMesh* Mesh = nullptr;
    Matrix ToWorld;
    Color Tint = Color::WHITE; ///< The colours of vertices and texture are multiplied with this one.
    const Engine::Material* Material = nullptr; ///< Without a material the item has the ordinary look.
    const DrawLook* Look = nullptr; ///< Without a look the colours are unchanged.
    int Clip = -1; ///< The place of the item's mask in `DrawList::Clips`, or -1.

    Engine::Sorting Sorting;
    int Layer = 0; ///< The layer of the item's object, by which cameras choose what they see.
    /// The only camera that draws the item. When it is null, all that see its layer do.
    const BaseCamera* Camera = nullptr;
    /// The item is drawn after all cameras, over everything. The world's units are then pixels from the lower left
    /// corner.
    bool OnScreen = false;
};

/// Something opaque that fills a whole picture, as the backdrop of a window does. Nothing behind it is seen.
struct DrawCover {
    const BaseCamera* Camera = nullptr; ///< The camera whose picture is filled, or null for the screen itself.
    Engine::Sorting Sorting;
};

/// Gives the graphic that fills a camera's picture, or null when there is none.
inline const DrawCover* FindCover(const std::vector<DrawCover>& covers, const BaseCamera* camera)
{
    const auto cover = std::ranges::find(covers, camera, &DrawCover::Camera);
    return cover == covers.end() ? nullptr : &*cover;
}

/// All that is to be drawn. Its pointers are good until the next list is made, or the next frame begins.
struct DrawList {
    std::vector<DrawItem> Items; ///< The items are sorted, and those on the screen itself come last.
    std::vector<DrawClip> Clips;
    std::vector<DrawCover> Covers; ///< Each picture has one cover at most. The graphics behind it are not listed.
};

} // namespace Engine

#pragma once

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "engine/ui/DrawList.h"

namespace Engine {

/// What both hold; without a size when that is nothing.
Rect Common(const Rect& a, const Rect& b);

/// Finds the parts of flat graphics that are worth drawing: where something opaque will lie over one, and where it
/// shows nothing itself, as in the corners around a glow, the graphics chip would work for nothing. It goes through
/// them from the front to the back, in fields of some pixels.
class SeenParts final {
public:
    /// Goes on with another picture, of this many pixels.
    void Begin(Vector2 pixels);

    enum class Answer { None, Whole, Parts };
    /// Of the next one further back. It lies within an area of the picture, and masks let it be seen within a room;
    /// both from -1 to 1. Letters may have a shadow: see `LetterShadow::Way`.
    Answer Look(const DrawItem& item, const Matrix& toPicture, const Rect& area, const Rect& room, bool mayHide,
                Vector2 shadowWay = {});
    /// After the answer `Parts`: four corners each, in the order of `DrawMesh::AddQuad`.
    const std::vector<DrawVertex>& Parts() const { return _parts; }

private:
    /// How a flat space lies in the picture, in pixels.
    struct Placing {
        Vector2 Origin, X, Y;

        Vector2 ToPixel(Vector2 place) const { return Origin + X * place.x + Y * place.y; }
        Vector2 FromPixel(Vector2 pixel) const;
        Rect FromPixels(const Rect& pixels) const; ///< around them
    };
    struct Fields {
        int Left, Bottom, Right, Top; ///< the last two do not belong to it

        int Count() const { return (Right - Left) * (Top - Bottom); }
    };
    /// The graphic that is looked at.
    struct Subject {
        const DrawItem& Item;
        Placing Place;
        Rect Area; ///< where it is drawn, in pixels
        Rect Solid; ///< where it may hide others
    };

    std::optional<Placing> PlacingOf(const Matrix& toPicture) const;
    Rect ToPixels(const Rect& area) const;
    Fields Around(const Rect& pixels) const;
    Rect AreaOf(const Fields& fields, float grownBy = 0.0f) const;
    uint8_t& At(std::vector<uint8_t>& marks, int x, int y) const
    {
        return marks[static_cast<size_t>(y * _columns + x)];
    }
    bool Has(std::vector<uint8_t>& marks, const Fields& fields, bool mark) const;
    void Mark(std::vector<uint8_t>& marks, const Fields& fields, bool mark) const;
    Answer LeaveOutHidden(const DrawMesh& mesh, const Placing& place, const Rect& seen);
    /// Without the clear room around them. Each is a quad.
    Answer KeepLetters(const DrawMesh& text, const Placing& place, const Rect& seen, Vector2 shadowWay);
    Answer CutTriangles(const DrawMesh& mesh, const Placing& place, const Rect& seen);
    /// Nothing is seen there of what comes next.
    void HideBehind(const Rect& pixels);
    bool IsUpright(const Placing& place) const;
    void Visit(const Subject& subject, const Fields& fields);
    void CollectParts(const Subject& subject, const Fields& fields);
    /// The marks of what is drawn, as few rectangles, and takes them away.
    std::vector<Rect> TakeAreas(const Fields& fields);
    /// Of which all fields are marked as drawn. Along the line between the two triangles of an area chips work twice,
    /// so that narrow strips cost more.
    Fields LargestArea(const Fields& fields);
    /// A large one whose lower left field this is, found in less time.
    Fields AreaFrom(int x, int y, const Fields& fields);

    Vector2 _pixels;
    float _fieldSize = 1.0f;
    int _columns = 0, _rows = 0;
    std::vector<uint8_t> _isHidden; ///< by fields, row by row
    std::vector<uint8_t> _isDrawn; ///< of the graphic that is looked at
    std::vector<DrawVertex> _parts;
    std::vector<int> _heights; ///< kept for their memory
    std::vector<std::pair<int, int>> _steps;
};

} // namespace Engine

#pragma once

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "engine/ui/DrawList.h"

namespace Engine {

/// Gives the area that two rectangles share. It has no size when there is none.
Rect Common(const Rect& a, const Rect& b);

/// Finds the parts of flat graphics that are worth drawing. Where something opaque will lie over a graphic, and where
/// it shows nothing itself, as in the corners around a glow, the graphics chip would work for nothing. The graphics are
/// looked at from the front to the back, in fields of some pixels.
class SeenParts final {
public:
    /// Begins another picture, of this many pixels.
    void Begin(Vector2 pixels);

    enum class Answer { None, Whole, Parts };
    /// Looks at the next graphic further back. It lies within an area of the picture, and masks let it be seen within a
    /// room; both go from -1 to 1. Letters may have a shadow, whose way `LetterShadow::Way` gives.
    Answer Look(const DrawItem& item, const Matrix& toPicture, const Rect& area, const Rect& room, bool mayHide,
                Vector2 shadowWay = {});
    /// Gives the parts to draw after the answer `Parts`, with four corners each, in the order of `DrawMesh::AddQuad`.
    const std::vector<DrawVertex>& Parts() const { return _parts; }

private:
    /// The way in which a flat space lies in the picture, in pixels.
    struct Placing {
        Vector2 Origin, X, Y;

        Vector2 ToPixel(Vector2 place) const { return Origin + X * place.x + Y * place.y; }
        Vector2 FromPixel(Vector2 pixel) const;
        Rect FromPixels(const Rect& pixels) const; ///< Gives the rectangle around these pixels.
    };
    struct Fields {
        int Left, Bottom, Right, Top; ///< The last two do not belong to the area.

        int Count() const { return (Right - Left) * (Top - Bottom); }
    };
    /// The graphic that is looked at.
    struct Subject {
        const DrawItem& Item;
        Placing Place;
        Rect Area; ///< The area where the graphic is drawn, in pixels.
        Rect Solid; ///< The area where the graphic may hide others.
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
    /// Keeps the quads of letters without the clear room around them.
    Answer KeepLetters(const DrawMesh& text, const Placing& place, const Rect& seen, Vector2 shadowWay);
    Answer CutTriangles(const DrawMesh& mesh, const Placing& place, const Rect& seen);
    /// Notes that nothing of the graphics further back is seen there.
    void HideBehind(const Rect& pixels);
    bool IsUpright(const Placing& place) const;
    void Visit(const Subject& subject, const Fields& fields);
    void CollectParts(const Subject& subject, const Fields& fields);
    /// Gives the marked fields of the drawn graphic as few rectangles, and takes the marks away.
    std::vector<Rect> TakeAreas(const Fields& fields);
    /// Gives the largest area of which all fields are marked as drawn. Chips work twice along the line between the two
    /// triangles of an area, so that narrow strips cost more.
    Fields LargestArea(const Fields& fields);
    /// Gives a large area whose lower left field this is. It is found in less time than the largest.
    Fields AreaFrom(int x, int y, const Fields& fields);

    Vector2 _pixels;
    float _fieldSize = 1.0f;
    int _columns = 0, _rows = 0;
    std::vector<uint8_t> _isHidden; ///< The marks of all fields, row by row.
    std::vector<uint8_t> _isDrawn; ///< The marks of the graphic that is looked at.
    std::vector<DrawVertex> _parts;
    std::vector<int> _heights; ///< These lists are only kept for their memory.
    std::vector<std::pair<int, int>> _steps;
};

} // namespace Engine

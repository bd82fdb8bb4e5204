#pragma once

#include <memory>

#include "engine/base/List.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// A shadow or a glow around a box, or one that its edge throws inside it: that draws the light line at the upper edge
/// of a panel and the darker lip at the foot of a button. Places are as in style sheets: to the right and down.
struct BoxShadow {
    float X = 0.0f;
    float Y = 0.0f;
    float Blur = 0.0f;
    float Spread = 0.0f; ///< The shadow is larger than the box by this, or smaller when it is inside.
    Engine::Color Color = Engine::Color::CLEAR;
    bool Inside = false;

    friend bool operator==(const BoxShadow&, const BoxShadow&) = default;

    FIELDS(FIELD(X), FIELD(Y), FIELD(Blur), FIELD(Spread), FIELD(Color), FIELD(Inside))
};

enum class BoxFill : uint8_t {
    Line, ///< The colours run along a line.
    Ellipse, ///< The colours run in rings as wide and high as the box.
    Circle, ///< The colours run in round rings.
};

/// The look of a box. All lengths are units, and values mean what they mean in style sheets.
struct BoxStyle {
    List<Color> Colors; ///< Up to six colours. Without any the box is white, which takes the graphic's own colour.
    List<float> Stops; ///< The places of the colours, from 0 to 1. Without any they lie at even distances.
    BoxFill Fill = BoxFill::Line;
    float Angle = 180.0f; ///< The direction of a line of colours, with the clock: 180 runs down, 90 to the right.
    Vector2 Middle{0.5f, 0.5f}; ///< The middle of the rings, as shares of the size from the upper left corner.
    float Reach = 1.0f; ///< The reach of the rings. At 1 the last colour lies on the farthest corner.

    float Radius = -1.0f; ///< The radius of all corners, at most half the shorter side. Below 0 there is none.
    Vector4 Corners; ///< This is added to each corner's radius: upper left, upper right, lower right, lower left.

    float LineWidth = -1.0f; ///< The width of the outline. Below 0 there is none.
    Color LineColor = Color::WHITE;
    /// How far the outline reaches beyond the edge. When this equals its width, it lies around the box.
    float LineOutside = 0.0f;
    float LineDash = 0.0f; ///< The length of the outline's dashes, or 0 for a whole line.

    List<BoxShadow> Shadows; ///< Up to six shadows, each over the next.

    /// The width of the rim along the edge that is seen, where others in front always hide the rest, which then costs
    /// no work. With 0 all is seen.
    float SeenRim = 0.0f;

    /// Gives this style with the other's values wherever this one has only the usual.
    BoxStyle Over(const BoxStyle& other) const;

    FIELDS(FIELD(Colors), FIELD(Stops), FIELD(Fill), FIELD(Angle), FIELD(Middle), FIELD(Reach), FIELD(Radius),
           FIELD(Corners), FIELD(LineWidth), FIELD(LineColor), FIELD(LineOutside), FIELD(LineDash), FIELD(Shadows),
           FIELD(SeenRim))
};

/// A look that many boxes share, by the name of its file: "UI/Looks/Green".
class BoxLook final : public Asset {
public:
    BoxStyle Style;

    FIELDS(FieldAccess::List(Style, fields))
};

/// A rectangle with round corners, colours, outline and shadows, sharp in any size: panels, buttons, bars, badges and
/// backdrops. In `{"Box": {"Look": "UI/Looks/Green", "Radius": 52}}` the box's own values come before those of the
/// look. A mask that uses its shape has round corners too.
class Box final : public Graphic {
public:
    const std::shared_ptr<BoxLook>& Look() const { return _look; }
    void SetLook(std::shared_ptr<BoxLook> look);
    /// Gives the box's own values.
    const BoxStyle& Style() const { return _style; }
    void SetStyle(BoxStyle style);

    FIELDS(FIELDS_OF(Graphic), OPTIONAL(_look), FieldAccess::List(_style, fields))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;

    std::shared_ptr<BoxLook> _look;
    BoxStyle _style;
};

} // namespace Engine

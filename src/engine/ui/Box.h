#pragma once

#include <memory>

#include "engine/base/List.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// A shadow or a glow around a box, or one that its edge throws inside it: that draws the light line at the upper edge
/// of a panel and the darker lip at the foot of a button. Places are those of style sheets: to the right and down.
struct BoxShadow {
    float X = 0.0f;
    float Y = 0.0f;
    float Blur = 0.0f;
    float Spread = 0.0f; ///< by which it is larger than the box; inside, smaller
    Engine::Color Color = Engine::Color::CLEAR;
    bool Inside = false;

    friend bool operator==(const BoxShadow&, const BoxShadow&) = default;

    FIELDS(FIELD(X), FIELD(Y), FIELD(Blur), FIELD(Spread), FIELD(Color), FIELD(Inside))
};

enum class BoxFill : uint8_t {
    Line, ///< the colours run along a line
    Ellipse, ///< in rings as wide and high as the box
    Circle, ///< in round rings
};

/// What a box is made of. All lengths are units; values mean what they mean in style sheets.
struct BoxStyle {
    List<Color> Colors; ///< up to six; none: white, which takes the graphic's own colour
    List<float> Stops; ///< where each colour lies, 0 to 1; none: at even distances
    BoxFill Fill = BoxFill::Line;
    float Angle = 180.0f; ///< of a line, with the clock: 180 runs down, 90 to the right
    Vector2 Middle{0.5f, 0.5f}; ///< of rings, as shares of the size from the upper left corner
    float Reach = 1.0f; ///< of rings: at 1 the last colour lies on the farthest corner

    float Radius = -1.0f; ///< of all corners, at most half the shorter side; below 0: none
    Vector4 Corners; ///< added to it: upper left, upper right, lower right, lower left

    float LineWidth = -1.0f; ///< of the outline; below 0: none
    Color LineColor = Color::WHITE;
    float LineOutside = 0.0f; ///< how far it reaches beyond the edge: its width puts it around the box
    float LineDash = 0.0f; ///< length of its dashes; 0 for a whole line

    List<BoxShadow> Shadows; ///< up to six, each over the next

    /// Width of what is seen along its edge, where others in front always hide the rest, which then costs no work; 0:
    /// all is seen.
    float SeenRim = 0.0f;

    /// With another's values wherever this one has only the usual.
    BoxStyle Over(const BoxStyle& other) const;

    FIELDS(FIELD(Colors), FIELD(Stops), FIELD(Fill), FIELD(Angle), FIELD(Middle), FIELD(Reach), FIELD(Radius),
           FIELD(Corners), FIELD(LineWidth), FIELD(LineColor), FIELD(LineOutside), FIELD(LineDash), FIELD(Shadows),
           FIELD(SeenRim))
};

/// The look that many boxes share, by the name of its file: "UI/Looks/Green".
class BoxLook final : public Asset {
public:
    BoxStyle Style;

    FIELDS(FieldAccess::List(Style, fields))
};

/// A rectangle with round corners, colours, outline and shadows, sharp in any size: panels, buttons, bars, badges and
/// backdrops. `{"Box": {"Look": "UI/Looks/Green", "Radius": 52}}`: what it says itself comes before the look's values.
/// A mask that uses its shape has round corners too.
class Box final : public Graphic {
public:
    const std::shared_ptr<BoxLook>& Look() const { return _look; }
    void SetLook(std::shared_ptr<BoxLook> look);
    /// Its own values.
    const BoxStyle& Style() const { return _style; }
    void SetStyle(BoxStyle style);

    FIELDS(FIELDS_OF(Graphic), OPTIONAL(_look), FieldAccess::List(_style, fields))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;

    std::shared_ptr<BoxLook> _look;
    BoxStyle _style;
};

} // namespace Engine

/*
 * Finds a place for a tooltip's panel and arrow beside an anchor, in the coordinates of the parent
 * rectangle. Starting with the default side, each side is tried until the panel fits. For a side,
 * the arrow's tip is taken from the anchor's edge and the panel is slid along that edge into the
 * allowed area. The search runs again after each layout or size change, because the panel's height
 * is known only then.
 */
#include "ui/widgets/TooltipPosition.h"

#include <array>

#include "engine/picture/BaseCamera.h"
#include "engine/scene/SceneObject.h"

using Engine::Rect;
using Engine::Rectangle;
using Engine::Vector2;

namespace UISystem {

namespace {

struct SideRule {
    Vector2 Direction; ///< The direction from the anchor to the panel.
    float ArrowDegrees;
};
// The enum's value is the index here, so the order must be that of TooltipPositionSide; the assert
// below checks just the count.
constexpr std::array SIDES = {
    SideRule{{0.0f, -1.0f}, 0.0f}, // Bottom
    SideRule{{0.0f, 1.0f}, 180.0f}, // Top
    SideRule{{-1.0f, 0.0f}, -90.0f}, // Left
    SideRule{{1.0f, 0.0f}, 90.0f}, // Right
};
static_assert(SIDES.size() == static_cast<size_t>(TooltipPositionSide::COUNT));

const SideRule& RuleOf(TooltipPositionSide side) { return SIDES[static_cast<size_t>(side)]; }

Rect Inset(const Rect& area, float margin)
{
    return {area.x + margin, area.y + margin, area.width - 2.0f * margin, area.height - 2.0f * margin};
}

} // namespace

void TooltipPosition::SetAnchorAndWidth(Rectangle* anchor, float width, TooltipPositionSide defaultSide,
                                        Engine::BaseCamera* uiCamera)
{
    _anchor = anchor;
    _defaultSide = defaultSide;
    _uiCamera = uiCamera;
    if (panel) {
        panel->SetSize({width, 0.0f}); // The layout gives the panel the height of its text.
        Engine::Layout::Mark(*panel->Owner());
    }
    Engine::Layout::Mark(*Owner());
    // The panel may still have no height here; OnLayoutDone places it again with the real one.
    Place();
}

void TooltipPosition::Place()
{
    const Rectangle* parent = Rectangle::Of(*Owner()).Parent();
    if (!parent || !panel || !arrow)
        return;
    constexpr int COUNT = static_cast<int>(TooltipPositionSide::COUNT);
    for (int i = 0; i < COUNT; ++i) {
        // Wraps round the enum: a default of Top tries Top, Left, Right and then Bottom.
        const auto side = static_cast<TooltipPositionSide>((static_cast<int>(_defaultSide) + i) % COUNT);
        if (const auto placement = FindPlacement(side, *parent))
            return Apply(side, *placement);
    }
    // No side fits, or there is no anchor: the tip goes to the parent's middle, with the panel on
    // the default side.
    Apply(_defaultSide, {{}, PanelOffset(_defaultSide)});
}

std::optional<TooltipPosition::Placement> TooltipPosition::FindPlacement(TooltipPositionSide side,
                                                                         const Rectangle& parent) const
{
    std::optional<Vector2> root = AnchorPoint(side, parent);
    if (!root)
        return std::nullopt;
    const Rect area = Inset(parent.Area(), OFFSET);
    const Vector2 min = area.Min(), max = area.Max(), size = panel->Size();
    // The panel may slide along the anchor's edge, but the arrow only to where the panel's round corner begins.
    float Vector2::* along = RuleOf(side).Direction.x == 0.0f ? &Vector2::x : &Vector2::y;
    const auto corner = static_cast<float>(arrowOffsetFromCorner);
    float& place = (*root).*along;
    if (place < min.*along + corner)
        place = min.*along + corner;
    else if (place > max.*along - corner)
        place = max.*along - corner;

    Vector2 offset = PanelOffset(side);
    // With a root at x 400, a panel 500 wide and a right limit of 478, low is 150 and the excess
    // is 172, so the panel moves left to end at 478.
    const float low = place + offset.*along - size.*along / 2.0f;
    if (const float excess = low + size.*along - max.*along; excess > 0.0f)
        offset.*along -= excess;
    else if (low < min.*along)
        offset.*along += min.*along - low;

    // Rounding must not reject a panel that was just slid exactly to the limit. Across the edge
    // nothing slides, so a panel too tall for the space below its anchor fails here and the next
    // side is tried.
    constexpr float TOLERANCE = 0.01f;
    const Rect allowed = Inset(area, -TOLERANCE);
    const Vector2 panelMin = *root + offset - size / 2.0f, panelMax = panelMin + size;
    if (panelMin.x < allowed.x || panelMin.y < allowed.y || panelMax.x > allowed.Max().x
        || panelMax.y > allowed.Max().y)
        return std::nullopt;
    return Placement{*root, offset};
}

std::optional<Vector2> TooltipPosition::AnchorPoint(TooltipPositionSide side, const Rectangle& parent) const
{
    if (!_anchor)
        return std::nullopt;
    const Vector2 direction = RuleOf(side).Direction;
    const Rect area = _anchor->Area();
    // The middle of the anchor's edge on that side: for Bottom, half the height down from the
    // centre.
    const Vector2 edge = area.Center() + Scale(area.Size(), direction) * 0.5f;
    const Engine::BaseCamera* camera = _uiCamera.Get();
    const auto point = parent.FromScreen(WorldToScreenPoint(camera, _anchor->Owner()->ToWorldPoint(edge)), camera);
    return point ? std::optional(*point - direction * OFFSET) : std::nullopt;
}

// Leads from the arrow's tip to the panel's centre. For Bottom, with an arrow 20 high, no extra
// offset and a panel 100 high, y is -(20 + 50) = -70.
Vector2 TooltipPosition::PanelOffset(TooltipPositionSide side) const
{
    const Vector2 direction = RuleOf(side).Direction;
    const float distance = arrow->Height() + static_cast<float>(arrowOffset);
    return direction * distance + Scale(panel->Size(), direction) * 0.5f;
}

void TooltipPosition::Apply(TooltipPositionSide side, const Placement& placement)
{
    arrow->Owner()->SetActive(true);
    arrow->Owner()->SetLocalRotation(Engine::Quaternion::FromEuler({0.0f, 0.0f, RuleOf(side).ArrowDegrees}));
    Rectangle::Of(*Owner()).SetAnchoredPosition(placement.Root);
    panel->SetAnchoredPosition(placement.Panel);
}

} // namespace UISystem

#pragma once

#include <optional>

#include "engine/scene/Fields.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

namespace Engine {
class BaseCamera;
}

namespace UISystem {

/// The side of the explained object on which a tooltip lies.
enum class TooltipPositionSide : int32_t { Bottom, Top, Left, Right, COUNT };

/// Places a tooltip beside the object that it explains, so that its panel stays on the screen. The tooltip is anchored
/// to the middle of an object that covers the screen, and lies where the arrow's tip is.
class TooltipPosition final : public Engine::Behaviour, public Engine::ILayoutListener, public Engine::ISizeListener {
public:
    /// The distance from the screen's edges, and of the arrow's tip into the anchor.
    static constexpr float OFFSET = 22.0f;

    void SetAnchorAndWidth(Engine::Rectangle* anchor, float width, TooltipPositionSide defaultSide,
                           Engine::BaseCamera* uiCamera);

    void OnLayoutDone() override { Place(); }
    void OnSizeChanged() override { Place(); }

    FIELDS(FIELD(arrow), FIELD(panel), FIELD(arrowOffset), FIELD(arrowOffsetFromCorner))

private:
    struct Placement {
        Engine::Vector2 Root;
        Engine::Vector2 Panel; ///< The place of the panel from the root.
    };

    void Place();
    std::optional<Placement> FindPlacement(TooltipPositionSide side, const Engine::Rectangle& parent) const;
    std::optional<Engine::Vector2> AnchorPoint(TooltipPositionSide side, const Engine::Rectangle& parent) const;
    Engine::Vector2 PanelOffset(TooltipPositionSide side) const;
    void Apply(TooltipPositionSide side, const Placement& placement);

    Engine::Ref<Engine::Rectangle> arrow; ///< The arrow points up while it is not turned.
    Engine::Ref<Engine::Rectangle> panel;
    int32_t arrowOffset = 0;
    int32_t arrowOffsetFromCorner = 50;

    Engine::Ref<Engine::Rectangle> _anchor;
    Engine::Ref<Engine::BaseCamera> _uiCamera;
    TooltipPositionSide _defaultSide = TooltipPositionSide::Bottom;
};

} // namespace UISystem

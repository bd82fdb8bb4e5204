#pragma once

#include "engine/base/Text.h"
#include "ui/widgets/TooltipPosition.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace UISystem {

struct TooltipContent {
    Engine::Text Title;
    Engine::Text Description;
    Engine::Ref<Engine::Rectangle> Anchor;
    float Width = 500.0f;
    TooltipPositionSide DefaultSide = TooltipPositionSide::Bottom;
    Engine::Ref<Engine::BaseCamera> UiCamera;
};

class TooltipView final : public BaseView {
public:
    static constexpr float HIDE_ANIMATION_DURATION = 0.2f;

    Engine::Action<> OnTooltipShouldClose; ///< The player has touched the screen.
    Engine::Action<> OnTooltipHideAnimationEnded;

    void SetContent(const TooltipContent& content);
    void HideAnimation();

    void HideView() override;
    void OnUpdate() override;

    FIELDS(FIELDS_OF(BaseView), FIELD(titleLabel), FIELD(descriptionLabel), FIELD(positioner), OPTIONAL(animator))

private:
    Engine::Ref<Engine::Label> titleLabel;
    Engine::Ref<Engine::Label> descriptionLabel;
    Engine::Ref<TooltipPosition> positioner;
    Engine::Ref<Engine::Animator> animator; ///< The animator shrinks the panel while its bool "Hide" is set.

    Engine::Routine _hiding;
};

/// The window of the tooltip that is open. Any touch closes it.
class TooltipController final : public WindowController<TooltipView> {
public:
    Engine::Action<> OnHide;

    void SetContent(TooltipContent content);
    /// Moves the view onto the canvas of the object that it explains.
    void SetView(BaseView* view) override;

protected:
    void OnWindowDidShow() override;
    void OnWindowDidHide() override;

private:
    void Close();

    TooltipContent _content;
};

} // namespace UISystem

#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/ui/PointerEvents.h"
#include "ui/widgets/TooltipManager.h"

class SoundBehaviour;

namespace Engine {
class Label;
class Graphic;
} // namespace Engine

namespace UISystem {

class BaseView;

/// The button that explains something when it is tapped. Its texts may be set at any time before.
class TooltipButton final : public Engine::Behaviour,
                            public Engine::IPointerDown,
                            public Engine::IPointerClick,
                            public TooltipManager::ITooltipOwner {
public:
    Engine::Event<> OnTooltipClick; ///< Comes before the tooltip opens.

    std::string Title;
    std::string Description;
    bool IsLocalized = false; ///< The title and the description are keys of texts.
    float Width = 500.0f;

    void OnCreated() override;
    void OnDisabled() override;
    /// Takes the press, so that the object below the button does not get it.
    void OnPointerDown(Engine::PointerEvent& /*event*/) override { }
    void OnPointerClick(Engine::PointerEvent& event) override;

    FIELDS(FIELD(Title), FIELD(Description), FIELD(IsLocalized), FIELD(Width), FIELD(defaultSide), OPTIONAL(anchor),
           OPTIONAL(rootView), OPTIONAL(_soundBehaviour))

private:
    TooltipPositionSide defaultSide = TooltipPositionSide::Bottom;
    Engine::Ref<Engine::Rectangle> anchor; ///< Without an anchor, the button's own rectangle is taken.
    Engine::Ref<BaseView> rootView; ///< The tooltip opens over this view, which is searched for where none is named.
    Engine::Ref<SoundBehaviour> _soundBehaviour;
};

/// A small bubble above or below the object that it belongs to.
class UIInfoBubble final : public Engine::Behaviour {
public:
    void SetTitle(std::string_view title);
    void ToTopPosition() { Turn(/*isAbove=*/true); }
    void ToBottomPosition() { Turn(/*isAbove=*/false); }

    FIELDS(OPTIONAL(_imgIcon), FIELD(_lblTitle), FIELD(_imgPointer), FIELD(_objBody), FIELD(_imgBack))

private:
    void Turn(bool isAbove);

    Engine::Ref<Engine::Graphic> _imgIcon;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Graphic> _imgPointer;
    Engine::Ref<Engine::Rectangle> _objBody;
    Engine::Ref<Engine::Graphic> _imgBack;
};

} // namespace UISystem

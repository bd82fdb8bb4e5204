#pragma once

#include <memory>
#include <string_view>

#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Rectangle.h"

namespace Tutorial {

/// Lies over the one control that a step of the tutorial is about. It lets taps through to it and nothing else.
class TutorialRectBlocker final : public Engine::Behaviour,
                                  public Engine::IPointerDown,
                                  public Engine::IPointerClick,
                                  public Engine::IBeginDrag,
                                  public Engine::IDrag {
public:
    Engine::Event<Engine::SceneObject&> OnTapped; ///< The control was tapped, and has heard of it already.

    void OnPointerDown(Engine::PointerEvent& event) override { event.Use(); }
    void OnBeginDrag(Engine::PointerEvent& event) override { event.Use(); }
    void OnDrag(Engine::PointerEvent& event) override { event.Use(); }
    void OnPointerClick(Engine::PointerEvent& event) override;

    FIELDS()
};

/// Darkens the screen but for one control, says what it is for, and lets nothing else be touched.
class TutorialRectMask final : public Engine::Behaviour {
public:
    enum class TooltipPosition { Top, Bottom };

    Engine::Event<> OnInteractionUnlocked;

    /// Closes the light in on the control, which can be tapped after the delay in seconds. An empty text says nothing.
    void RunShowAnimation(std::string_view tooltipMessage, TooltipPosition position, Engine::Rectangle& target,
                          bool showHand, float unlockDelay);
    /// Locks the whole screen, without darkening it.
    void BlockInputs();
    void UpdateTooltip(std::string_view tooltipMessage);
    void Hide();

    /// Answers whether the control was tapped since it was lit up.
    bool IsTapped() const { return _isTapped; }
    /// Gives the seconds for which everything has been locked, without a control in reach that is lit up.
    float LockedTime() const { return _lockedTime; }

    void OnCreated() override;
    void OnAfterLayout() override;

    FIELDS(FIELD(_topShadow), FIELD(_bottomShadow), FIELD(_leftShadow), FIELD(_rightShadow), FIELD(_imgMask),
           FIELD(_objPressHand), FIELD(_objTargetBlocker), FIELD(_objTooltipRoot), FIELD(_lblTooltip),
           FIELD(_objTooltipTail), FIELD(_objFrameSelection), FIELD(_objSelectionFrames, 3), FIELD(_buttons, 4))

private:
    void SwitchAll(bool isShown);
    void Unlock();
    void PlaceLight(const Engine::Rect& area);
    void PlaceTooltip(const Engine::Rect& area);
    bool IsHandBelow(const Engine::Rect& area) const;
    void PlaceHand(const Engine::Rect& area);
    void PlayFrameSelection();
    void OnTapped(Engine::SceneObject& control);
    /// Gives the control's area in this rectangle's own space.
    Engine::Rect TargetArea() const;
    bool IsCovered() const;

    Engine::Ref<Engine::Rectangle> _topShadow;
    Engine::Ref<Engine::Rectangle> _bottomShadow;
    Engine::Ref<Engine::Rectangle> _leftShadow;
    Engine::Ref<Engine::Rectangle> _rightShadow;
    Engine::Ref<Engine::Graphic> _imgMask; ///< The light, which takes all touches until the control may be tapped.
    Engine::Ref<Engine::Rectangle> _objPressHand;
    Engine::Ref<TutorialRectBlocker> _objTargetBlocker;
    Engine::Ref<Engine::Rectangle> _objTooltipRoot;
    Engine::Ref<Engine::Label> _lblTooltip;
    Engine::Ref<Engine::Rectangle> _objTooltipTail;
    Engine::Ref<Engine::Rectangle> _objFrameSelection;
    Engine::List<Engine::Ref<Engine::Graphic>> _objSelectionFrames;
    /// The dark parts. A player who taps there is shown the light again.
    Engine::List<Engine::Ref<Engine::Button>> _buttons;
    std::shared_ptr<Engine::Timeline> _selectionFrameSequence; ///< This timeline is null before the first light.

    Engine::Ref<Engine::Rectangle> _target; ///< The control that is lit up, or null.
    TooltipPosition _tooltipPosition = TooltipPosition::Top;
    float _showTime = 0.0f; ///< The seconds since the light began to close in.
    float _unlockDelay = 0.0f;
    float _lockedTime = 0.0f;
    bool _showHand = false;
    bool _isShowAnimationEnded = false;
    bool _isUnlocked = false;
    bool _isTapped = false;
};

/// Draws the way of a ball with spin: straight at first, and then bent as far as the template's animation has it.
class TutorialSpinLine final : public Engine::Graphic {
public:
    void OnUpdate() override;

    FIELDS(FIELD(_step), FIELD(_width), FIELDS_OF(Engine::Graphic))

private:
    void FillMeshes(std::vector<Engine::DrawMesh>& meshes) override;

    float _step = 0.0f; ///< The way is straight at 0, fully bent at 10, and at 15 as a throw comes out.
    float _width = 22.0f;
    float _currentStep = 0.0f; ///< The step that is drawn.
};

} // namespace Tutorial

/*
 * Opens a tooltip for a clicked button, and lays out a small bubble above or below its object. A
 * click raises its event first, so a handler can still fill in the texts, then plays the sound,
 * picks the window layer from the view around the button and passes the button to the tooltip
 * manager as the owner. Disabling the button withdraws that tooltip.
 */
#include "ui/widgets/TooltipButton.h"

#include "core/data/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;
using Engine::Rectangle;
using Engine::Text;

namespace UISystem {

void TooltipButton::OnCreated()
{
    if (!_soundBehaviour)
        _soundBehaviour = Owner()->FindBehaviour<SoundBehaviour>();
}

// The manager compares owners, so a tooltip that another button has opened stays.
void TooltipButton::OnDisabled() { WindowsPool::Instance().Tooltips().HideTooltip(*this); }

void TooltipButton::OnPointerClick(Engine::PointerEvent& /*event*/)
{
    OnTooltipClick.Raise();
    if (Title.empty() && Description.empty())
        return;
    if (_soundBehaviour)
        _soundBehaviour->Play(SoundTypes::TooltipPress);
    // The view found on the canvas is kept for later clicks; without one, the tooltip goes to the
    // high layer.
    if (!rootView)
        if (const auto* canvas = Engine::Canvas::Of(*Owner()))
            rootView = canvas->Owner()->FindBehaviour<BaseView>();
    const WindowLayer layer = rootView ? WindowsPool::GetLayerForPriority(rootView->Priority()) : WindowLayer::High;
    const auto shown = [this](const std::string& text) {
        return IsLocalized ? Localization::GetTranslation(text) : Text(text);
    };
    WindowsPool::Instance().Tooltips().ShowTooltip(*this, shown(Title), shown(Description),
                                                   anchor ? anchor.Get() : &Rectangle::Of(*Owner()), layer, Width,
                                                   defaultSide);
}

// --- The bubble

void UIInfoBubble::SetTitle(std::string_view title)
{
    if (_lblTitle)
        _lblTitle->SetText(title);
}

void UIInfoBubble::Turn(bool isAbove)
{
    constexpr float DISTANCE = 19.0f;
    for (const auto& image : {_imgPointer, _imgBack}) {
        if (!image)
            continue;
        Engine::Vector3 angles = image->Owner()->LocalRotation().Euler();
        angles.z = isAbove ? 0.0f : 180.0f;
        image->Owner()->SetLocalRotation(Engine::Quaternion::FromEuler(angles));
    }
    if (!_objBody)
        return;
    const Engine::Vector2 edge{0.5f, isAbove ? 1.0f : 0.0f};
    _objBody->SetAnchors(edge, edge);
    // The pivot is on the edge that faces the object, so a taller body grows away from it.
    _objBody->SetPivot({0.5f, isAbove ? 0.0f : 1.0f});
    Engine::Vector3 place = _objBody->Owner()->LocalPosition();
    place.y = isAbove ? DISTANCE : -DISTANCE;
    _objBody->Owner()->SetLocalPosition(place);
}

} // namespace UISystem

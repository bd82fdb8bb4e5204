/*
 * Shows a share as the filled part of a bar, with its texts and an effect at the edge. A Filled
 * bar sets the fill amount of its image, and a Sliced bar moves the right anchor of the fill.
 * Values in other units come through the extension, which is bound to this bar at each access and
 * calls back into SetProgress and SetProgressTitle.
 */
#include "ui/widgets/UIProgressBarView.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/windows/EffectView.h"

using Engine::Rectangle;

namespace UISystem {

UIProgressBarExtention& UIProgressBarView::Extension()
{
    _extension.Bind(*this);
    return _extension;
}

void UIProgressBarView::OnDefault()
{
    if (_img)
        _img->Rectangle().Stretch();
}

void UIProgressBarView::SetProgress(float progress)
{
    _progress = progress;
    UpdateProgress();
}

void UIProgressBarView::UpdateProgress()
{
    if (!_img)
        return;
    Rectangle& fill = _img->Rectangle();
    if (_type == ProgressBarType::Filled) {
        // The rectangle takes its full width here, because the image itself cuts off what is not
        // filled.
        fill.SetAnchorMax({1.0f, fill.AnchorMax().y});
        if (auto* image = dynamic_cast<Engine::Image*>(_img.Get()))
            image->SetFillAmount(_progress);
        return;
    }
    // The offsets are filled even at 0, and the progress shares out the rest. With offsets of 0.05
    // and 0.05, a progress of 0.5 puts the anchor at 0.1 + 0.5 * 0.9 = 0.55.
    const float always = _progressOffsetLeftRight.x + _progressOffsetLeftRight.y;
    fill.SetAnchorMax({always + std::clamp(_progress, 0.0f, 1.0f) * (1.0f - always), fill.AnchorMax().y});
    PlaceEffect();
}

void UIProgressBarView::SetProgressTitle(std::string_view title)
{
    if (_lblProgressText)
        _lblProgressText->SetText(title);
}

void UIProgressBarView::SetStatusTitle(std::string_view status)
{
    for (const auto& label : {_lblStatusText, _lblStatusShadow})
        if (label)
            label->SetText(status);
}

void UIProgressBarView::SwitchProgressVisual(bool shouldShow)
{
    if (!_imgBack)
        _imgBack = Owner()->FindBehaviour<Engine::Graphic>();
    // The label needs the cast because a braced list in a loop must have one type. Only graphics
    // are switched, so the objects themselves stay active.
    for (Engine::Graphic* part : {_imgBack.Get(), _img.Get(), static_cast<Engine::Graphic*>(_lblProgressText.Get())})
        if (part)
            part->SetEnabled(shouldShow);
}

void UIProgressBarView::Reset()
{
    _progress = 0.0f;
    Extension().Reset();
    SetProgressTitle({});
    SetStatusTitle({});
}

void UIProgressBarView::HideView()
{
    BaseView::HideView();
    // Without this, the scheduled steps of a run would go on while the bar is hidden.
    _extension.Hide();
}

void UIProgressBarView::RegisterAnimationFX(EffectView& fx)
{
    _animationFX = fx;
    if (!_img)
        return;
    // The effect becomes a child of the fill first, since PlaceEffect sets a position in the
    // fill's own coordinates.
    fx.Owner()->SetParent(_img->Owner(), Engine::Keep::LocalPlacement);
    fx.Owner()->SetLocalScale(Engine::Vector3::ONE);
    PlaceEffect();
    UpdateFxPriority();
}

void UIProgressBarView::PlaceEffect()
{
    if (!_animationFX)
        return;
    // The image is not tested here, as both callers return earlier without one. An area that
    // starts at -60 and is 120 wide puts the effect at 60.
    const Engine::Rect area = _img->Rectangle().Area();
    _animationFX->Owner()->SetLocalPosition({area.x + area.width, 0.0f, 0.0f});
}

} // namespace UISystem

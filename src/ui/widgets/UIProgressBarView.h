#pragma once

#include <string_view>

#include "engine/base/Vector.h"
#include "ui/widgets/UIProgressBarExtention.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Graphic;
class Label;
} // namespace Engine

namespace UISystem {

/// How the filled part is drawn: made longer, or shown up to a place.
enum class ProgressBarType : int32_t { Sliced, Filled };

/// The bar of every screen. It shows a share of itself, or a value by its extension:
///
///     bar->Extension().SetMaxValue(200.0f);
///     bar->Extension().RunAnimatedProgress(120.0f);
class UIProgressBarView : public BaseView {
public:
    UIProgressBarExtention& Extension();

    float Progress() const { return _progress; }
    /// 0 to 1.
    void SetProgress(float progress);
    void SetProgressTitle(std::string_view title);
    void SetStatusTitle(std::string_view status);
    /// Without it, only what stands on the bar is seen.
    void SwitchProgressVisual(bool shouldShow);
    /// Nothing but its look stays; the fill is drawn anew with the next value.
    void Reset();

    /// Has an effect follow the edge of the fill.
    void RegisterAnimationFX(EffectView& fx);
    void UnregisterAnimationFX() { _animationFX = nullptr; }

    void HideView() override;
    void OnDefault() override;

    FIELDS(FIELDS_OF(BaseView), FIELD(_type), OPTIONAL(_imgBack), FIELD(_img), OPTIONAL(_lblProgressText),
           OPTIONAL(_lblStatusText), OPTIONAL(_lblStatusShadow), FIELD(_progressOffsetLeftRight), FIELD(_extension))

private:
    void UpdateProgress();
    void PlaceEffect();

    ProgressBarType _type = ProgressBarType::Sliced;
    Engine::Ref<Engine::Graphic> _imgBack; ///< on its own object where none is named
    Engine::Ref<Engine::Graphic> _img;
    Engine::Ref<Engine::Label> _lblProgressText;
    Engine::Ref<Engine::Label> _lblStatusText;
    Engine::Ref<Engine::Label> _lblStatusShadow;
    Engine::Vector2 _progressOffsetLeftRight; ///< shares of the bar that are always filled
    UIProgressBarExtention _extension;
    float _progress = 0.0f;
    Engine::Ref<EffectView> _animationFX;
};

} // namespace UISystem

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

/// The way in which the filled part is drawn: made longer, or shown up to a place.
enum class ProgressBarType : int32_t { Sliced, Filled };

/// The bar of every screen. It shows a share of itself, or a value by its extension:
///
///     bar->Extension().SetMaxValue(200.0f);
///     bar->Extension().RunAnimatedProgress(120.0f);
class UIProgressBarView : public BaseView {
public:
    UIProgressBarExtention& Extension();

    float Progress() const { return _progress; }
    /// Sets the share that is filled, from 0 to 1.
    void SetProgress(float progress);
    void SetProgressTitle(std::string_view title);
    void SetStatusTitle(std::string_view status);
    /// Shows or hides the bar. Without it, only the objects on the bar are seen.
    void SwitchProgressVisual(bool shouldShow);
    /// Resets everything but the look. The fill is drawn anew with the next value.
    void Reset();

    /// Lets an effect follow the edge of the fill.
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
    Engine::Ref<Engine::Graphic> _imgBack; ///< Without a graphic, the one on the own object is taken.
    Engine::Ref<Engine::Graphic> _img;
    Engine::Ref<Engine::Label> _lblProgressText;
    Engine::Ref<Engine::Label> _lblStatusText;
    Engine::Ref<Engine::Label> _lblStatusShadow;
    Engine::Vector2 _progressOffsetLeftRight; ///< The shares of the bar that are always filled.
    UIProgressBarExtention _extension;
    float _progress = 0.0f;
    Engine::Ref<EffectView> _animationFX;
};

} // namespace UISystem

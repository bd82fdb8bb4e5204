#pragma once

#include <string>

#include "engine/base/Action.h"
#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"

namespace UISystem {

class EffectView;
class UIProgressBarView;

enum class ProgressBarTitleType : int32_t { None, Percent, Value };
enum class ProgressBarAnimationType : int32_t { ConstantSpeed, ConstantTime };

/// The value that a bar shows, in its owner's own units, with its text and its way to another value. It never runs
/// beyond the maximum: when a player levels up, the owner plays one run for each level.
class UIProgressBarExtention final : public Engine::Object {
public:
    // --- Settings of the bar

    ProgressBarAnimationType AnimationType = ProgressBarAnimationType::ConstantSpeed;
    float ValueAnimationSpeed = 380.0f; ///< The speed in units a second.
    float AnimationTime = 2.0f; ///< The time in seconds.

    void SetTitleType(ProgressBarTitleType type);
    void SetPercentMaxModifier(float modifier);
    /// Sets the format of the text, until the maximum is set next, or the bar is reset.
    void SetTitleFormat(std::string format);

    // --- Values

    void SetMaxValue(float maxValue);
    void SetCurrentValue(float currValue);
    float CurrentValue() const { return _currValue; }
    float MaxValue() const { return _maxValue; }
    /// Lets the bar run to a value. The run begins at the end of this frame, from the value that is shown now. Only the
    /// callback of the latest run is called, in the frame after the last step.
    void RunAnimatedProgress(float targetValue, Engine::Action<> callback = {});
    /// Sets the range to 0 to 1 and the value to 0, without redrawing the bar.
    void Reset();

    FIELDS(FIELD(_titleType), FIELD(AnimationType), FIELD(_percentMaxModifier), FIELD(ValueAnimationSpeed),
           FIELD(AnimationTime), FIELD(_titleFormat), OPTIONAL(_updateProgressFX), FIELD(_curve))

private:
    friend class UIProgressBarView;

    void Bind(UIProgressBarView& bar);
    void Hide();
    void Begin();
    void AnimationUpdate();
    void ShowEffect(bool isShown);
    void UpdateTitleType();
    void UpdateTitle();
    void UpdateBar();

    Engine::Ref<UIProgressBarView> _progressBar;
    ProgressBarTitleType _titleType = ProgressBarTitleType::Value;
    float _percentMaxModifier = 1.0f;
    std::string _titleFormat;
    Engine::Ref<EffectView> _updateProgressFX;
    /// The bar gets slower towards its end. Without a curve it moves evenly.
    Engine::Curve _curve{{0.0f, 0.0f, 2.0f, 2.0f}, {1.0f, 1.0f}};

    float _maxValue = 1.0f;
    float _currValue = 0.0f;
    float _startValue = 0.0f;
    float _deltaValue = 0.0f;
    float _duration = 0.0f;
    float _updateTime = 0.0f;
    bool _isAnimationRunning = false;
    Engine::Action<> _animationCallback;
    Engine::Routine _start; ///< The routine waits for the end of the frame.
};

} // namespace UISystem

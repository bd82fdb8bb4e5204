#include "screens/match/hud/FrameMonitorSlot.h"

#include <algorithm>

namespace UISystem {

void FrameMonitorSlot::OnEnabled()
{
    _frameScoreAnimator->OnAnimationEnded = {*this, &FrameMonitorSlot::OnFrameEnded};
    for (const AnimatedScoreLabel& label : _animatedLabelList)
        if (label.Label)
            label.Label->OnAnimationEnded = {*this, &FrameMonitorSlot::OnLabelEnded};
}

void FrameMonitorSlot::OnDisabled()
{
    _frameScoreAnimator->OnAnimationEnded = {};
    for (const AnimatedScoreLabel& label : _animatedLabelList)
        if (label.Label)
            label.Label->OnAnimationEnded = {};
}

FrameMonitorAnimatedLabel* FrameMonitorSlot::LabelFor(ThrowInfo::ThrowScoreType type) const
{
    // Both enumerations name these three types in the same order.
    const auto wanted = static_cast<AnimatedScoreLabelType>(type);
    const auto found = std::ranges::find(_animatedLabelList, wanted, &AnimatedScoreLabel::Type);
    return found == _animatedLabelList.end() ? nullptr : found->Label.Get();
}

FrameMonitorSlot::ThrowInfo FrameMonitorSlot::SetInfo(const FrameInfo& info, bool previousHasExtraScore, bool animated,
                                                      EndCallback callback)
{
    for (const AnimatedScoreLabel& label : _animatedLabelList)
        if (label.Label)
            label.Label->Clear();
    if (!_info.IsValid() || !info.IsValid())
        _info = FrameInfo();
    _isAnimated = false;
    _lastThrowInfo = {};
    _isLastInfoAnimated = animated;
    _animationEndCallback = std::move(callback);
    if (!info.IsValid()) {
        _frameScoreAnimator->Clear();
        return FrameInfo::NO_THROW;
    }

    const ThrowInfo added = info.CalculateThrowInfoDelta(_info);
    _lastThrowInfo = added;
    _info.CloneStatesFrom(info);
    if (added.Type != ThrowInfo::ThrowScoreType::None)
        _info.AddThrowScore(added.Score, added.Type, added.Result);

    const bool isOwnThrow = added.Type == ThrowInfo::ThrowScoreType::CurrentFrame;
    FrameMonitorAnimatedLabel* label = animated ? LabelFor(added.Type) : nullptr;
    if (label && added.Type != ThrowInfo::ThrowScoreType::None) {
        _isAnimated = true;
        label->ShowScore(added.Score, previousHasExtraScore && isOwnThrow);
    } else {
        _frameScoreAnimator->SetScore(info, /*animated=*/false, ShouldShowAllResults);
    }
    return added;
}

void FrameMonitorSlot::OnFrameEnded()
{
    _isAnimated = false;
    std::exchange(_animationEndCallback, {})(_lastThrowInfo.Score, _isLastInfoAnimated);
}

void FrameMonitorSlot::ForceFinish()
{
    if (!_isAnimated)
        return;
    for (const AnimatedScoreLabel& label : _animatedLabelList)
        if (label.Label)
            label.Label->ForceFinish();
    _frameScoreAnimator->ForceFinish();
}

} // namespace UISystem

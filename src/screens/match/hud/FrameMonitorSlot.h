#pragma once

#include "screens/match/hud/FrameMonitorLabels.h"

namespace UISystem {

/// One frame of a player on the score sheet. It learns its state throw by throw and shows each one that is new.
class FrameMonitorSlot final : public Engine::Behaviour {
public:
    using FrameInfo = Shared::Messages::FrameInfo;
    using ThrowInfo = Shared::Messages::ThrowInfo;
    /// The callback is called once, with the points that were added.
    using EndCallback = Engine::Action<int, bool>;

    enum class AnimatedScoreLabelType : int32_t { None, CurrentScore, ExtraScoreNextOne, ExtraScoreNextSecond };
    struct AnimatedScoreLabel {
        Engine::Ref<FrameMonitorAnimatedLabel> Label;
        AnimatedScoreLabelType Type{};
        FIELDS(FIELD(Label), FIELD(Type))
    };

    bool ShouldShowAllResults = false; ///< The last frame of a match shows all of its results.

    /// Adds the next throw that is new, and gives it. The answer's type is `None` when there is nothing new.
    ThrowInfo SetInfo(const FrameInfo& info, bool previousHasExtraScore, bool animated, EndCallback callback = {});
    void ForceFinish();

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_frameScoreAnimator), FIELD(_animatedLabelList, 3))

private:
    FrameMonitorAnimatedLabel* LabelFor(ThrowInfo::ThrowScoreType type) const;
    void OnLabelEnded() { _frameScoreAnimator->SetScore(_info, /*animated=*/true, ShouldShowAllResults); }
    void OnFrameEnded();

    Engine::Ref<FrameMonitorFrameScoreLabel> _frameScoreAnimator;
    Engine::List<AnimatedScoreLabel> _animatedLabelList;

    FrameInfo _info;
    ThrowInfo _lastThrowInfo;
    bool _isLastInfoAnimated = false;
    bool _isAnimated = false;
    EndCallback _animationEndCallback;
};

} // namespace UISystem

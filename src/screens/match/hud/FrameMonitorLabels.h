#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "match_rules/FrameInfo.h"

namespace Engine {
class Label;
}

namespace UISystem {

/// Shows the points of one throw over its frame. This class shows them without a movement.
class FrameMonitorAnimatedLabel : public Engine::Behaviour {
public:
    static constexpr float MOVE_Y_OFFSET = 125.0f;

    Engine::Action<> OnAnimationEnded;

    void ShowScore(int score, bool hasExtraDelay) { AnimateScore(score, hasExtraDelay); }
    void ForceFinish();
    void Clear();

    FIELDS(FIELD(_label))

protected:
    virtual void AnimateScore(int score, bool hasExtraDelay);

    void Begin(std::string_view text);
    void End();

    Engine::Ref<Engine::Label> _label;
    std::shared_ptr<Engine::Timeline> _sequence;

private:
    bool _isAnimated = false;
};

/// Shows the points of the frame's own throw: they grow, wait and drop into the frame. A throw without points is not
/// shown.
class FrameMonitorThrowScoreAnimatedLabel final : public FrameMonitorAnimatedLabel {
public:
    FIELDS(FIELDS_OF(FrameMonitorAnimatedLabel))

private:
    void AnimateScore(int score, bool hasExtraDelay) override;
};

/// Shows the points of a bonus throw: they come from the side, over the frame, and drop into it.
class FrameMonitorExtraScoreAnimatedLabel final : public FrameMonitorAnimatedLabel {
public:
    FIELDS(FIELDS_OF(FrameMonitorAnimatedLabel), FIELD(_xOffsetCoefficient))

private:
    void AnimateScore(int score, bool hasExtraDelay) override;

    float _xOffsetCoefficient = -1.0f; ///< The place where the label starts, in label widths with a little room.
};

/// The label with a frame's mark or its points.
class FrameMonitorFrameScoreLabel final : public Engine::Behaviour {
public:
    Engine::Action<> OnAnimationEnded;

    /// The last frame shows a second strike too.
    void SetScore(const Shared::Messages::FrameInfo& info, bool animated, bool showAllResults);
    void Clear();
    void ForceFinish();

    FIELDS(FIELD(_lblFrameScore))

private:
    void End();

    Engine::Ref<Engine::Label> _lblFrameScore;
    std::shared_ptr<Engine::ValueTween<Engine::Vector3>> _scaleTweener;
    bool _isAnimated = false;
};

/// The label with a player's sum, which is counted up point by point.
class FrameMonitorTotalScoreLabel final : public Engine::Behaviour {
public:
    Engine::Event<> OnIncrementEnded;

    void IncrementBy(int score, bool animated);
    void ForceEnd();
    void Clear();

    FIELDS(FIELD(_lblTotalScore))

private:
    void Count();
    void Show();
    void Stop();

    Engine::Ref<Engine::Label> _lblTotalScore;
    int _currentScore = 0;
    int _scoreToIncrement = 0;
};

} // namespace UISystem

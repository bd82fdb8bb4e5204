#pragma once

#include <memory>

#include "engine/base/Action.h"
#include "engine/base/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Rectangle;
}

namespace UISystem {

enum class AnimationSpeed : int32_t { Slow, Medium, Fast };

/// Lets a window grow out of its middle whenever it is opened. Until it is fully open it can keep all touches from the
/// objects below.
class UIWindowAnimator final : public Engine::Behaviour {
public:
    Engine::Action<> OnOpenTweenerCompleted;

    void RunAnimation();
    /// Opens the window at once, with everything that follows.
    void ForceEndAnimation();
    bool IsTweenerCompleted() const { return _isTweenerCompleted; }

    void OnCreated() override;
    void OnEnabled() override { RunAnimation(); }
    void OnDisabled() override;

    FIELDS(FIELD(_animationSpeed), FIELD(_openAnimationCurve), OPTIONAL(_windowTransform), FIELD(_blockingScreenEnable),
           OPTIONAL(_blockingScreenParent))

private:
    void OnCompleted();
    void SwitchBlockingScreen(bool isOn);

    AnimationSpeed _animationSpeed = AnimationSpeed::Fast;
    /// The window is a little too large half way, and then shrinks back.
    Engine::Curve _openAnimationCurve{{0.0f, 0.0f, 6.0f, 6.0f}, {0.5f, 1.05f}, {1.0f, 1.0f}};
    Engine::Ref<Engine::Rectangle> _windowTransform;
    bool _blockingScreenEnable = false;
    Engine::Ref<Engine::Rectangle> _blockingScreenParent;

    Engine::Ref<Engine::SceneObject> _blockingScreen;
    std::shared_ptr<Engine::ValueTween<Engine::Vector3>> _openTweener;
    bool _isTweenerCompleted = false;
};

} // namespace UISystem

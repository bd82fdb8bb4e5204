#pragma once

#include "engine/motion/Animator.h"

class NotifyAnimationChanged;

/// A behaviour beside an animator that wants to know which of its marked states begin and end.
class IAnimationNotifier {
public:
    virtual void RegisterAnimationNotifier(NotifyAnimationChanged& notifyAnimationChanged) = 0;
    virtual void UnRegisterAnimationNotifier(NotifyAnimationChanged& notifyAnimationChanged) = 0;
    virtual void NotifyStateEnter(NotifyAnimationChanged& notifiedState,
                                  const Engine::AnimatorStateInfo& animatorStateInfo) = 0;
    virtual void NotifyStateExit(NotifyAnimationChanged& notifiedState,
                                 const Engine::AnimatorStateInfo& animatorStateInfo) = 0;

protected:
    ~IAnimationNotifier() = default;
};

/// Marks a state of an animator for its `IAnimationNotifier`.
class NotifyAnimationChanged final : public Engine::StateBehaviour {
public:
    void OnStateEntered(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateLeft(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

private:
    bool _isRegistered = false;
};

#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "foundation/scene/NotifyAnimationChanged.h"

namespace Gameplay {

/// Stands beside an animator, and tells one listener when its marked states begin and end, in a frame after the
/// animator's own work.
class AnimationNotifier final : public Engine::Behaviour, public IAnimationNotifier {
public:
    Engine::Action<const Engine::AnimatorStateInfo&> StateEnter;
    Engine::Action<const Engine::AnimatorStateInfo&> StateExit;

    void RegisterAnimationNotifier(NotifyAnimationChanged& notifyAnimationChanged) override;
    void UnRegisterAnimationNotifier(NotifyAnimationChanged& notifyAnimationChanged) override;
    void NotifyStateEnter(NotifyAnimationChanged& notifiedState,
                          const Engine::AnimatorStateInfo& animatorStateInfo) override
    {
        TellLater(notifiedState, animatorStateInfo, &AnimationNotifier::StateEnter);
    }
    void NotifyStateExit(NotifyAnimationChanged& notifiedState,
                         const Engine::AnimatorStateInfo& animatorStateInfo) override
    {
        TellLater(notifiedState, animatorStateInfo, &AnimationNotifier::StateExit);
    }

private:
    using Listener = Engine::Action<const Engine::AnimatorStateInfo&> AnimationNotifier::*;

    void TellLater(const NotifyAnimationChanged& state, const Engine::AnimatorStateInfo& info, Listener listener);

    std::vector<NotifyAnimationChanged*> _notifyAnimationChangeds;
};

} // namespace Gameplay

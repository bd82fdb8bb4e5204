/*
 * Passes the start and end of an animator state on to the IAnimationNotifier found on the
 * animator's own object, looking it up again at each event.
 */
#include "foundation/scene/NotifyAnimationChanged.h"

#include <utility>

#include "engine/scene/SceneObject.h"
#include "foundation/Logger.h"

void NotifyAnimationChanged::OnStateEntered(Engine::Animator& animator, const Engine::AnimatorStateInfo& state,
                                            int /*layer*/)
{
    auto* notifier = animator.Owner()->FindBehaviour<IAnimationNotifier>();
    if (!notifier) {
        Logger::Global().LogError("Animator must contain IAnimationNotifier");
        return;
    }
    // The exchange gives the old flag, so registration happens at the first entry only, and before
    // the notifier hears of that entry.
    if (!std::exchange(_isRegistered, true))
        notifier->RegisterAnimationNotifier(*this);
    notifier->NotifyStateEnter(*this, state);
}

void NotifyAnimationChanged::OnStateLeft(Engine::Animator& animator, const Engine::AnimatorStateInfo& state,
                                         int /*layer*/)
{
    auto* notifier = animator.Owner()->FindBehaviour<IAnimationNotifier>();
    // An end is told only after an entry has registered this state.
    if (notifier && _isRegistered)
        notifier->NotifyStateExit(*this, state);
}

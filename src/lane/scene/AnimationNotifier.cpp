#include "lane/scene/AnimationNotifier.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"

namespace Gameplay {

void AnimationNotifier::RegisterAnimationNotifier(NotifyAnimationChanged& notifyAnimationChanged)
{
    _notifyAnimationChangeds.push_back(&notifyAnimationChanged);
}

void AnimationNotifier::UnRegisterAnimationNotifier(NotifyAnimationChanged& notifyAnimationChanged)
{
    const auto found = std::ranges::find(_notifyAnimationChangeds, &notifyAnimationChanged);
    if (found != _notifyAnimationChangeds.end())
        _notifyAnimationChangeds.erase(found);
}

void AnimationNotifier::TellLater(const NotifyAnimationChanged& state, const Engine::AnimatorStateInfo& info,
                                  Listener listener)
{
    if (std::ranges::find(_notifyAnimationChangeds, &state) == _notifyAnimationChangeds.end()) {
        Logger::Global().LogError("Notifier does not contain state");
        return;
    }
    const auto tell = [self = Engine::Ref<AnimationNotifier>(*this), info, listener] {
        if (self)
            (self.Get()->*listener)(info);
    };
    // The listener is never told at once, not even in a frame without length.
    constexpr float SOON = 1e-6f;
    Director::Instance().StateScheduler().Schedule(tell, std::max(Engine::Clock::DeltaTime() * 0.5f, SOON));
}

} // namespace Gameplay

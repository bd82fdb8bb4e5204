#include "engine/motion/TweenRunner.h"

#include "engine/base/Clock.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/World.h"

namespace Engine {

TweenRunner& TweenRunner::Current()
{
    static Ref<TweenRunner> current;
    if (!current) {
        // The world's frames own the runner, and so it ends with the world.
        const auto runner = std::make_shared<TweenRunner>();
        current = *runner;
        World::Current().At(FramePhase::Motion).Add([runner] { runner->Step(); });
    }
    return *current;
}

UniqueEvent<>& TweenRunner::AfterTweens()
{
    Current();
    return World::Current().At(FramePhase::Motion);
}

void TweenRunner::Step()
{
    // Tweens that are added meanwhile begin with the next frame.
    const size_t count = _tweens.size();
    for (size_t i = 0; i < count; ++i) {
        const std::shared_ptr<Tween> tween = _tweens[i];
        if (tween->_isPlaying && tween->_isRunByWorld)
            Guarded([&] { tween->Step(Clock::DeltaTime()); });
    }
    std::erase_if(_tweens, [](const std::shared_ptr<Tween>& tween) {
        if (tween->_isPlaying && tween->_isRunByWorld)
            return false;
        tween->_isRunByWorld = false;
        return true;
    });
}

} // namespace Engine

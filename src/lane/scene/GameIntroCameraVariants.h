#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "lane/scene/AnimationNotifier.h"

namespace Gameplay {

/// Flies the camera to its place at the start of a match, on one of several ways.
class GameIntroCameraVariants final : public Engine::Behaviour {
public:
    Engine::Action<> OnIntroEnded;

    /// Flies the camera to its place, or puts it there at once when the intro is not enabled. A number picks the way,
    /// and -1 leaves it to chance.
    void PlayIntro(bool introEnable, int concrete);

    FIELDS(FIELD(_introAnimator), FIELD(_animationNotifier))

private:
    void OnStateLeft(const Engine::AnimatorStateInfo& state);

    Engine::Ref<Engine::Animator> _introAnimator;
    Engine::Ref<AnimationNotifier> _animationNotifier;
};

} // namespace Gameplay

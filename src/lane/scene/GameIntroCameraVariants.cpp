#include "lane/scene/GameIntroCameraVariants.h"

#include <algorithm>
#include <array>
#include <string>

#include "engine/base/Random.h"

namespace Gameplay {

namespace {

// These are the triggers of the cameras' animator, and its states.
constexpr const char* INTROKEY_0 = "intro_0"; ///< This one flies nowhere.
constexpr const char* INTROKEY_1 = "intro_1";
constexpr const char* INTROKEY_2 = "intro_2";
constexpr const char* INTROKEY_3 = "intro_3";
constexpr std::array INTRO_KEYS{INTROKEY_0, INTROKEY_1, INTROKEY_2, INTROKEY_3};

const char* DrawIntro()
{
    const float lot = Engine::Random::Shared().Value();
    return lot < 0.45f ? INTROKEY_1 : lot < 0.71f ? INTROKEY_2 : INTROKEY_3;
}

} // namespace

void GameIntroCameraVariants::PlayIntro(bool introEnable, int concrete)
{
    const std::string key = !introEnable ? INTROKEY_0
        : concrete == -1                 ? DrawIntro()
                                         : "intro_" + std::to_string(concrete);
    _introAnimator->SetTrigger(key);
    _animationNotifier->StateExit = {*this, &GameIntroCameraVariants::OnStateLeft};
    _introAnimator->Advance(0.0f); // Without this the first frame would show where the flight ends.
}

void GameIntroCameraVariants::OnStateLeft(const Engine::AnimatorStateInfo& state)
{
    if (std::ranges::any_of(INTRO_KEYS, [&](const char* key) { return state.IsName(key); }))
        OnIntroEnded();
}

} // namespace Gameplay

#include "lane/scene/crowdController.h"

#include <cmath>
#include <utility>

#include "engine/base/Clock.h"

namespace Gameplay {

namespace {

/// The seconds after which even the slowest spectator has seen what there is to clap for.
constexpr float SLOWEST_SECONDS = 0.25f;

float Fraction(double number) { return static_cast<float>(number - std::floor(number)); }

} // namespace

void crowdController::OnStart()
{
    position = Owner()->Position();
    type = position.x + position.y + position.z;
}

void crowdController::OnUpdate()
{
    auto* animator = Owner()->FindBehaviour<Engine::Animator>();
    if (!animator)
        return;
    animator->SetFloat("Type", Fraction(type + Engine::Clock::FixedTime()));
    if (std::exchange(applause, false))
        _clapsAt = Engine::Clock::Time() + SLOWEST_SECONDS * Fraction(position.x * 7.31f + position.z * 3.17f);
    const bool claps = Engine::Clock::Time() >= _clapsAt;
    if (claps)
        _clapsAt = NEVER;
    animator->SetBool("Applause", claps);
}

} // namespace Gameplay

#include "lane/scene/crowdController.h"

#include <cmath>
#include <utility>

#include "engine/base/Clock.h"

namespace Gameplay {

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
    const float phase = type + Engine::Clock::FixedTime();
    animator->SetFloat("Type", phase - std::floor(phase));
    animator->SetBool("Applause", std::exchange(applause, false));
}

} // namespace Gameplay

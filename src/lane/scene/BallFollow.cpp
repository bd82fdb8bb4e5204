#include "lane/scene/BallFollow.h"

#include <cmath>

#include "engine/base/Clock.h"

namespace Gameplay {

void BallFollow::ApplyYRotation(float angle)
{
    if (_ignoreRotation)
        return;
    const Engine::Vector3 turned = Owner()->LocalRotation().Euler();
    Owner()->SetLocalRotation(Engine::Quaternion::FromEuler({turned.x, angle, turned.z}));
}

void BallFollow::OnUpdate()
{
    if (!Ball)
        return;
    const Engine::Vector3 ball = Ball->Position();
    const float share =
        _sidewaysSeconds > 0.0f ? 1.0f - std::exp(-Engine::Clock::DeltaTime() / _sidewaysSeconds) : 1.0f;
    const float x = Engine::Lerp(Owner()->Position().x, FreezeXPosition ? XPosition : ball.x, share);
    Owner()->SetPosition({x, _ignoreYPosition ? 0.0f : ball.y, ball.z});
}

} // namespace Gameplay

#include "lane/scene/BallFollow.h"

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
    Owner()->SetPosition({FreezeXPosition ? XPosition : ball.x, _ignoreYPosition ? 0.0f : ball.y, ball.z});
}

} // namespace Gameplay

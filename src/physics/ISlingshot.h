#pragma once

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/ui/BaseCamera.h"
#include "foundation/BindType.h"
#include "model/ControlType.h"
#include "physics/Ball.h"

namespace UISystem {
class BallSelectModule;
}

namespace Gameplay {

class BallFollow;
class ExtraEffectHelper;
class GameAnimationsStateController;
class UnitAnimator;

/// With what the player aims and throws. It only keeps what it is given.
class ISlingshot : public Engine::Object {
public:
    Engine::Event<Engine::Vector3> OnBallThrow;
    BindType<float> SpeedProgress; ///< 0 to 1, above that overpower

    Engine::Ref<Engine::BaseCamera> CheckCamera;
    Engine::Ref<Engine::BaseCamera> UICamera;
    Engine::Ref<Engine::SceneObject> SlingshotRoot;
    Engine::Ref<Gameplay::Ball> Ball;
    Client::IPlayerData* PlayerData = nullptr;
    UISystem::BallSelectModule* BallSelectModule = nullptr;
    GameAnimationsStateController* CameraController = nullptr;
    Gameplay::UnitAnimator* UnitAnimator = nullptr;
    Gameplay::BallFollow* BallFollow = nullptr;
    Gameplay::ExtraEffectHelper* ExtraEffectHelper = nullptr;
    float AccuracyMultiplier = 1.0f;       ///< of the room
    float PlayerAccuracyMultiplier = 1.0f; ///< of the player's gear

    void SwitchControl(Shared::Messages::ControlType /*controlType*/) {}
    void SwitchForBorders(bool /*borders*/) {}
};

} // namespace Gameplay

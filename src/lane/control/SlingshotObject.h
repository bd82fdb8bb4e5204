#pragma once

#include "lane/control/AimControl.h"
#include "lane/control/SlingshotAimFlow.h"
#include "lane/scene/BallFollow.h"
#include "model/ControlType.h"

namespace Gameplay {

/// What is seen of the slingshot on the lane.
class SlingshotObject final : public Engine::Behaviour {
public:
    struct ControlInfo {
        Shared::Messages::ControlType Type{};
        Engine::Ref<BaseAimControl> Control;
        FIELDS(FIELD(Type), FIELD(Control))
    };

    /// The aim of the current control.
    BaseAimControl& ActiveRoot();
    SlingshotAimFlow& AimFlow() const { return *_aimFlow; }
    /// The ball in the pouch.
    Engine::SceneObject& OjbSlingShotBall() const { return *_objSlingshotBall; }
    BallFollow& ObjSlingshotBallForGirlAnimation() const { return *_objSlingshotBallForGirlAnimation; }

    /// Shows the first one for a type that has none of its own.
    void SwitchToControl(Shared::Messages::ControlType type);

    FIELDS(FIELD(_controls), FIELD(_aimFlow), FIELD(_objSlingshotBall), FIELD(_objSlingshotBallForGirlAnimation))

private:
    Engine::List<ControlInfo> _controls;
    Engine::Ref<BaseAimControl> _activeRoot;
    Engine::Ref<SlingshotAimFlow> _aimFlow;
    Engine::Ref<Engine::SceneObject> _objSlingshotBall;
    Engine::Ref<BallFollow> _objSlingshotBallForGirlAnimation;
};

} // namespace Gameplay

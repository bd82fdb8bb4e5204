#include "lane/control/SlingshotObject.h"

#include "engine/scene/ObjectFile.h"

namespace Gameplay {

BaseAimControl& SlingshotObject::ActiveRoot()
{
    if (!_activeRoot)
        SwitchToControl(Shared::Messages::ControlType::Slingshot);
    return *_activeRoot;
}

void SlingshotObject::SwitchToControl(Shared::Messages::ControlType type)
{
    if (_controls.empty())
        _controls.push_back({type, Engine::MakeDefault<DefaultAimControl>(Owner())});
    Engine::Ref<BaseAimControl> chosen = _controls.front().Control;
    for (const ControlInfo& info : _controls) {
        info.Control->SwitchState(false);
        if (info.Type == type)
            chosen = info.Control;
    }
    _activeRoot = chosen;
    _activeRoot->SwitchState(true);
}

} // namespace Gameplay

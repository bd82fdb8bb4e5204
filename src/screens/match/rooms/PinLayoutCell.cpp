#include "screens/match/rooms/PinLayoutCell.h"

#include <algorithm>

#include "engine/ui/Rectangle.h"
#include "model/match/Constants.h"
#include "resources/ResourceSystem.h"

namespace UISystem {

void PinLayoutCell::SetupPattern(const Engine::Text& layoutId, const Shared::Messages::Configs::PinLayoutConfig* config)
{
    if (_pinDots.empty())
        GenerateDots();
    const Engine::Vector2 size = Engine::Rectangle::Of(*_dotRootObj).Size();
    const float side = std::max(size.x, size.y);
    PinLayoutHelper::SetupPinPositionsForPinLayout({side, side}, _pinDots, layoutId, config);
}

void PinLayoutCell::GenerateDots()
{
    const Engine::SceneObject* dot = ResourceSystem::Instance()->LoadAsset<Engine::SceneObject>(DOT_PREFAB_PATH);
    for (int i = 0; dot && i < Shared::Messages::Constants::PIN_COUNT; ++i)
        _pinDots.emplace_back(Engine::Instantiate(*dot, _dotRootObj.Get()));
}

} // namespace UISystem

#include "screens/match/hud/PinMonitorScreen.h"

#include <algorithm>

#include "core/data/Localization.h"
#include "core/data/constants/Colors.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "match_rules/diagrams/PinDiagram.h"

using namespace Game::Constants;

namespace UISystem {

void PinMonitorScreen::SwitchState(bool isEnabled) { Owner()->SetActive(isEnabled); }

void PinMonitorScreen::SetupPinLayout(std::string_view pinLayoutName, std::string_view pinLayout, bool isPlayer)
{
    PinLayoutHelper::PinMarkers markers;
    for (const auto& pin : _pins)
        markers.push_back(pin->Owner());
    const float size = std::max(_pinRootRT->Width(), _pinRootRT->Height());
    PinLayoutHelper::SetupPinPositionsForPinLayout({size, size}, markers, pinLayout);
    if (_lblPinLayout)
        _lblPinLayout->SetText(Client::Localization::GetTranslation(pinLayoutName));
    if (_backgroundImg)
        _backgroundImg->SetColor(isPlayer ? PlayerPVPColor : OpponentPVPColor);
    if (_imgTransparentBack)
        _imgTransparentBack->SetColor(isPlayer ? PlayerPVPTransparentColor : OpponentPVPTransparentColor);
}

void PinMonitorScreen::SetupPins(const Engine::List<int32_t>& upIndices)
{
    for (int i = 0; i < _pins.Count(); ++i) {
        const bool isUp = upIndices.IsAbsent() || std::ranges::find(upIndices, i) != upIndices.end();
        _pins[static_cast<size_t>(i)]->SetColor(isUp ? Engine::Color::WHITE : _downPinColor);
    }
}

} // namespace UISystem

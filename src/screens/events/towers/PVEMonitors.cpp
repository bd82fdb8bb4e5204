#include "screens/events/towers/PVEMonitors.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/VocabularyKeys.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/PinBehaviourModule.h"
#include "match_rules/MatchModuleHelper.h"
#include "match_rules/diagrams/PinDiagram.h"
#include "model/fame/Sponsors.h"
#include "screens/events/towers/PVEMatchModule.h"
#include "screens/match/hud/PlayerMonitorScreen.h"

using Client::ExtraEffectType;
using Client::LocalConfigHolder;
using Client::Localization;
using Gameplay::PinType;

namespace UISystem {

std::string TowerTimeText(int32_t minutes, int32_t seconds)
{
    return minutes < 1
        ? Localization::Format(Client::Vocabulary::PVE_TOWER_SHOT_TIMER_SECONDS_LOC_KEY, seconds)
        : Localization::Format(Client::Vocabulary::PVE_TOWER_SHOT_TIMER_MIN_SEC_LOC_KEY, minutes, seconds);
}

// --- The pins

void PVEPinMonitorScreen::SetFrameTimer(GameTimer* frameTimer)
{
    _timerSubscriptions.Clear();
    _frameTimer = frameTimer;
    if (!_frameTimer)
        return;
    _timerSubscriptions.Add(_frameTimer->Extention.OnTick, {*this, &PVEPinMonitorScreen::ShowTime});
    if (_frameTimer->IsRunning())
        ShowTime();
}

void PVEPinMonitorScreen::ShowTime()
{
    if (_lblTimer)
        _lblTimer->SetText(TowerTimeText(_frameTimer->Extention.MinutesLeft, _frameTimer->Extention.SecondsLeft));
}

void PVEPinMonitorScreen::SetupFrameRules(const Gameplay::PVEFrame& frame, int frameCompletedThrows)
{
    if (_objShotRuleHolder)
        _objShotRuleHolder->SetActive(frame.ThrowCount > 0);
    if (_objTimerRuleHolder)
        _objTimerRuleHolder->SetActive(frame.FrameTime > 0);
    if (_lblShotCount)
        _lblShotCount->SetText(std::to_string(frame.ThrowCount - frameCompletedThrows));
    if (_frameTimer && _frameTimer->IsRunning())
        ShowTime();
    else if (_lblTimer)
        _lblTimer->SetText(TowerTimeText(frame.FrameTime / 60 % 60, frame.FrameTime % 60));
}

void PVEPinMonitorScreen::SetupPinLayout(const Gameplay::FramePins& pins)
{
    const auto places = Shared::Messages::MatchModuleHelper::ParcePinLayout(pins.Layout);
    while (!_pins.empty() && _pins.size() < places.size())
        _pins.push_back(Instantiate(*_pins.front(), _pins.front()->Owner()->Parent()));
    PinLayoutHelper::PinMarkers markers;
    for (const auto& pin : _pins) {
        pin->SetColor(Engine::Color::WHITE);
        pin->SetFilled(true);
        pin->Owner()->SetLocalScale(Engine::Vector3::ONE);
        markers.push_back(pin->Owner());
    }
    const float size = std::max(_pinRootRT->Width(), _pinRootRT->Height());
    PinLayoutHelper::SetupPinPositionsForPinLayout({size, size}, markers, pins.Layout);

    for (size_t i = 0; i < std::min(pins.Types.size(), _pins.size()); ++i) {
        const PinType type = pins.Types[i];
        if (type == PinType::SmallPin || type == PinType::SmallFlashPin)
            _pins[i]->Owner()->SetLocalScale(_smallPinScale);
        if (type == PinType::BigPin || type == PinType::BigFlashPin)
            _pins[i]->Owner()->SetLocalScale(_binPinScale);
        _pins[i]->SetFilled(type < PinType::StandartFlashPin);
    }
}

void PVEPinMonitorScreen::SetupPins(const Engine::List<int32_t>& upIndices)
{
    for (int i = 0; i < _pins.Count(); ++i) {
        Engine::Circle& pin = *_pins[static_cast<size_t>(i)];
        if (!pin.Owner()->IsActiveSelf())
            continue;
        const bool isUp = upIndices.IsAbsent() || std::ranges::find(upIndices, i) != upIndices.end();
        pin.SetColor(isUp ? Engine::Color::WHITE : _downPinColor);
        if (!isUp)
            pin.SetFilled(true);
    }
}

void PVEPinMonitorScreen::SubscribeOnPinStateChange(Gameplay::PinBehaviourModule& pinBehaviours)
{
    _pinSubscriptions.Clear();
    _pinSubscriptions.Add(pinBehaviours.OnPinFlashStateChanged, {*this, &PVEPinMonitorScreen::OnPinStateChanged});
}

void PVEPinMonitorScreen::OnPinStateChanged(int pinIndex, bool isSolid)
{
    if (pinIndex < _pins.Count())
        _pins[static_cast<size_t>(pinIndex)]->SetFilled(isSolid);
}

void PVEPinMonitorScreen::OnDestroyed()
{
    _timerSubscriptions.Clear();
    _pinSubscriptions.Clear();
}

// --- The player

void PVEPlayerMonitorSlot::SetupPlayer(std::string_view nick, std::string_view avatarID, const Engine::Text& sponsorId)
{
    const LocalConfigHolder& looks = LocalConfigHolder::Default();
    _nick->SetText(nick);
    if (const auto* avatar = looks.VisualPlayerConfig->GetAvatarData(avatarID))
        _avatar->SetSprite(avatar->AvatarTexture);
    const auto* sponsor = looks.VisualSponsorConfig->GetSponsorData(sponsorId);
    _hsvSponsorFrame->Owner()->SetActive(sponsor != nullptr);
    _imgSponsor->Owner()->SetActive(sponsor != nullptr);
    if (!sponsor)
        return;
    _imgSponsor->SetSprite(sponsor->Texture);
    const auto sponsors = Client::ConfigLocator::BorrowTypedConfig<Shared::Messages::Configs::SponsorsConfig>();
    const auto contract = sponsors ? sponsors->GetSponsor(sponsorId) : nullptr;
    _hsvSponsorFrame->SetEnabled(!contract || !contract->IsPremium);
}

void PVEPlayerMonitorSlot::ShowExtraEffect(ExtraEffectType type)
{
    if (const auto* setup = LocalConfigHolder::Default().VisualItemsConfig->GetSetupForExtraEffect(type))
        if (_extraEffectHolder)
            _extraEffectHolder->AddTurnExtraEffect(setup->Icon);
}

void PVEPlayerMonitorSlot::ResetState()
{
    if (_extraEffectHolder)
        _extraEffectHolder->ClearTurnEffects();
}

void PVEPlayerMonitorScreen::SwitchState(bool isEnabled)
{
    Owner()->SetActive(isEnabled);
    Bind();
}

void PVEPlayerMonitorScreen::SetExtraEffectHelper(Gameplay::ExtraEffectHelper& extraEffectHelper)
{
    _extraEffectHelper = extraEffectHelper;
    Bind();
}

void PVEPlayerMonitorScreen::Bind()
{
    _subscriptions.Clear();
    if (_extraEffectHelper && Owner()->IsActive())
        ::Bind(_subscriptions, _extraEffectHelper->EffectType(), {*this, &PVEPlayerMonitorScreen::OnEffect});
}

void PVEPlayerMonitorScreen::OnEffect(const ExtraEffectType& type)
{
    if (type != ExtraEffectType::None)
        _playerSlot->ShowExtraEffect(type);
}

} // namespace UISystem

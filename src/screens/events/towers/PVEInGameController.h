/*
 * Declares the view and the controller of the screen on which a tower match is played. The
 * controller implements IInGameController by handing out references to the parts of its view, and
 * adds access to the pin and player monitors. By itself it reacts only to the settings button and
 * to the end of aiming; the wish to leave is passed on through the action that the settings own.
 */
#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "lane/control/SlingshotModule.h"
#include "screens/events/towers/PVEMonitors.h"
#include "screens/match/InGameController.h"
#include "screens/match/MatchSettings.h"

namespace UISystem {

class PVEInGameView final : public BaseView {
public:
    Engine::Ref<Gameplay::SlingshotModule> _slingshotModule;
    Engine::Ref<BallSelectMenu> _ballSelectModule;
    Engine::Ref<ExtraEffectFXHolder> _extraEffectFXHolder;
    Engine::Ref<PVEPinMonitorScreen> _pinMonitor;
    Engine::Ref<PVEPlayerMonitorScreen> _playerMonitor;
    Engine::Ref<InGameAnimator> _inGameAnimator;
    Engine::Ref<UIButton> _settingsBtn;
    Engine::Ref<SoundBehaviour> _soundBehaviour;

    FIELDS(FIELDS_OF(BaseView), FIELD(_slingshotModule), FIELD(_ballSelectModule), FIELD(_extraEffectFXHolder),
           FIELD(_pinMonitor), FIELD(_playerMonitor), FIELD(_inGameAnimator), FIELD(_settingsBtn),
           FIELD(_soundBehaviour))
};

/// The screen while a floor of a tower is played. Whoever leads the match works its parts.
class PVEInGameController final : public WindowController<PVEInGameView>, public IInGameController {
public:
    explicit PVEInGameController(Client::CoreLoop::CoreServices& services);

    /// Tells that the player is sure about leaving.
    Engine::Action<>& OnMatchLeave() { return _settings.OnMatchLeave; }

    Gameplay::SlingshotModule& SlingshotModule() override { return *LocalView()->_slingshotModule; }
    // The return type needs its namespace, because the method has the same name as the type and
    // hides it within the class.
    UISystem::BallSelectMenu& BallSelectMenu() override { return *LocalView()->_ballSelectModule; }
    UISystem::ExtraEffectFXHolder& ExtraEffectFXHolder() override { return *LocalView()->_extraEffectFXHolder; }
    UISystem::InGameAnimator& InGameAnimator() override { return *LocalView()->_inGameAnimator; }
    PVEPinMonitorScreen& PinMonitor() { return *LocalView()->_pinMonitor; }
    PVEPlayerMonitorScreen& PlayerMonitor() { return *LocalView()->_playerMonitor; }

    void StartGame();

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    // Switches the ball menu off once the aim is done. This class does not switch it on again;
    // that is left to the code that uses BallSelectMenu().
    void OnAimEnded() { BallSelectMenu().SwitchState(false); }

    MatchSettings _settings;
};

} // namespace UISystem

#include "screens/match/hud/TurnNotifier.h"

#include "core/data/Localization.h"
#include "engine/base/Utf.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/Vibration.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/Touchable.h"

using Client::Localization;

namespace UISystem {

void TurnNotifier::SetupNicks(std::string_view playerNick, std::string_view opponentNick)
{
    _lbPlayerTurn->SetText(Localization::Format("PvpIngameNameYourTurn", Engine::OneLine(playerNick)));
    _lbOpponentTurn->SetText(Localization::Format("PvpIngameNamesTurn", Engine::OneLine(opponentNick)));
}

void TurnNotifier::SwitchState(bool isEnabled)
{
    Owner()->SetActive(isEnabled);
    _touchable->SetEnabled(isEnabled);
}

void TurnNotifier::SwitchPinLayoutPreview(bool shouldShowPinLayoutPreview)
{
    _playerPinPreview->SwitchState(shouldShowPinLayoutPreview);
    _opponentPinPreview->SwitchState(shouldShowPinLayoutPreview);
}

void TurnNotifier::SetupPinLayout(std::string_view pinLayoutName, std::string_view pinLayout)
{
    _playerPinPreview->SetupPinLayout(pinLayoutName, pinLayout, /*isPlayer=*/true);
    _opponentPinPreview->SetupPinLayout(pinLayoutName, pinLayout, /*isPlayer=*/false);
    _playerPinPreview->SetupPins({});
    _opponentPinPreview->SetupPins({});
}

void TurnNotifier::SwitchToPlayerTurn(Engine::Action<> touchableCallback, Engine::Action<> hidedCallback)
{
    Show(/*isPlayer=*/true, std::move(touchableCallback), std::move(hidedCallback));
}

void TurnNotifier::SwitchToOpponentTurn(Engine::Action<> callback, Engine::Action<> hidedCallback)
{
    Show(/*isPlayer=*/false, std::move(callback), std::move(hidedCallback));
}

void TurnNotifier::Show(bool isPlayer, Engine::Action<> touchableCallback, Engine::Action<> hideCallback)
{
    _touchableCallback = std::move(touchableCallback);
    _hideCallback = std::move(hideCallback);
    _isPlayer = isPlayer;
    _playerTween->Owner()->SetActive(isPlayer);
    _opponentTween->Owner()->SetActive(!isPlayer);
    SwitchState(true);
    StopWaitingForEnd();
    Tween().Restart();
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Schedule({*this, &TurnNotifier::OnTouchable}, _touchableDelay);
    scheduler.Schedule({*this, &TurnNotifier::Hide}, _hideDelay);
}

void TurnNotifier::OnTouchable()
{
    _touchable->SetEnabled(false);
    std::exchange(_touchableCallback, {})();
}

void TurnNotifier::Hide()
{
    Tween().Rewound.Add({*this, &TurnNotifier::OnHidden});
    Tween().PlayBackwards();
}

void TurnNotifier::StopWaitingForEnd()
{
    _playerTween->Rewound.Remove({*this, &TurnNotifier::OnHidden});
    _opponentTween->Rewound.Remove({*this, &TurnNotifier::OnHidden});
}

void TurnNotifier::OnHidden()
{
    StopWaitingForEnd();
    std::exchange(_hideCallback, {})();
    SwitchState(false);
}

void TurnNotifier::OnDisabled()
{
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Unschedule({*this, &TurnNotifier::OnTouchable});
    scheduler.Unschedule({*this, &TurnNotifier::Hide});
}

// --- A tap at the wrong time

void OpponentTurnController::OnCreated()
{
    _initialColor = _image->Color();
    _button->Command().OnClick.Add([this](UIButton&) { OnClick(); });
    _doTweenAnimation->Completed.Add({*this, &OpponentTurnController::OnShown});
    _opponentTurn->SetActive(false);
}

void OpponentTurnController::Activate(bool activate)
{
    _isActive = activate;
    _touchable->SetEnabled(activate);
    _button->Owner()->SetActive(activate);
}

void OpponentTurnController::OnClick()
{
    if (!_isActive)
        return;
    _opponentTurn->SetActive(true);
    _doTweenAnimation->Restart();
    Vibration::Taptic(Engine::HapticPreset::Failure);
}

void OpponentTurnController::OnShown()
{
    _image->SetColor(_initialColor);
    _opponentTurn->SetActive(false);
}

} // namespace UISystem

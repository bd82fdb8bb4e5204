#include "screens/match/InGameController.h"

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/ClientAnalytic.h"
#include "screens/system/BaseAlertWindowController.h"
#include "screens/system/SettingsController.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;

namespace UISystem {

InGameController::InGameController(size_t playersCount, Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _playersCount(playersCount)
    , _settingsController(std::make_shared<SettingsController>(services, /*inMetaState=*/false))
{
    _settingsController->OnMatchLeavePressed.Add({*this, &InGameController::OnBtnLeavePressedInSettings});
}

void InGameController::OnWindowDidShow()
{
    InGameView& view = *LocalView();
    SwitchProfileAvailable(false);
    SwitchOpponentTurn(false);
    _subscriptions.Add(view.SettingsBtn->Command().OnClick, {*this, &InGameController::ShowSettings});
    _subscriptions.Add(view.SkipReplayButton->Command().OnClick, {*this, &InGameController::OnSkipReplayPressed});
    _subscriptions.Add(view.SlingshotModule->OnAimEnded, {*this, &InGameController::OnAimEnded});
}

void InGameController::ScoreState()
{
    BallSelectMenu().SwitchBallSelect(false);
    LocalView()->SkipReplayButton->Owner()->SetActive(false);
}

void InGameController::StartGame()
{
    InGameAnimator().PlayShowAnimation();
    LocalView()->SoundBehaviour->Play(SoundTypes::IngameWelcome);
}

void InGameController::TurnStarted(bool isPlayerTurn)
{
    LocalView()->SoundBehaviour->Play(isPlayerTurn ? SoundTypes::PlayerTurn : SoundTypes::OpponentTurn);
    const bool canSkip = !isPlayerTurn && ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer;
    LocalView()->SkipReplayButton->Owner()->SetActive(canSkip);
}

void InGameController::OnAimEnded()
{
    BallSelectMenu().SwitchState(false);
    PlayerMonitor().StopTimer();
}

void InGameController::OnSkipReplayPressed(UIButton& button)
{
    button.Owner()->SetActive(false);
    const Engine::Action<> skip = OnSkipPress;
    skip();
}

// --- Leaving

void InGameController::ShowSettings(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("match_settings",
                                          {{"room_id", _services.PlayerData().LastMatchData().LastPlayedRoomId}});
    WindowsPool::Instance().ShowWindow(_settingsController, WindowLayer::High);
}

void InGameController::OnBtnLeavePressedInSettings(SettingsController& /*settings*/)
{
    const auto question =
        std::make_shared<BaseAlertWindowController>("", Localization::GetTranslation("LeaveMatchPopUpAreYouSureLeave"));
    using enum BaseAlertWindowController::HSVButtonType;
    question->AddButton(Green, Localization::GetTranslation("ButtonPlay"), {*this, &InGameController::CloseQuestion});
    question->AddButton(Red, Localization::GetTranslation("ButtonLeave"), {*this, &InGameController::LeaveMatch});
    _leaveQuestion = question;
    WindowsPool::Instance().ShowWindow(question, WindowLayer::Blocker);
}

void InGameController::CloseQuestion()
{
    if (const auto question = std::exchange(_leaveQuestion, nullptr))
        WindowsPool::Instance().HideWindow(question);
}

void InGameController::LeaveMatch()
{
    CloseQuestion();
    const Engine::Action<> leave = OnMatchLeave;
    leave();
    _settingsController->HideWindow();
}

} // namespace UISystem

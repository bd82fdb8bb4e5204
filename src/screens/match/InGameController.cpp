#include "screens/match/InGameController.h"

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/ClientAnalytic.h"

namespace UISystem {

InGameController::InGameController(size_t playersCount, Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _playersCount(playersCount)
    , _settings(services, Client::Vocabulary::LEAVE_GAME_LOC_KEY)
{
    _settings.OnMatchLeave = [this] {
        const Engine::Action<> leave = OnMatchLeave;
        leave();
    };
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

void InGameController::ShowSettings(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("match_settings",
                                          {{"room_id", _services.PlayerData().LastMatchData().LastPlayedRoomId}});
    _settings.Show();
}

} // namespace UISystem

/*
 * Drives the match screen through its view. Showing the window puts the parts into their hidden
 * pose and wires the buttons; the calls that follow play the intro, mark whose turn it is and
 * clear away what belongs to a throw. They dereference the local view, so they need one to be
 * there. Settings and profiles open as windows of their own above the match, and both close when
 * this one hides.
 */
#include "screens/match/InGameController.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "engine/motion/Animator.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/ClientAnalytic.h"
#include "screens/profile/ProfileMenuController.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

void InGameAnimator::SwitchFPTableState(bool isShowed, bool animated)
{
    if (!_playerFPTableAnimator)
        return;
    // Without animation the current state is replayed from one of its ends, so that the table
    // stands there at once: normalized time 1 is the shown end, 0 the hidden one.
    PlayToEnd(*_playerFPTableAnimator, "FPSpeedMultiplier", isShowed);
    if (!animated)
        _playerFPTableAnimator->Play(_playerFPTableAnimator->CurrentState().NameHash, 0, isShowed ? 1.0f : 0.0f);
}

InGameController::InGameController(size_t playersCount, Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _playersCount(playersCount)
    , _settings(services, Client::Vocabulary::LEAVE_GAME_LOC_KEY)
    , _profileController(std::make_shared<ProfileMenuController>(services))
{
}

void InGameController::OnWindowDidShow()
{
    InGameView& view = *LocalView();
    view.InGameAnimator->Hide();
    // Taps on players tell nothing until whoever leads the match allows it.
    SwitchProfileAvailable(false);
    SwitchOpponentTurn(false);
    _subscriptions.Add(view.SettingsBtn->Command().OnClick, {*this, &InGameController::ShowSettings});
    _subscriptions.Add(view.SkipReplayButton->Command().OnClick, {*this, &InGameController::OnSkipReplayPressed});
    _subscriptions.Add(view.SlingshotModule->OnAimEnded, {*this, &InGameController::OnAimEnded});
    _subscriptions.Add(view.PlayerMonitor->OnProfileClick, {*this, &InGameController::HandleProfileClicked});
}

void InGameController::OnWindowWillHide()
{
    // Everything that was opened over the match closes with it, as there is nothing left to leave.
    _settings.Hide();
    // This also takes back the permission, so a late tap on a player cannot open the profile
    // again.
    SwitchProfileAvailable(false);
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
    // The state is set on every turn, so a button left over from the opponent's throw vanishes
    // when the player's turn begins.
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
    // The button goes first, so that a second tap cannot skip twice.
    button.Owner()->SetActive(false);
    // The copy keeps the callable alive if the listener reassigns `OnSkipPress` or lets go of this
    // controller while it runs.
    const Engine::Action<> skip = OnSkipPress;
    skip();
}

void InGameController::SwitchProfileAvailable(bool canShowProfile)
{
    _canShowProfile = canShowProfile;
    if (!canShowProfile)
        WindowsPool::Instance().HideWindow(_profileController);
}

void InGameController::HandleProfileClicked(const std::string& playerId)
{
    // Entries may be null, and the search passes over them, so the double dereference below
    // reaches a real player.
    const auto player =
        std::ranges::find_if(_shortPlayerDatas, [&](const auto& data) { return data && data->PlayerId == playerId; });
    if (!_canShowProfile || player == _shortPlayerDatas.end())
        return;
    WindowsPool::Instance().ShowWindow(_profileController, WindowLayer::High);
    _profileController->ShowProfile(**player, ProfileMenuController::ProfileShowSource::ingame,
                                    ProfileViewType::ViewOnly);
}

void InGameController::ShowSettings(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("match_settings",
                                          {{"room_id", _services.PlayerData().LastMatchData().LastPlayedRoomId}});
    _settings.Show();
}

} // namespace UISystem

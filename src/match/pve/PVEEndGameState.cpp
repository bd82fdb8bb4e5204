/*
 * Takes a tower match from its end to the main menu or back into play. Entering stops the throw,
 * schedules the pose and the result, and registers the network handlers; ShowPostGameWindow then
 * splits the way. A win waits for both the tower animation and the reward answer before the chest
 * opens. A loss leads to the last-chance window, where the player restarts or gives up, with an ad
 * possible on the way out. On exit, _isGameRestarted decides whether play starts again or the
 * physics and the network router are taken down.
 */
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundManager.h"
#include "integrations/AdIntegration.h"
#include "match/pve/PVEGameStates.h"
#include "match/states/GameStates.h"
#include "model/entities/Entities.h"
#include "model/fame/FameMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/events/PlayerFame.h"
#include "screens/events/towers/PVEPostgameLastChanceController.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;
using Shared::Messages::ErrorResponse;
using Shared::Messages::Entities::ChestItem;
using namespace Shared::Messages::Fame;
using namespace UISystem;

namespace Gameplay {

void PVEEndGameState::OnEnter()
{
    // A restarted match can end here again, so nothing from the earlier end may remain: an old
    // response would show the reward too early, and an old _isLooseTracked would stand for a
    // notice that has not been answered yet.
    _pveRewardResponse.reset();
    _isGameRestarted = _isLooseTracked = _isTowerShown = false;

    UISystem::PVEInGameController& hud = _context.PVEInGameController();
    hud.ExtraEffectFXHolder().StopFullScreenFX();
    _context.PinBehaviourModule().OnEndThrow();
    _context.PinBehaviourModule().Reset();
    hud.SlingshotModule().SwitchState(false);
    hud.InGameAnimator().PlayHideAnimation();
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Schedule({*this, &PVEEndGameState::ShowPose}, EndGameState::DELAY_BEFORE_POSE);
    // Both delays are counted from the entry, not one after the other.
    scheduler.Schedule({*this, &PVEEndGameState::ShowPostGameWindow}, EndGameState::DELAY_BEFORE_RESULT);

    Network::NetworkLayer& network = _context.Services().NetworkLayer();
    // The handlers are in place before ShowPostGameWindow sends its requests, so no answer can
    // come too early for them.
    network.RegisterHandler<GetPveLevelRewardResponse>({*this, &PVEEndGameState::OnPveLevelRewardResponse});
    network.RegisterHandler<OnPveLooseResponse>({*this, &PVEEndGameState::OnLooseTracked});
    network.RegisterHandler<ErrorResponse>({*this, &PVEEndGameState::OnErrorResponse});
}

void PVEEndGameState::ShowPostGameWindow()
{
    Gameplay::PVEMatchModule& rules = _context.PVEMatchModule();
    PVEIngameTowerController& tower = _context.PVEIngameTowerController();
    Network::NetworkLayer& network = _context.Services().NetworkLayer();
    _context.Scene().GameAnimationController->ShowEndGame();
    WindowsPool::Instance().HideWindow(_context.Window());

    if (rules.IsWon()) {
        const auto request = std::make_shared<GetPveLevelRewardRequest>();
        request->PveLevel = rules.PVELevel()->PVELevelId;
        request->FameStep = rules.FameStepId();
        request->FameLevel = rules.FameLevelId();
        network.Send(request);
        // Kept so that OnErrorResponse can tell a failure of this request from the errors of
        // others.
        _rewardRequestId = request->RequestId;
        // The callback is set before the animation starts, so that its end is not missed.
        _context.ShowTower({*this, &PVEEndGameState::HandleCompleteTowerAnimationEnded});
        return tower.CompleteTower();
    }
    // A player who leaves sends no notice of the loss, and goes to the main menu once the tower
    // animation has ended.
    if (!rules.IsPlayerLeave()) {
        const auto notice = std::make_shared<OnPveLooseRequest>();
        notice->PveLevel = rules.PVELevel()->PVELevelId;
        network.Send(notice);
    }
    _context.ShowTower({*this, &PVEEndGameState::HandleFailTowerAnimationEnded});
    if (rules.CompletedFrames() == 0)
        tower.SetupTower(); // A player who leaves while the lane is introduced has not seen the tower yet.
    tower.FailFrame(rules.CompletedFrames(), rules.IsPlayerLeave());
}

// --- Won

void PVEEndGameState::HandleCompleteTowerAnimationEnded()
{
    // The animation and the answer may finish in either order. Each one records itself first, and
    // whichever comes second shows the reward.
    _isTowerShown = true;
    if (_pveRewardResponse)
        ShowPVEReward();
}

void PVEEndGameState::OnPveLevelRewardResponse(const std::shared_ptr<RewardResponse>& response)
{
    // Only the first answer counts, so a repeated response or a late error cannot open the reward
    // twice.
    if (_pveRewardResponse)
        return;
    _pveRewardResponse = response;
    if (_isTowerShown)
        ShowPVEReward();
}

void PVEEndGameState::OnErrorResponse(const std::shared_ptr<ErrorResponse>& response)
{
    // A failed reward request is treated as an answer without a chest. The player then still gets
    // from the tower to the main menu instead of waiting for good.
    if (response->RequestId == _rewardRequestId)
        OnPveLevelRewardResponse(std::make_shared<RewardResponse>());
}

void PVEEndGameState::ShowPVEReward()
{
    GoOn(_context.PVEIngameTowerController().IsAdOnWinWatched(), {*this, &PVEEndGameState::ShowPveWinChest});
}

void PVEEndGameState::ShowPveWinChest()
{
    // The cast gives null for a missing entity as well as for one that is not a chest, and both
    // lead straight to the main menu.
    const auto chest = std::dynamic_pointer_cast<ChestItem>(_pveRewardResponse->AddedEntity);
    if (!chest)
        return _context.OnMainMenu();
    const ChestOpenHelper helper(_context.Services());
    ChestOpenExtraData data;
    data.AnalyticData = helper.ChestAnalytics(chest->TemplateId, "pve");
    data.IsAtResult = true;
    data.SelectedSponsorId =
        Client::PlayerFame::SelectedSponsor(_context.Services().PlayerData(), _context.PVEMatchModule().FameLevelId());
    helper.OpenChest(chest, data, {_context, &PVEGameStateMachine::OnMainMenu});
}

// --- Lost

void PVEEndGameState::OnLooseTracked(const std::shared_ptr<Shared::Messages::Fame::OnPveLooseResponse>&)
{
    _isLooseTracked = true;
}

void PVEEndGameState::HandleFailTowerAnimationEnded()
{
    Gameplay::PVEMatchModule& rules = _context.PVEMatchModule();
    if (rules.IsPlayerLeave())
        return _context.OnMainMenu();
    const PVEFrame& frame = *rules.CurrentFrame();
    // A ThrowCount of 0 means that throws cannot run out. With a ThrowCount of 3, three completed
    // throws give the text about shots, while two give the one about time.
    const bool isOutOfShots = frame.ThrowCount > 0 && frame.ThrowCount == rules.FrameCompletedThrows();
    _lastChanceController = std::make_shared<PVEPostgameLastChanceController>(
        _context.Services(), rules,
        Localization::GetTranslation(isOutOfShots ? "PveLosePopUpOutOfShots" : "PveLosePopUpOutOfTime"));
    _lastChanceController->OnRestart = {*this, &PVEEndGameState::OnRestartLevel};
    _lastChanceController->OnGiveUP = {*this, &PVEEndGameState::OnGiveUp};
    // The window that tells of a lost line lies above it: whoever has paid is not to leave before the answer.
    WindowsPool::Instance().ShowWindow(_lastChanceController, WindowLayer::High);
}

void PVEEndGameState::OnRestartLevel()
{
    Gameplay::PVEMatchModule& rules = _context.PVEMatchModule();
    // Must be set before the state is left, because OnExit reads it to keep the match alive.
    _isGameRestarted = true;
    _context.MatchSubject().OnMatchStart();
    rules.Reset();
    WindowsPool::Instance().ShowWindow(_context.Window(), WindowLayer::Default);
    _context.Scene().IngameFXManager->StopBallTrailFX();
    _context.ShowTower({*this, &PVEEndGameState::HandleTowerStartAnimationEnded});
    // The completed frames are read after the reset, so the tower rewinds to where the rules now
    // stand.
    _context.PVEIngameTowerController().RewindTower(rules.CompletedFrames());

    const auto* room = Client::LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(_context.RoomData().RoomId);
    // If the room has no visual data, the music is left as it is.
    if (room)
        SoundManager::Instance()->PlayMusic(room->RoomMusic.AudioClip, SoundTypes::RoomMusic, room->MusicVolume,
                                            /*loop=*/true);
}

void PVEEndGameState::HandleTowerStartAnimationEnded()
{
    // Also clears the tower's callback, so a later animation cannot switch the state again.
    _context.HideTower();
    _context.SwitchState(InGameState::Turn);
}

void PVEEndGameState::OnGiveUp()
{
    using Shared::Messages::Placements::Configs::PlacementId;
    constexpr PlacementId COMPENSATION = PlacementId::PveLooseCompensation;
    Client::CoreLoop::CoreServices& services = _context.Services();
    // The compensation needs both an answer to the loss notice and an ad that can be offered. If
    // either is lacking, giving up ends the match at once.
    if (!_isLooseTracked || !services.AdIntegration().CanOfferReward(COMPENSATION))
        return _context.OnMainMenu();
    CloseLastChance();
    // Until now the callback is the one for the failed tower, which would open the last-chance
    // window again when the ad animation ends.
    _context.PVEIngameTowerController().OnAnimationEnded = {*this, &PVEEndGameState::HandleAdOnLoseAnimationEnded};
    _context.PVEIngameTowerController().ShowAdOnLose();
}

void PVEEndGameState::HandleAdOnLoseAnimationEnded()
{
    GoOn(_context.PVEIngameTowerController().IsAdOnLoseWatched(), {_context, &PVEGameStateMachine::OnMainMenu});
}

void PVEEndGameState::GoOn(bool hasWatchedAd, const Engine::Action<>& next)
{
    using Shared::Messages::Placements::Configs::PlacementId;
    // Clearing first keeps a single follow-up step, even if GoOn runs more than once.
    _interstitial.OnInterstitialFlowEnded.Clear();
    _interstitial.OnInterstitialFlowEnded.Add(next);
    // A player who has already watched an ad is not shown an interstitial. When none is shown, the
    // next step runs right here; otherwise it waits for the end of the interstitial.
    if (hasWatchedAd || !_interstitial.TryShowInterstitial(PlacementId::InterstitialPvePostmatch))
        next();
}

void PVEEndGameState::CloseLastChance()
{
    // The member is emptied before the window is touched, so a nested call finds null and stops,
    // while the local pointer keeps the window alive.
    const auto window = std::exchange(_lastChanceController, nullptr);
    if (!window)
        return;
    // The callbacks go before the window is hidden, so closing it cannot count as a restart or as
    // giving up.
    window->OnRestart = {};
    window->OnGiveUP = {};
    WindowsPool::Instance().HideWindow(window);
}

void PVEEndGameState::OnExit()
{
    Network::NetworkLayer& network = _context.Services().NetworkLayer();
    // Handlers are removed on both ways out, so a late answer does not reach a state that has
    // ended.
    network.UnRegisterAllHandlers(this);
    _interstitial.OnInterstitialFlowEnded.Clear();
    CloseLastChance();
    // After a restart the same match goes on, so the physics and the network router must stay.
    if (_isGameRestarted)
        return _context.PVEInGameController().StartGame();
    // If the state is left before the delays are over, the pose or the result window would
    // otherwise still come up.
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _context.Scene().TrajectoryPredictionManager->UnloadPhysics();
    network.ResetRouter();
}

} // namespace Gameplay

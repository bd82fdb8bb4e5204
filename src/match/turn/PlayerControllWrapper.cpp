/*
 * Leads the player's own throw through the turn's state machine and records it for the match.
 * Start connects the slingshot, the physics events, the ball menu and the effects as senders to
 * the recorder; Throw shows the label, after which the recording and the aiming begin. The state
 * machine reports the release and later the end of the turn, on which the stored callback is
 * called. Without replay objects there is no recorder, and the throw runs without being recorded.
 */
#include "match/turn/PlayerControllWrapper.h"

#include <limits>

#include "core/data/PlayerData.h"
#include "match_rules/Replays.h"
#include "network/NetworkLayer.h"

namespace Replays = Shared::Messages::Replays;

namespace Gameplay {

PlayerControllWrapper::PlayerControllWrapper(const TurnParts& parts)
    : _parts(parts)
    , _turnStateMachine(parts)
{
    if (_parts.ReplayObjects)
        _replayRecorder = std::make_unique<Replayer::ReplayRecorder>(_parts.Services.PlayerData().PlayerId().Get(),
                                                                     _parts.ReplayObjects);
    _turnStateMachine.OnThrowEnded.Add({*this, &PlayerControllWrapper::OnThrowEnded});
    _turnStateMachine.OnTurnEnded.Add({*this, &PlayerControllWrapper::OnTurnEnded});
}

void PlayerControllWrapper::SetTutorialStage(Tutorial::TutorialStage stage)
{
    using Tutorial::TutorialStage;
    // In these stages the largest float stands in for the duration, so the limit is not reached in
    // practice. Other stages leave the duration as it is.
    if (stage == TutorialStage::First || stage == TutorialStage::Second || stage == TutorialStage::Eight)
        _turnStateMachine.TurnDuration = std::numeric_limits<float>::max();
}

void PlayerControllWrapper::Start(const PlayerFrameData& playerFrameData)
{
    _playerFrameData = playerFrameData;
    _parts.StateContext.CurrentFrame = playerFrameData.Frame;
    _parts.StateContext.CurrentThrow = playerFrameData.Throw;
    _parts.StateContext.PinLayout = playerFrameData.PinLayout;
    _parts.Scene.FollowController->OnPlayerTurn();
    _parts.Hud.SwitchOpponentTurn(false);
    if (!_replayRecorder)
        return;
    // Start only adds to these connections and Stop clears them, so each Start needs its Stop;
    // otherwise the senders would be connected twice at the next throw.
    _replayCommandProvider.AddSender(_parts.Hud.SlingshotModule());
    _replayCommandProvider.AddSender(_parts.PhysicSubject);
    _replayCommandProvider.AddSender(_parts.Hud.BallSelectMenu());
    _replayCommandProvider.AddSender(_parts.EffectHelper);
    _replayCommandProvider.AddReceiver(*_replayRecorder);
}

void PlayerControllWrapper::Throw(Engine::Action<> onThrowEnded, bool showTurnLabel)
{
    _parts.Hud.SwitchProfileAvailable(false);
    _turnStateMachine.SwitchState(TurnState::Init, /*force=*/true);
    _parts.Analytics.UpdateThrowIndex(_playerFrameData.Frame, _playerFrameData.Throw);
    if (_replayRecorder) {
        _replayRecorder->Prepare();
        _replayRecorder->SetTurnInfo(_playerFrameData.Frame, _playerFrameData.Throw);
        _replayRecorder->SetPinLayout(_playerFrameData.PinLayout);
    }
    _onTurnEnded = std::move(onThrowEnded);
    _parts.Hud.SlingshotModule().SwitchBallSetupControlsForPlayerTurn(true);
    _parts.Hud.SlingshotModule().SwitchHelpHand(true);
    if (!showTurnLabel)
        return OnTurnLabelShowed();
    _parts.EmojiChat.OnTurnNotifierLabelChanged(true);
    _parts.Hud.TurnNotifier().SwitchToPlayerTurn({*this, &PlayerControllWrapper::OnTurnLabelShowed},
                                                 {*this, &PlayerControllWrapper::OnTurnLabelHided});
}

void PlayerControllWrapper::OnTurnLabelShowed()
{
    _parts.Hud.SwitchProfileAvailable(true);
    // The recorder runs before the Throw state is entered, so that what this state sets off on
    // entry is already recorded.
    if (_replayRecorder)
        _replayRecorder->Record();
    _turnStateMachine.SwitchState(TurnState::Throw);
}

void PlayerControllWrapper::OnThrowEnded()
{
    if (!_replayRecorder)
        return;
    // Whether the throw was perfect and which ball was used are known only at the release, so they
    // are added here and not in Throw.
    _replayRecorder->SetPerfectThrow(_parts.Hud.SlingshotModule().ThrowStatus().Get() == SlingshotThrowStatus::Perfect);
    _replayRecorder->SetThrowInfo(_selectedBallID);
    _replayRecorder->Throw();
}

void PlayerControllWrapper::OnTurnEnded()
{
    const auto replay = _replayRecorder ? _replayRecorder->GetReplayData() : nullptr;
    _parts.Hud.SwitchProfileAvailable(false);
    // The number of fallen pins is the difference between the racks at the start and at the end:
    // 10 standing before and 3 after give 7. Without a recording it is -1, which sets it apart
    // from a throw that hit nothing.
    _parts.Analytics.SetPinDown(
        replay ? Replays::GetStartPinsUnIndices(*replay).Count() - Replays::GetEndPinsUpIndices(*replay).Count() : -1);
    // The call goes through a copy, because the callback may lead to the next Throw, which
    // replaces _onTurnEnded while it is still running.
    const Engine::Action<> ended = _onTurnEnded;
    ended();
}

std::shared_ptr<ReplayTurnData> PlayerControllWrapper::GetReplay()
{
    if (!_replayRecorder)
        return nullptr;
    const auto replay = _replayRecorder->GetReplayData();
    Replays::SerializeInternals(*replay, Network::NetworkLayer::SerializerInstance());
    return replay;
}

void PlayerControllWrapper::Stop()
{
    ++_parts.StateContext.PlayerThrowCount;
    _parts.Hud.SlingshotModule().SwitchState(false);
    _parts.Hud.SwitchOpponentTurn(false);
    if (_replayRecorder) {
        _replayRecorder->Stop();
        // The senders are cut off before the switch to Exit, so nothing that happens there reaches
        // the recorder.
        _replayCommandProvider.Clear();
    }
    _turnStateMachine.SwitchState(TurnState::Exit);
}

void PlayerControllWrapper::FixedUpdate(float fixedDeltaTime)
{
    if (_replayRecorder)
        _replayRecorder->Update(fixedDeltaTime);
}

} // namespace Gameplay

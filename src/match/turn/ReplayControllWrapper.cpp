/*
 * Plays an opponent's recorded throw as if it happened live. It is the mirror of
 * PlayerControllWrapper: here the replay player is the sender, and the slingshot, the physics
 * events, the ball menu and the effects receive. A replay that is not there yet is waited for in
 * Update, up to the length of a turn. When the replay player stops, the stored callback ends the
 * throw, and GetReplay gives the recording to the match or makes one up from the score.
 */
#include "match/turn/ReplayControllWrapper.h"

#include "core/data/GameParameters.h"
#include "core/tutorial/TutorialModule.h"
#include "integrations/ClientAnalytic.h"
#include "match_rules/PinLayoutHelper.h"
#include "match_rules/Replays.h"
#include "model/match/Constants.h"
#include "model/match/PinLayouts.h"

using namespace Shared::Messages;

namespace Gameplay {

void ReplayControllWrapper::Start(const PlayerFrameData& playerFrameData)
{
    _playerFrameData = playerFrameData;
    UISystem::InGameController& hud = _context.InGameController();
    _context.Scene().FollowController->OnOpponentTurn();
    // The connections are cleared before emplace destroys the former replay player, so the
    // provider is not left with a sender that no longer exists.
    _replayCommandProvider.Clear();
    _replayPlayer.emplace(_context.ReplayObjectProvider());
    _replayCommandProvider.AddSender(*_replayPlayer);
    _replayCommandProvider.AddReceiver(hud.SlingshotModule());
    _replayCommandProvider.AddReceiver(_physicSubject);
    _replayCommandProvider.AddReceiver(hud.BallSelectMenu());
    _replayCommandProvider.AddReceiver(_context.ExtraEffectHelper());
    hud.SwitchOpponentTurn(true);
}

void ReplayControllWrapper::Throw(Engine::Action<> onThrowEnded, bool showTurnLabel)
{
    UISystem::InGameController& hud = _context.InGameController();
    ObjectHolder& scene = _context.Scene();
    hud.SwitchProfileAvailable(false);
    _watch.Begin(*scene.Ball);
    _onThrowEnded = std::move(onThrowEnded);
    // The replay may be null here. The throw is set up all the same, and Update looks for the
    // replay again later.
    const auto replay = _context.ClientMatchModule().GetReplayFor(_playerFrameData);
    _replayPlayer->SetReplay(replay);
    _subscriptions.Add(_replayPlayer->OnPlayerStop, {*this, &ReplayControllWrapper::HandleReplayPlayerStop});

    hud.SlingshotModule().SwitchState(true);
    hud.SlingshotModule().SwitchBallSetupControlsForPlayerTurn(false);
    hud.SlingshotModule().SwitchHelpHand(false);
    hud.BallSelectMenu().SwitchState(true);
    hud.BallSelectMenu().SwitchBallSelect(true);
    scene.Ball->PutOnStart();
    scene.Ball->SwitchFreeze(true);
    scene.UnitAnimator->ResetUnit();
    PreparePins(replay.get());

    if (showTurnLabel)
        hud.TurnNotifier().SwitchToOpponentTurn({*this, &ReplayControllWrapper::OnTurnLabelShowed}, {});
    else
        OnTurnLabelShowed();
}

void ReplayControllWrapper::PreparePins(const ReplayTurnData* replay)
{
    PinHolder& pins = *_context.Scene().PinHolder;
    const auto standing = replay ? Replays::GetStartPinsUnIndices(*replay) : Shared::List<int32_t>();
    const bool isWhole = replay && Replays::Validate(*replay);
    // The recorded first frame is used only if the whole recording passes the check. Otherwise the
    // rack gets just the layout and the list of standing pins, which is empty without a replay.
    pins.SetUpRack(_playerFrameData.PinLayout, standing, isWhole ? replay->FirstFrame.get() : nullptr);
    pins.FreezePins(); // The recording moves the pins, and not the physics.
}

void ReplayControllWrapper::OnTurnLabelShowed()
{
    // With replays skipped, the throw ends at once by the same path as a replay that has played to
    // its end.
    if (Client::GameParameters::Default().SkipOpponentReplay)
        return HandleReplayPlayerStop();
    _context.InGameController().SwitchProfileAvailable(true);
    if (_replayPlayer->IsValidReplayVersion())
        Play();
    else
        _waitingTime = 0.0f; // The replay may even have come meanwhile.
}

void ReplayControllWrapper::Update(float deltaTime)
{
    _watch.Update();
    if (_spectators)
        _spectators->Update(deltaTime);
    // This asks whether a waiting time is set, not whether it is above zero: a wait that has just
    // begun at 0 goes on.
    if (!_waitingTime)
        return;
    // The line is slow, and it looks as if the opponent took his time.
    *_waitingTime += deltaTime;
    // The wait ends when a full turn has gone by or when the match no longer awaits this replay,
    // be it that it came or that it is given up.
    if (*_waitingTime < Constants::TURN_DURATION && _context.ClientMatchModule().IsReplayAwaited(_playerFrameData))
        return;
    _waitingTime.reset();
    // The rack was set up without this replay, so it is prepared anew, and the opponent's clock
    // starts again from a full turn. Play follows in either case, also when no replay was found.
    if (const auto replay = _context.ClientMatchModule().GetReplayFor(_playerFrameData)) {
        _replayPlayer->SetReplay(replay);
        PreparePins(replay.get());
        _context.InGameController().PlayerMonitor().SwitchToOpponent(Constants::TURN_DURATION);
    }
    Play();
}

void ReplayControllWrapper::Play()
{
    UISystem::InGameController& hud = _context.InGameController();
    ObjectHolder& scene = _context.Scene();
    // The handlers are added before the replay player starts, so that they do not miss its first
    // events.
    _subscriptions.Add(scene.Ball->OnCollisionWithPin, {*this, &ReplayControllWrapper::HandleBallCollisionWithPin});
    _subscriptions.Add(scene.GameAnimationController->OnCameraMovementEnded,
                       {*this, &ReplayControllWrapper::HandleCameraMovementEnded});
    _subscriptions.Add(hud.SlingshotModule().OnBallThrow, {*this, &ReplayControllWrapper::HandleBallThrow});
    _subscriptions.Add(_context.BallSelectModule().OnBallSelected, {*this, &ReplayControllWrapper::HandleBallSelected});
    Bind(_subscriptions, hud.SlingshotModule().Mode(), {*this, &ReplayControllWrapper::HandleSlingshotModeChanged});
    _replayPlayer->Play();
}

void ReplayControllWrapper::FixedUpdate(float fixedDeltaTime)
{
    // There is no replay player before the first Start, and physics steps may already come then.
    if (_replayPlayer)
        _replayPlayer->Update(fixedDeltaTime);
}

void ReplayControllWrapper::HandleReplayPlayerStop()
{
    _spectators.reset();
    // This also drops the subscription to OnPlayerStop, so the later Stop of a throw that has
    // ended does not call back a second time.
    _subscriptions.Clear();
    _context.InGameController().SwitchProfileAvailable(false);
    // A copy is called, because the callback can lead to another Throw, which would replace
    // _onThrowEnded during the call.
    const Engine::Action<> ended = _onThrowEnded;
    ended();
}

void ReplayControllWrapper::Stop()
{
    _spectators.reset();
    _replayPlayer->Stop();
    _waitingTime.reset();
    _subscriptions.Clear();
    _context.Scene().TrajectoryPredictionManager->TrajectoryPredictor().SetTracked(false);
    _context.InGameController().SlingshotModule().SwitchState(false);
    _context.InGameController().SwitchOpponentTurn(false);
    _replayCommandProvider.Clear();
}

// --- What is seen of the throw

void ReplayControllWrapper::HandleBallThrow(Engine::Vector3 /*force*/)
{
    ObjectHolder& scene = _context.Scene();
    _spectators.emplace(scene);
    scene.TrajectoryPredictionManager->TrajectoryPredictor().SetTracked(false);
    // The recorded slingshot supplies the power, which is kept for the first touch of a pin:
    // HandleBallCollisionWithPin passes it on.
    _context.TurnContext().ThrowPower = _context.InGameController().SlingshotModule().SpeedProgress().Get();
    // A ball whose touches nobody listens to rolls without a sound.
    _subscriptions.Add(scene.Ball->OnCollisionWithTrack, {*this, &ReplayControllWrapper::HandleBallCollisionWithTrack});
    _subscriptions.Add(scene.Ball->OnCollisionWithGutter,
                       {*this, &ReplayControllWrapper::HandleBallCollisionWithGutter});
    TrackTutorialStep("release");
}

void ReplayControllWrapper::HandleBallSelected(const Engine::Text& /*ballId*/) { TrackTutorialStep("ball_chose"); }

void ReplayControllWrapper::HandleSlingshotModeChanged(const SlingshotMode& newMode)
{
    if (newMode == SlingshotMode::Ready)
        TrackTutorialStep("drag");
}

void ReplayControllWrapper::TrackTutorialStep(const char* step)
{
    // Steps are counted only in the fifth stage. The release in frame 3, throw 1 is sent as
    // tutor_6_3_1_opp_release.
    if (_context.Services().TutorialModule().IsStageActive(Tutorial::TutorialStage::Fifth))
        _context.Services().ClientAnalytic().TrackEvent(
            Engine::Format("tutor_6_{0}_{1}_opp_{2}", _playerFrameData.Frame, _playerFrameData.Throw, step));
}

void ReplayControllWrapper::HandleBallCollisionWithPin(const Engine::Contact& contact)
{
    // The question has to come before OnPin, which adds the pin to the touched ones; after it no
    // pin would ever be the first. The first pin thus raises both events, and later ones only
    // OnBallHitPin.
    if (_watch.HasTouchedNoPin())
        _physicSubject.OnBallHitFirstPin(_context.TurnContext().ThrowPower);
    _watch.OnPin(contact);
}

void ReplayControllWrapper::HandleBallCollisionWithTrack()
{
    // The ball sounds with its first touch. The recording holds everything else that follows from the touch.
    _context.Scene().Ball->OnCollisionWithTrack.Remove({*this, &ReplayControllWrapper::HandleBallCollisionWithTrack});
}

void ReplayControllWrapper::HandleBallCollisionWithGutter()
{
    // The handler removes itself at the first touch, so a ball that bounces along the gutter is
    // reported once.
    _context.Scene().Ball->OnCollisionWithGutter.Remove({*this, &ReplayControllWrapper::HandleBallCollisionWithGutter});
    _physicSubject.OnBallHitGutter();
}

void ReplayControllWrapper::HandleCameraMovementEnded()
{
    _context.InGameController().ExtraEffectFXHolder().StopSpeedFX();
}

// --- For the score sheet

std::shared_ptr<ReplayTurnData> ReplayControllWrapper::GetReplay()
{
    const auto replay = _replayPlayer->GetStrippedReplayData();
    if (!replay)
        return MakeUpReplay();
    // The id comes from the match's own data for this throw, whatever the recording holds.
    replay->PlayerId = _playerFrameData.PlayerID;
    return replay;
}

// Builds a replay from the score alone, for a throw whose recording is lacking. It holds just a
// first and a last frame, so the number of fallen pins comes out right, but not which pins fell.
std::shared_ptr<ReplayTurnData> ReplayControllWrapper::MakeUpReplay() const
{
    // The names are bound by the order of the members in PlayerFrameData; reordering those would
    // silently change what each name holds.
    const auto& [playerId, frame, number, layout, time] = _playerFrameData;
    int32_t standing = 10;
    int32_t knockedDown = 0;
    const FrameInfo info = _context.ClientMatchModule().GetFrameInfoForFrameThrow(playerId, frame, number);
    for (const ThrowInfo& made : info.ThrowInfos())
        if (made.Type == ThrowInfo::ThrowScoreType::CurrentFrame) {
            // The pins of the throw before are taken off first. For throws of 7 and 2 in this
            // frame, the first leaves standing at 10 and knockedDown at 7, the second makes them 3
            // and 2, so the racks below get 3 pins and 1 pin.
            standing -= knockedDown;
            knockedDown = made.Score;
        }

    const auto positions = PinLayoutHelper::GetPinLayoutPositions(layout);
    const auto rack = [&](int32_t count) {
        const auto pins = std::make_shared<ReplayFrame>();
        // A rack takes the first places of the layout, and never more than the layout has. The
        // index also serves as the object's type, which relies on the pins having the values from
        // 0 upwards in ReplayObjectType.
        for (int32_t i = 0; i < count && i < static_cast<int32_t>(positions.size()); ++i) {
            const Engine::Vector3 place = positions[static_cast<size_t>(i)];
            pins->PositionDatas.push_back({static_cast<ReplayObjectType>(i), {place.x, place.y, place.z}, {0, 0, 0}});
        }
        return pins;
    };
    const auto replay = std::make_shared<ReplayTurnData>(playerId);
    replay->SetTurnInfo(frame, number);
    replay->PinLayout = layout;
    replay->FirstFrame = rack(standing);
    replay->LastFrame = rack(standing - knockedDown);
    return replay;
}

} // namespace Gameplay

/*
 * Plays one throw at a tower by adding the match's rules and pin behaviours to the common throw
 * states. Init prepares the pins, Throw starts the behaviours and tells the rules of start and
 * release, and ThrowResult hands the rules what is left standing. The states keep a reference to
 * the match, which must therefore outlive the machine.
 */
#include "match/pve/PVETurnStateMachine.h"

#include "core/data/PlayerData.h"
#include "match/pve/PVEGameStateMachine.h"
#include "match/turn/LaunchState.h"
#include "match/turn/ThrowResultState.h"

namespace Gameplay {

namespace {

class PVEInitTurnState final : public BaseTurnState {
public:
    PVEInitTurnState(PVETurnStateMachine& context, PVEGameStateMachine& match)
        : BaseTurnState(context)
        , _match(match)
    {
    }

    void OnEnter() override
    {
        PrepareThrow(_context, _match.PVEMatchModule().FramePinUpIndices());
        // Pin types belong to the floor, so the behaviours are prepared anew for each throw,
        // before OnStartThrow sets them going.
        _match.PinBehaviourModule().Prepare(_match.PVEMatchModule().FramePinTypes());
    }

private:
    PVEGameStateMachine& _match;
};

/// The player's throw at a tower, for which only the floor's clock runs.
class PVEThrowState final : public LaunchState {
public:
    PVEThrowState(PVETurnStateMachine& context, PVEGameStateMachine& match)
        : LaunchState(context)
        , _match(match)
    {
    }

    void OnEnter() override
    {
        LaunchState::OnEnter();
        _match.PinBehaviourModule().OnStartThrow();
        _match.PVEMatchModule().OnThrowStart();
        // The monitor follows pin changes only while the throw lasts; OnSettled ends this again.
        _match.PVEInGameController().PinMonitor().SubscribeOnPinStateChange(_match.PinBehaviourModule());
    }

private:
    void OnLetGo() override { _match.PVEMatchModule().OnThrowMaked(); }

    PVEGameStateMachine& _match;
};

class PVEThrowResultState final : public ThrowResultState {
public:
    PVEThrowResultState(PVETurnStateMachine& context, PVEGameStateMachine& match)
        : ThrowResultState(context, {.FellOffY = -3.0f, .SkipWaitingDuration = 1.5f})
        , _match(match)
    {
    }

private:
    /// The faster the ball was, the harder luck tosses the pin.
    float LuckyTossPower() const override
    {
        const float speed = _context.Services.PlayerData().PlayerIngameModel().Speed.Get();
        // The force relative to the player's speed value: a length of 6 at a speed of 8 gives
        // 0.75. A speed of zero or less gives 1, which avoids the division.
        return speed > 0.0f ? _context.Scene.Ball->ThrowForce().Length() / speed : 1.0f;
    }

    void OnSettled() override
    {
        _match.PinBehaviourModule().OnEndThrow();
        _match.PVEInGameController().PinMonitor().UnsubscribeFromPinStateChange();
        // PVEScoreGameState asks the same rules whether the floor is complete, so the pins still
        // up must be reported before it is entered. The behaviours are ended first, so the indices
        // are read after they have finished.
        _match.PVEMatchModule().OnThrowResultEnd(_context.Services.PlayerData().BallModel().TemplateId.Get(),
                                                 _context.Scene.PinHolder->GetPinsUpIndices());
    }

    PVEGameStateMachine& _match;
};

} // namespace

PVETurnStateMachine::PVETurnStateMachine(PVEGameStateMachine& match, Gameplay::PhysicSubject& physicSubject)
    : ThrowMachine({match.Services(), match.Scene(), match.PVEInGameController(), physicSubject, match.TurnContext(),
                    match.BallSelectModule(), match.ExtraEffectHelper()})
{
    AddState(TurnState::Init, std::make_unique<PVEInitTurnState>(*this, match));
    AddState(TurnState::Throw, std::make_unique<PVEThrowState>(*this, match));
    AddState(TurnState::ThrowResult, std::make_unique<PVEThrowResultState>(*this, match));
    // Exit needs nothing of the tower, so the plain base state serves.
    AddState(TurnState::Exit, std::make_unique<BaseTurnState>(*this));
}

} // namespace Gameplay

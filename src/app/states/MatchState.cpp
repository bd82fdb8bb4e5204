/*
 * Owns a match from Begin to OnExit and passes the frame and fixed updates on to it. Outside that
 * span there is no match, and the updates do nothing.
 */
#include "app/states/MatchState.h"

#include "match/MatchMachine.h"

namespace Client::CoreLoop {

MatchState::MatchState(CoreLoopStateMachine& context)
    : CoreState(context)
{
}
// The destructor is defined here because the header only declares MatchMachine, and unique_ptr
// needs the complete type to delete it.
MatchState::~MatchState() = default;

void MatchState::Begin(std::unique_ptr<Gameplay::MatchMachine> match,
                       std::unique_ptr<Gameplay::IEventContext> eventContext)
{
    _match = std::move(match);
    // The event system is set before the start state is chosen.
    _match->SetGameplayEventSystem(std::make_unique<Gameplay::GameplayEventSystem>(std::move(eventContext)));
    _match->SetStartState(Gameplay::InGameState::Prepair);
}

void MatchState::Update(float deltaTime)
{
    if (_match)
        _match->Update(deltaTime);
}

void MatchState::FixedUpdate(float fixedDeltaTime)
{
    if (_match)
        _match->FixedUpdate(fixedDeltaTime);
}

bool MatchState::NeedsLine() const { return !_match || _match->CurrentStateType() == Gameplay::InGameState::End; }

void MatchState::OnExit()
{
    if (_match)
        _match->Clear();
    _match.reset();
}

} // namespace Client::CoreLoop

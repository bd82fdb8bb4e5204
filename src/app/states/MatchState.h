#pragma once

#include <memory>

#include "app/states/CoreState.h"

namespace Gameplay {
class IEventContext;
class MatchMachine;
} // namespace Gameplay
namespace Shared::Messages {
struct MatchSyncResponse;
}

namespace Client::CoreLoop {

/// The states that play a match are entered with this parameter, which tells how the match stands.
using MatchParameters = IParametrizedState<std::shared_ptr<Shared::Messages::MatchSyncResponse>>;

/// Runs a match, whoever throws and whatever is counted.
class MatchState : public CoreState, public MatchParameters {
public:
    explicit MatchState(CoreLoopStateMachine& context);
    ~MatchState() override;

    void OnExit() override;
    void Update(float deltaTime) override;
    void FixedUpdate(float fixedDeltaTime) override;
    /// A match goes on by itself, and tells the server of it later. Only its end waits for an answer.
    bool NeedsLine() const override;

    /// Gives the match, or null outside of one.
    Gameplay::MatchMachine* Match() const { return _match.get(); }

protected:
    /// Begins a match that has all its states, with the context that reactions to its events may touch.
    void Begin(std::unique_ptr<Gameplay::MatchMachine> match, std::unique_ptr<Gameplay::IEventContext> eventContext);
    void LeaveForMenu() { SwitchBehindCover(CoreLoopState::Loading); }

private:
    std::unique_ptr<Gameplay::MatchMachine> _match;
};

} // namespace Client::CoreLoop

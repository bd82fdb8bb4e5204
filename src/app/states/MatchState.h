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

/// Parameters of the states that play a match: how it stands.
using MatchParameters = IParametrizedState<std::shared_ptr<Shared::Messages::MatchSyncResponse>>;

/// Runs a match, whoever throws and whatever is counted.
class MatchState : public CoreState, public MatchParameters {
public:
    explicit MatchState(CoreLoopStateMachine& context);
    ~MatchState() override;

    void OnExit() override;
    void Update(float deltaTime) override;
    void FixedUpdate(float fixedDeltaTime) override;

    /// Null outside of a match.
    Gameplay::MatchMachine* Match() const { return _match.get(); }

protected:
    /// With all its states, and what their reactions to events may touch.
    void Begin(std::unique_ptr<Gameplay::MatchMachine> match, std::unique_ptr<Gameplay::IEventContext> eventContext);
    void LeaveForMenu() { SwitchBehindCover(CoreLoopState::Loading); }

private:
    std::unique_ptr<Gameplay::MatchMachine> _match;
};

} // namespace Client::CoreLoop

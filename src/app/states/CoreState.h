#pragma once

#include "app/CoreLoopStateMachine.h"

namespace Client::CoreLoop {

/// The base of the application's states. They reach every service through their machine.
class CoreState : public BaseState<CoreLoopStateMachine, CoreLoopState>, public IMonoState {
public:
    using BaseState::BaseState;

    void Update(float /*deltaTime*/) override { }
    void FixedUpdate(float /*fixedDeltaTime*/) override { }
    void HandleBackAction() override { }

protected:
    /// Covers the screen and then switches. The action runs in between, behind the cover. Nothing happens when somebody
    /// else has switched meanwhile.
    void SwitchBehindCover(CoreLoopState next, Engine::Action<> covered = {});
    /// Ends a match that the phone answers itself, begun or not, as its router would answer the next match too.
    void DropLocalMatch();
    /// Asks the publisher's SDK to leave while the back key is held.
    void WatchBackKey();
    /// Runs an action in a later frame, if this state is still the current one then.
    static void ScheduleNextFrame(const Engine::Action<>& action);
};

} // namespace Client::CoreLoop

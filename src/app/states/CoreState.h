#pragma once

#include "app/CoreLoopStateMachine.h"

namespace Client::CoreLoop {

/// Base of the application's states. They reach every service through their machine.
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
    /// Ends a match that the phone answers itself, begun or not: its router would answer the next one, too.
    void DropLocalMatch();
    /// While the back key is held, the publisher's SDK is asked to leave.
    void WatchBackKey();
    /// In a later frame, if this state is still the current one.
    static void ScheduleNextFrame(const Engine::Action<>& action);
};

} // namespace Client::CoreLoop

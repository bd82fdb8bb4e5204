#include "screens/system/AuthorizationWindowController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Clock.h"
#include "foundation/Director.h"

namespace UISystem {

void AuthorizationWindowController::SetProgress(float progress)
{
    Stop();
    PlainWindow::SetProgress(progress);
}

void AuthorizationWindowController::UpdateProgress(float toProgress, float time, Engine::Action<> callback)
{
    _from = *Content().Progress;
    _to = std::min(toProgress, 1.0f);
    _startTime = Engine::Clock::Time();
    _duration = time;
    _callback = std::move(callback);
    Director::Instance().StateScheduler().ScheduleUpdate({*this, &AuthorizationWindowController::MoveBar}, 0.0f);
}

void AuthorizationWindowController::ResetProgress() { SetProgress(0.0f); }

void AuthorizationWindowController::MoveBar()
{
    const float passed = Engine::Clock::Time() - _startTime;
    if (passed < _duration) {
        PlainWindow::SetProgress(std::lerp(_from, _to, passed / _duration));
        return;
    }
    const Engine::Action<> callback = std::move(_callback);
    SetProgress(_to);
    callback();
}

void AuthorizationWindowController::Stop()
{
    _callback = {};
    Director::Instance().StateScheduler().Unschedule({*this, &AuthorizationWindowController::MoveBar});
}

} // namespace UISystem

/*
 * Shows the measured frame rate beside the target rate and the vertical sync setting, renewed
 * after each wait by a routine that starts only if Enable is set at creation.
 */
#include "devtools/DebugUI.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/Application.h"

using Engine::App;
using Engine::Clock;

namespace Client {

void DebugUI::OnCreated()
{
    _canvas->SetEnabled(Enable);
    if (Enable)
        StartRoutine(Measure());
}

Engine::Routine DebugUI::Measure()
{
    while (true) {
        const int64_t frames = Clock::FrameCount();
        const double time = Clock::RealTime();
        co_await Engine::Seconds{frequency};
        // Divides by the time that really passed, as a wait can overrun: 31 frames in 0.52 seconds
        // give 59.6, shown as 60.
        const double rate = static_cast<double>(Clock::FrameCount() - frames) / (Clock::RealTime() - time);
        _framesPerSec = static_cast<int>(std::nearbyint(rate));
        _fpsCaunter->SetText(
            Engine::Format("{0} fps {1} {2}", _framesPerSec, App().TargetFrameRate, App().VerticalSync));
    }
}

} // namespace Client

/*
 * Holds the moves that the application's states share. Each works on the services behind _context
 * or on the director's scheduler and keeps no data of its own, so a state can call them in any
 * order.
 */
#include "app/states/CoreState.h"

#include <algorithm>

#include "core/tutorial/TutorialModule.h"
#include "devtools/ExperimentModule.h"
#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/ui/Input.h"
#include "foundation/Director.h"
#include "integrations/GameIntegrationManagerBase.h"
#include "network/NetworkLayer.h"
#include "ui/windows/TransferUi.h"

namespace Client::CoreLoop {

void CoreState::SwitchBehindCover(CoreLoopState next, Engine::Action<> covered)
{
    // The count is copied when the cover is asked for and compared once it is up. If it was 7 then
    // and is 8 now, neither the action nor the switch runs.
    _context.TransferUi->Show([this, next, covered, switchCount = _context.SwitchCount()] {
        if (switchCount != _context.SwitchCount())
            return;
        covered();
        _context.SwitchState(next);
    });
}

void CoreState::DropLocalMatch()
{
    using enum Network::CustomNetworkMode;
    // This comes before the mode check, so the experiment's stage is completed even when the
    // router stays.
    _context.ExperimentModule().CompleteStage();
    Network::NetworkLayer& network = _context.NetworkLayer();
    // No router counts as None, which leaves the function below.
    const auto mode = network.GetRouter() ? network.GetRouter()->CustomMode() : None;
    if (mode != Practice && mode != PVE && mode != Debug)
        return; // The tutorial takes care of its own router.
    network.ResetRouter();
    Tutorial::TutorialModule::ReplayDirectoryPath.clear();
    Tutorial::TutorialModule::PredefinedEmojiChatBotProfileId.clear();
}

void CoreState::WatchBackKey()
{
    const Engine::DeviceInfo& device = Engine::Device();
    if ((device.Platform == Engine::Platform::Android || device.IsEditor) && Engine::Input::IsHeld(Engine::Key::Escape))
        _context.GameServices().Exit();
}

void CoreState::ScheduleNextFrame(const Engine::Action<>& action)
{
    // An action without a delay would run inside this call.
    constexpr float SHORTEST_FRAME = 0.01f;
    // A frame of 0.004 seconds gives a delay of 0.01, while one of 0.033 keeps its own length.
    Director::Instance().StateScheduler().Schedule(action, std::max(Engine::Clock::DeltaTime(), SHORTEST_FRAME));
}

} // namespace Client::CoreLoop

#include "integrations/NotificationIntegration.h"

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/base/Clock.h"
#include "engine/device/Notifications.h"
#include "engine/scene/World.h"
#include "foundation/ProjectConfiguration.h"
#include "model/chests/WinChests.h"

using Engine::Clock;
using Engine::DateTime;
using Shared::Messages::WinChest;

namespace {

std::shared_ptr<WinChest> Unlocking(int32_t startTime, int32_t seconds)
{
    const auto chest = std::make_shared<WinChest>();
    chest->StartTimestamp = startTime;
    chest->UnlockTimeInSeconds = chest->ChestUnlockTimeInSeconds = seconds;
    chest->State = Shared::Messages::WinChestState::UnlockStarted;
    return chest;
}

/// Gives the planned reminders in their order, such as "25h after 90000 s".
std::vector<std::string> Planned()
{
    std::vector<std::string> planned;
    for (const auto& entry : Engine::Notifications::Shared().Scheduled()) {
        const int64_t seconds = entry.Notification.FireTime.UnixSeconds() - Clock::LocalNow().UnixSeconds();
        planned.push_back(Engine::Format("{0} after {1} s", entry.Notification.IntentData, seconds));
    }
    return planned;
}

using Reminders = std::vector<std::string>;

} // namespace

TEST(Notifications, AreAboutTheBoxThatOpensNextAndTheFollowers)
{
    constexpr int32_t NOW = 1'700'000'000;
    const Engine::World world;
    Clock::HoldWallClock(DateTime::FromUnixSeconds(NOW));
    ProjectConfiguration::Instance().UserDebugMode = DebugMode::user;
    Client::EntityTemplatesHolder templates;
    Client::PlayerData player(templates);
    Client::NotificationIntegration notifications;

    notifications.Start(player, /*isNewPlayer=*/true);
    EXPECT_EQ(Planned(), (Reminders{"other_time after 10800 s", "3d after 259200 s"}));

    player.SetWinChestList({std::make_shared<WinChest>(), Unlocking(NOW, 90000), Unlocking(NOW, 7200)});
    EXPECT_EQ(Planned(), (Reminders{"other_time after 10800 s", "3d after 259200 s", "25h after 90000 s"}));

    player.SetWinChestList({Unlocking(NOW, 59)});
    EXPECT_EQ(Planned(), (Reminders{"other_time after 10800 s", "3d after 259200 s"})) << "it is open at once";

    notifications.Stop();
    player.SetWinChestList({Unlocking(NOW, 7200)});
    EXPECT_EQ(Planned(), Reminders{}) << "nobody is signed in";
    Clock::Reset();
}

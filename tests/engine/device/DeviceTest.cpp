/*
 * Checks the machine's identity, the refusal of unsuitable addresses and the list of scheduled
 * notifications. The identity test points the shared folder setting at a folder of its own and
 * puts the old one back at the end, since other code in the process reads the same setting.
 */
#include "engine/device/Device.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"
#include "engine/device/Notifications.h"

using namespace Engine;

TEST(Device, KeepsItsIdFromRunToRun)
{
    const std::string before = Folders().Persistent;
    Folders().Persistent = testing::TempDir() + "device_test";
    const DeviceInfo first = DeviceInfo::OfThisMachine();
    EXPECT_EQ(first.UniqueId.size(), 32u);
    EXPECT_EQ(DeviceInfo::OfThisMachine().UniqueId, first.UniqueId);
    EXPECT_GT(first.SystemMemorySize, 0);
    EXPECT_FALSE(first.OperatingSystem.empty());
    // The identity lives in the persistent folder: while that stays, a second call finds the same
    // one, and once it is deleted a new one is made.
    DeleteFolder(Folders().Persistent);
    EXPECT_NE(DeviceInfo::OfThisMachine().UniqueId, first.UniqueId);
    DeleteFolder(Folders().Persistent);
    Folders().Persistent = before;
}

TEST(Application, RefusesAddressesThatAreNoPagesOrLetters)
{
    // Swallows the log lines that the refusals may write.
    Log::SetSink([](const std::string&, const std::string&, LogType) { });
    for (const char* address : {"file:///etc/passwd", "--help", "steam://run/1", ""})
        EXPECT_FALSE(Application().OpenAddress(address)) << address;
    Log::SetSink(nullptr);
}

TEST(Notifications, KeepWhatIsScheduledUntilTakenBack)
{
    Notifications notifications;
    const int first = notifications.Schedule({}, "channel_id");
    const int second = notifications.Schedule({}, "channel_id");
    notifications.Cancel(first);
    ASSERT_EQ(notifications.Scheduled().size(), 1u);
    EXPECT_EQ(notifications.Scheduled()[0].Id, second);
    notifications.CancelAll();
    // Numbers are not used again, even after everything was cancelled, so an old number cannot hit
    // a newer notification.
    EXPECT_NE(notifications.Schedule({}, "channel_id"), second);
}

#include "foundation/view/LogViewer.h"

#include <thread>

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"

using namespace Engine;

TEST(LogViewer, KeepsTheLogOfAllThreadsForAnUpload)
{
    const TestLog log;
    const TemporaryFolder folder;
    const FolderPaths old = std::exchange(Folders(), {folder.Path, "", ""});
    {
        World world;
        auto& viewer = world.Create<LogViewer>("Log");
        viewer.SetEnabled(false);
        Log::Error("first");
        std::thread([] { Log::Plain("second"); }).join();
        Log::Plain(std::string(1'000'000, 'x'));
        EXPECT_TRUE(viewer.SaveLogsToDevice());
    }
    const std::string saved = ReadFile(folder.Path + "/logs.txt").value_or("");
    EXPECT_LT(saved.find(" Error: first\n"), saved.find(" Plain: second\n"));
    EXPECT_LT(saved.size(), 10'000u);
    Folders() = old;
}

TEST(LogViewer, IsOpenedByDevelopersOnly)
{
    const TestLog log;
    World world;
    Screen::SetSize(1080, 1920);
    auto& viewer = world.Create<LogViewer>("Log");
    viewer.Owner()->AddBehaviour<ReporterExtension>();
    Log::Plain("a line");
    const auto itemsAfterTap = [&](Vector2 place) {
        for (const bool isDown : {true, false}) {
            isDown ? Input::BeginTouch(0, place) : Input::EndTouch(0);
            world.Step(0.02f);
        }
        world.Step(0.02f);
        return UserInterface::Current().Draw().Items.size();
    };
    constexpr Vector2 OPEN{20.0f, 1516.0f}, CLOSE{1070.0f, 1910.0f};
    EXPECT_EQ(itemsAfterTap(OPEN), 0u);
    ReporterExtension::Enable = true;
    world.Step(0.02f);
    world.Step(0.02f);
    const size_t closed = UserInterface::Current().Draw().Items.size();
    EXPECT_GT(closed, 0u);
    EXPECT_GT(itemsAfterTap(OPEN), closed);
    EXPECT_EQ(itemsAfterTap(CLOSE), closed);
    ReporterExtension::Enable = false;
}

#include "devtools/ConsoleController.h"

#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "tests/ui/UiKitTest.h"

using namespace Engine;

namespace {

/// Shows the console on a phone of 1080 x 1920 pixels, on which a line is 76.8 high.
class ConsoleControllerTest : public UiKitTest {
protected:
    ConsoleControllerTest()
    {
        Screen::SetSize(1080, 1920);
        Overlay.Setup(Commands, Messages,
                      Action<const std::string&>([this](const std::string& line) { Lines.push_back(line); }));
        Commands->push_back(std::make_shared<ConsoleCommandWithArgument<int>>("AddGold", "", [](int) { }));
        Commands->push_back(std::make_shared<ConsoleCommand>("reconnect", "", [] { }));
        Commands->back()->ToString = [this] {
            ++Looks;
            return std::string("watched");
        };
    }

    /// Taps a place that is counted from the upper left corner.
    void Tap(float x, float y)
    {
        for (const bool isDown : {true, false}) {
            isDown ? Input::BeginTouch(0, {x, 1920.0f - y}) : Input::EndTouch(0);
            World.Step(0.02f);
        }
        World.Step(0.02f);
    }
    size_t Drawn()
    {
        World.Step(0.02f);
        return UserInterface::Current().Draw().Items.size();
    }

    std::shared_ptr<Console::Commands> Commands = std::make_shared<Console::Commands>();
    std::shared_ptr<Console::Messages> Messages = std::make_shared<Console::Messages>();
    ConsoleController& Overlay = World.Create<ConsoleController>("Director");
    std::vector<std::string> Lines;
    int Looks = 0;
};

} // namespace

TEST_F(ConsoleControllerTest, PutsACommandIntoTheLineToBeFilledAndRun)
{
    Tap(540, 595);
    EXPECT_TRUE(Lines.empty()) << "it is closed";
    Tap(38, 518); // This opens the console.
    Tap(38, 672); // This takes the first command.
    Input::Type("25");
    World.Step(0.02f);
    Tap(540, 595); // This runs the command.
    Tap(540, 595); // Nothing is left to run.
    Tap(38, 749);
    Tap(540, 595);
    EXPECT_EQ(Lines, (std::vector<std::string>{"AddGold 25", "reconnect"}));
}

TEST_F(ConsoleControllerTest, WatchesAValueUntilItsCommandIsGone)
{
    Tap(38, 518);
    EXPECT_EQ(Looks, 0);
    Tap(868, 749); // This watches the second command.
    EXPECT_GT(Looks, 0);
    Commands->pop_back();
    Looks = 0;
    World.Step(0.02f);
    EXPECT_EQ(Looks, 0);
}

TEST_F(ConsoleControllerTest, ShowsMessagesOneAfterAnotherOnceTheyAreWanted)
{
    Clock::HoldWallClock(DateTime(2024, 5, 17));
    Messages->push_back("never seen");
    World.Step(0.02f);
    EXPECT_TRUE(Messages->empty());
    Tap(38, 518);
    Tap(900, 595); // This asks for messages.
    Messages->assign({"first", "second"});
    for (const size_t left : {2u, 2u, 1u, 1u, 0u}) {
        World.Step(0.02f);
        EXPECT_EQ(Messages->size(), left);
        World.Step(1.0f);
    }
}

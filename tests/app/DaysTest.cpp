#include <algorithm>
#include <numeric>
#include <regex>

#include "core/data/PlayerData.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/events/calendar/FreeCalendarScrollCell.h"
#include "screens/profile/JournalModule.h"
#include "screens/progress/LeagueModule.h"
#include "tests/app/CoreLoopTest.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"

using Engine::Clock;

namespace {

const TemporaryFolder players;
const std::string stateFile = players.Path + "/players.json";

/// Gives each test a player with towers, leagues and money, whose game stays open.
class DaysTest : public CoreLoopTest {
protected:
    DaysTest()
        : CoreLoopTest({.StateFile = stateFile, .Events = true, .SeasonPass = true})
    {
        Server.ChangePlayers({{"PlayerSharedInfo", {{"Rating", 400}}},
                              {"PlayerSharedStat", {{"ShortStat", {{"Followers", 600}}}}},
                              {"PlayerSharedRooms", {{"LastUnlockedRoomId", 3}, {"UnlockedRooms", {1, 2, 3}}}},
                              {"PlayerSharedLeagues", {{"CurrentLeagueInfo", {{"SoftCount", 50000}}}}}});
    }

    /// Closes whatever has opened, and goes to the first page.
    void GoHome()
    {
        do
            Run.Frames(20);
        while (StepOn(Finger) || Go("Home"));
    }
    /// Presses a button, if it is there and can be reached.
    bool Go(const char* button)
    {
        if (!Finger.Find(button))
            return false;
        Finger.Tap(button);
        Run.Frames(20);
        return true;
    }
    /// Touches the current day in the calendar.
    bool TouchToday()
    {
        for (const auto* day : Run.World.AllBehaviours<UISystem::FreeCalendarScrollCell>())
            if (day->Owner()->FindChild("ReadyPanel")->IsActive()) {
                Finger.Tap(*day->Owner()->FindChild("Button")->FindBehaviour<Engine::Control>());
                Run.Frames(20);
                return true;
            }
        return false;
    }
    bool TakeReward()
    {
        const bool came = Run.Run([] { return ClientRun::Find<UISystem::ChestOpenWindowController>() != nullptr; });
        GoHome();
        return came;
    }
    void PassUntil(Engine::DateTime time)
    {
        Run.World.Step(static_cast<float>((time - Clock::UtcNow()).TotalSeconds()));
    }
    /// Gives the texts on the screen and beside it, without clocks and the news that come and go.
    std::vector<std::string> Texts()
    {
        static const std::regex clock("\\d+ ?[dhms]\\b|(\\d+ ?: ?)+\\d+");
        std::vector<std::string> texts;
        for (const Engine::Label* label : Run.World.AllBehaviours<Engine::Label>()) {
            if (!label->IsRunning())
                continue;
            std::string place;
            for (const Engine::SceneObject* object = label->Owner(); object; object = object->Parent())
                place = object->Name + "/" + place;
            const auto isIn = [&place](const char* part) { return place.find(part) != std::string::npos; };
            if (!isIn("DebugUI") && !isIn("News") && !isIn("Timer"))
                texts.push_back(place + std::regex_replace(label->Text(), clock, "T") + '\n');
        }
        std::ranges::sort(texts);
        return texts;
    }
    static std::string Difference(const std::vector<std::string>& before, const std::vector<std::string>& after)
    {
        std::vector<std::string> gone, came;
        std::ranges::set_difference(before, after, std::back_inserter(gone));
        std::ranges::set_difference(after, before, std::back_inserter(came));
        const auto list = [](std::string text, const std::vector<std::string>& lines) {
            return lines.empty() ? "" : std::accumulate(lines.begin(), lines.end(), std::move(text));
        };
        return list("only before:\n", gone) + list("only after:\n", came);
    }

    ClientRun Run;
    Player Finger{Run.World, ""};
};

} // namespace

TEST_F(DaysTest, ThePlayerWhoNeverClosesTheGameMissesNothing)
{
    Clock::HoldWallClock({2026, 12, 18, 12, 0, 0});
    ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
    GoHome();
    // Two weeks of the league end in these days, and with the second one a season.
    const char* open[] = {"Btn_Quest", "BtnWheel", "Leagues", "BtnFreeCalendar", "Shop",     "Home",
                          "Towers",    "Home",     "Leagues", "Btn_Quest",       "Btn_Quest"};
    for (int day = 0; const char* window : open) {
        const Engine::DateTime midnight = Engine::DateTime(2026, 12, 19) + Engine::TimeSpan::FromDays(day++);
        SCOPED_TRACE(midnight.ToString("dddd d, ") + window);
        PassUntil(midnight - Engine::TimeSpan::FromSeconds(3));
        Go(window);
        const auto& leagues = Run.Machine->LeagueModule();
        ASSERT_TRUE(Run.Run([&] { return Clock::UtcNow() > midnight + Engine::TimeSpan::FromSeconds(3); }));
        ASSERT_TRUE(Run.RunUntilQuiet() && leagues.CurrentLeagueRatingUpdated.Get()
                    && leagues.PreviousLeagueRatingUpdated.Get())
            << Log.Text();
        const auto shown = Texts();
        GoHome();
        Go(window);
        Run.Frames(20);
        EXPECT_EQ(Difference(shown, Texts()), "") << "it was open over midnight, and is opened anew";

        EXPECT_GT(Run.Machine->PlayerData().LavaEvent().Get()->EndTimestamp, Clock::UnixSeconds());
        GoHome();
        // The day's prizes are shown and paid.
        EXPECT_TRUE(Go("BtnWheel") && Go("BtnSpin") && TakeReward()) << Log.Text();
        EXPECT_TRUE(Go("BtnFreeCalendar") && TouchToday() && Go("BtnCollect") && TakeReward()) << Log.Text();
        if (window == std::string_view("Leagues")) {
            // The menu loads as after a match. A player who rose in the week that is over is told so, and gets a box.
            Run.Machine->SwitchState(CoreLoopState::Loading);
            ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
            GoHome();
            EXPECT_TRUE(Run.Run([&] { return Server.RequestCount("PromoteLeagueRequest") == 1; }));
        }
        std::string wrong;
        Run.Run([&] { return (wrong = FindWrongBalance(Finger, stateFile)).empty(); });
        EXPECT_EQ(wrong, "");
    }
    const auto& news = Run.Machine->JournalModule().News();
    EXPECT_TRUE(std::ranges::any_of(news, [](const auto& each) { return each.NewsId == "SeasonRewards"; }))
        << "what the season has left behind came by itself";
}

#include <mutex>
#include <regex>
#include <set>

#include <gmock/gmock.h>

#include "app/Migration.h"
#include "engine/base/Split.h"
#include "foundation/PlayerStorage.h"
#include "foundation/quality/QualityManager.h"
#include "screens/match/InGameController.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/system/BaseAlertWindowController.h"
#include "screens/system/SettingsController.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/TryToThrow.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"
#include "ui/widgets/UIButton.h"

namespace {

const std::string RESULT = "postmatch: speed, accuracy, loft, luck, concentration, room_id, player_score, opp_score, "
                           "followers_gained, result, leave, crit_count_lt, focus_count_lt, luck_count_lt, "
                           "opp_replay_quality_segment, match_pins_layouts, emoji_profile_id, "
                           "emoji_recieved_ingame_count, emoji_sent_ingame_count, opponent_id, subroom_id, pins_down, "
                           "ball_id, ball_lvl, control_time, throw_time, spin_throw_value, accuracy_throw_status, "
                           "loft_throw_status, crit_work, focus_work, luck_work\n"
                           "postmatch_continue: emoji_profile_id, emoji_sent_postmatch_count, "
                           "emoji_recieved_postmatch_count\n";

/// The events that the game tells of a player who starts it, plays a match and comes back. Each stands with its own
/// values, and with the number of games that all events tell from there on.
const std::string EVENTS =
    R"(
(0 games)
loading_screen: ab_test_group
all_configs_received: ab_test_group
mm
mm_loading_time: mm_loading_time, bundle_loading_time
rooms_play: room_id
prematch: speed, accuracy, loft, luck, concentration, room_id, booster_count
match_loading_screen: speed, accuracy, loft, luck, concentration, room_id
match_intro: room_id, subroom_id, opponent_id, emoji_profile_id, match_loading_time, match_type
(1 games)
)" + RESULT
    + R"(mm
)";
/// The events of a new player, up to the end of the last throwing lesson. Repeated events stand here once.
const std::string FIRST_EVENTS =
    R"(
(-1 games)
1st_launch: ab_test_group, device_model, iso
loading_screen: ab_test_group
all_configs_received: ab_test_group
match_loading_screen: speed, accuracy, loft, luck, concentration, room_id
match_intro: room_id, subroom_id, opponent_id, emoji_profile_id, match_loading_time, match_type
tutor_1_1_see
tutor_1_1_tap
tutor_1_2_drag
tutor_1_2_release
tutor_1_2_throw_result: 1st_throw_pins_down
tutor_3_1_see
tutor_3_1_tap
tutor_3_2_control
tutor_3_2_drag
tutor_3_2_release
mm_loading_time: mm_loading_time, bundle_loading_time
tutor_5_1_preview
tutor_5_1_1st_page
tutor_5_1_2nd_page
tutor_5_1_3rd_page
tutor_5_1_4th_page
tutor_5_1_last_page
tutor_5_2
tutor_5_3
tutor_5_4
home_play
rooms_play: room_id
prematch: speed, accuracy, loft, luck, concentration, room_id, booster_count
timer_exist
tutor_6_F_T_ball_chose: ball_id
tutor_6_F_T_drag: ball_id
tutor_6_F_T_release: ball_id, control_time, throw_time, accuracy_throw_status, loft_throw_status
tutor_6_F_T_opp_ball_chose
tutor_6_F_T_opp_drag
tutor_6_F_T_opp_release
)" + RESULT
    + R"((0 games)
mm_chest_slot_tap: chest_template_id, winchest_slot_number, winchest_slot_state
tutor_7_1
win_chest_start_unlocking: chest_template_id
tutor_7_2
chest_open: chest_order, chest_source, chest_template_id
chest_open_summary: chest_order, chest_source, chest_template_id
tutor_4_2_control
tutor_4_2_drag
tutor_4_2_release
)";
/// The events of the menu from then on, in any order, as the first boxes decide which lesson follows.
const std::vector<std::string_view> LATER_EVENTS{
    "mm",
    "mm_inventory",
    "ball_tutorial_mm_inventory",
    "inv_item: item_id, item_lvl, inv_state",
    "ball_tutorial_ball_info",
    "ball_tutorial_ball_upgrade",
    "item_equip: item_id, item_lvl, inv_state",
    "ball_tutorial_ball_equip",
    "ballmenu_choose",
    "ball_tutorial_ball_change_slot",
    "mm_home",
    "shoes_tutorial_mm_inventory",
    "shoes_tutorial_shoes_info",
    "shoes_tutorial_shoes_equip",
};

/// Lists events in the form of these texts, as developers read them in the log. Negative and empty values, which hardly
/// any event may have, stand beside their names.
class ToldEvents final {
public:
    /// Leaves out events that have no fixed place among the others.
    explicit ToldEvents(const std::string& unordered)
        : _unordered(unordered)
    {
        Engine::Log::AddListener(_listener);
    }
    ~ToldEvents() { Engine::Log::RemoveListener(_listener); }

    std::string Text() const
    {
        const std::lock_guard lock(_mutex);
        return _text;
    }

private:
    void Hear(const std::string& message)
    {
        constexpr std::string_view BEGIN = "Send event: ";
        constexpr std::string_view PARAMETER = " • [";
        const size_t begin = message.find(BEGIN);
        if (begin == std::string::npos)
            return;
        const std::lock_guard lock(_mutex);
        std::string event;
        const char* separator = ": ";
        bool isOwn = true;
        for (const std::string_view line :
             Engine::Split(std::string_view(message).substr(begin + BEGIN.size()), '\n')) {
            if (!line.starts_with(PARAMETER)) {
                event += isOwn ? line : "";
                continue;
            }
            const size_t end = line.find(" : ");
            const std::string_view name = line.substr(PARAMETER.size(), end - PARAMETER.size());
            const std::string value(line.substr(end + 3, line.size() - end - 4));
            const bool isDraw = name == "result" && value == "-1";
            const bool isOdd = value.empty() || (value.size() > 1 && value[0] == '-' && !isDraw);
            isOwn &= name != "player_id"; // From here on all events tell the same values.
            if (isOwn)
                event += std::exchange(separator, ", ") + std::string(name) + (isOdd ? " '" + value + "'" : "");
            if (name == "games" && std::exchange(_games, value) != value)
                _text += "(" + value + " games)\n";
        }
        if (!std::regex_search(event, _unordered, std::regex_constants::match_continuous))
            _text += event + '\n';
    }

    const std::regex _unordered;
    mutable std::mutex _mutex; ///< The log has lines of all threads.
    std::string _text = "\n";
    std::string _games;
    const Engine::Log::Listener _listener = [this](const std::string& message, const auto&...) { Hear(message); };
};

/// Keeps each line only where it stands first. Throws are told with their numbers.
std::string WithoutRepeats(const std::string& text)
{
    std::set<std::string_view> seen;
    std::string all;
    const std::string numbered = std::regex_replace(text, std::regex("tutor_6_._."), "tutor_6_F_T");
    for (const std::string_view line : Engine::Split(std::string_view(numbered), '\n'))
        if (seen.insert(line).second)
            all += std::string(line) + '\n';
    return all;
}

/// Goes from the start of the game to the search for an opponent in the first lane.
bool LookForOpponent(ClientRun& run)
{
    if (!run.ReachMainMenu())
        return false;
    run.Frames(20);
    run.Menu().ShowRoomMenu();
    run.Frames(5);
    UISystem::UIButton* play = ClientRun::Find<UISystem::RoomMenuController>()->GetCurrentRoomPlayButton();
    if (play)
        play->Command().HandleClick(*play);
    return play;
}

class AnalyticsTest : public CheatingTest { };

class FirstAnalyticsTest : public CoreLoopTest {
protected:
    FirstAnalyticsTest()
        : CoreLoopTest({.Tutorial = true, .Developers = true})
    {
    }
};

} // namespace

TEST_F(AnalyticsTest, TellOfAWholeMatch)
{
    // With these followers the match brings no new level of fame, whatever falls.
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 20}}}}}});
    const ToldEvents told("emoji_received"); // The opponent sends an emoji whenever he feels like it.
    ClientRun run;
    ASSERT_TRUE(LookForOpponent(run)) << Log.Text();
    ASSERT_TRUE(run.Run([&] {
        TryToThrow(run);
        const auto result = ClientRun::Find<UISystem::PostGameController>();
        return result && result->LocalView()->BtnMainMenu->Enable();
    })) << Log.Text();
    EXPECT_GT(Client::Quality::QualityManagerSource::Instance().GetAvgFPS(), 0.0f) << "each event tells it";
    UISystem::UIButton& menu = *ClientRun::Find<UISystem::PostGameController>()->LocalView()->BtnMainMenu;
    menu.Command().HandleClick(menu);
    ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    run.Frames(20);
    EXPECT_EQ(told.Text(), EVENTS);
}

TEST_F(AnalyticsTest, TellOfOneStartWhereverTheLineBreaksInIt)
{
    for (int answers = 1; answers < 8; ++answers) {
        const ToldEvents told("(?!loading_screen)");
        Server.SetFaults({.CutAfterAnswers = answers});
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        EXPECT_EQ(told.Text(), "\n(0 games)\nloading_screen: ab_test_group\n") << answers << " answers";
    }
}

TEST_F(FirstAnalyticsTest, TellOfTheWholeTutorial)
{
    // These events come when the server answers, be it before the next touch or after, and whenever there is news, a
    // free box or something to chat about.
    const ToldEvents told("tutor_7_3|item_upgrade|mm_gotNews|mm_free_chest|emoji_received");
    ClientRun run;
    Player player(run.World, "");
    SignIn(player);
    Learn(player);
    std::string text = WithoutRepeats(told.Text());
    text.pop_back(); // This removes the end of the last line.
    EXPECT_EQ(text.substr(0, FIRST_EVENTS.size()), FIRST_EVENTS);
    const auto later = Engine::Split(std::string_view(text).substr(std::min(text.size(), FIRST_EVENTS.size())), '\n');
    EXPECT_THAT(later, testing::UnorderedElementsAreArray(LATER_EVENTS));
}

TEST_F(FirstAnalyticsTest, WhoLeavesTheFirstMatchHasLostIt)
{
    PlayerStorage::SetInt(Client::Migration::DATA_VERSION_KEY, Client::Migration::DATA_VERSION);
    PlayerStorage::SetString("LastTutorialStep", "Fourth");
    ClientRun run;
    ASSERT_TRUE(LookForOpponent(run)) << Log.Text();
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Game)) << Log.Text();
    ASSERT_TRUE(run.Press<UISystem::InGameController>("SettingsBtn")) << Log.Text();
    ASSERT_TRUE(run.Press<UISystem::SettingsController>("BtnLeaveMatch")) << Log.Text();
    ASSERT_TRUE(run.Press<UISystem::BaseAlertWindowController>("Leave")) << Log.Text();
    EXPECT_TRUE(run.Run([&] { return Log.Text().find("Triggers: post_player_lose") != std::string::npos; }))
        << Log.Text();
}

#include <mutex>

#include "engine/base/Split.h"
#include "foundation/quality/QualityManager.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/TryToThrow.h"
#include "ui/widgets/UIButton.h"

namespace {

/// What the game tells of a player who starts it, plays a match and comes back: each event with what is its own.
constexpr std::string_view EVENTS =
    R"(
loading_screen: ab_test_group
all_configs_received: ab_test_group
mm
mm_loading_time: mm_loading_time, bundle_loading_time
rooms_play: room_id
prematch: speed, accuracy, loft, luck, concentration, room_id, booster_count
match_loading_screen: speed, accuracy, loft, luck, concentration, room_id
match_intro: room_id, subroom_id, opponent_id, emoji_profile_id, match_loading_time, match_type
postmatch: speed, accuracy, loft, luck, concentration, room_id, player_score, opp_score, followers_gained, result, )"
    R"(leave, crit_count_lt, focus_count_lt, luck_count_lt, opp_replay_quality_segment, )"
    R"(match_pins_layouts, emoji_profile_id, emoji_recieved_ingame_count, )"
    R"(emoji_sent_ingame_count, opponent_id, subroom_id, pins_down, ball_id, ball_lvl, )"
    R"(control_time, throw_time, spin_throw_value, accuracy_throw_status, )"
    R"(loft_throw_status, crit_work, focus_work, luck_work
postmatch_continue: emoji_profile_id, emoji_sent_postmatch_count, emoji_recieved_postmatch_count
mm
)";
/// Comes whenever the opponent feels like it.
constexpr std::string_view CHAT = "emoji_received";

/// Lists the events in that form, as developers read them in the log.
class ToldEvents final {
public:
    ToldEvents() { Engine::Log::AddListener(_listener); }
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
        if (begin == std::string::npos || message.compare(begin + BEGIN.size(), CHAT.size(), CHAT) == 0)
            return;
        const std::lock_guard lock(_mutex);
        const char* separator = ": ";
        for (const std::string_view line :
             Engine::Split(std::string_view(message).substr(begin + BEGIN.size()), '\n')) {
            if (!line.starts_with(PARAMETER)) {
                _text += line;
                continue;
            }
            const std::string_view name = line.substr(PARAMETER.size(), line.find(" : ") - PARAMETER.size());
            if (name == "player_id")
                break; // from here on all events tell the same
            _text += std::exchange(separator, ", ") + std::string(name);
        }
        _text += '\n';
    }

    mutable std::mutex _mutex; ///< the log has lines of all threads
    std::string _text = "\n";
    const Engine::Log::Listener _listener = [this](const std::string& message, const auto&...) { Hear(message); };
};

class AnalyticsTest : public CheatingTest { };

} // namespace

TEST_F(AnalyticsTest, TellOfAWholeMatch)
{
    // Whatever falls in the match, it brings no new level of fame.
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 20}}}}}});
    const ToldEvents told;
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20);
    run.Menu().ShowRoomMenu();
    run.Frames(5);
    UISystem::UIButton* play = ClientRun::Find<UISystem::RoomMenuController>()->GetCurrentRoomPlayButton();
    ASSERT_TRUE(play);
    play->Command().HandleClick(*play);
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

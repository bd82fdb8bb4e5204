#include <algorithm>
#include <cstdio>
#include <deque>
#include <initializer_list>

#include "app/CoreLoopStateMachine.h"
#include "app/MonoCoreLoop.h"
#include "core/data/PlayerData.h"
#include "core/tutorial/ContextLessons.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/TypeName.h"
#include "engine/device/Files.h"
#include "engine/scene/Json.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"
#include "screens/events/towers/PVEInGameController.h"
#include "screens/match/InGameController.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/menu/TopMenuController.h"
#include "tools/tour/Player.h"
#include "tools/tour/Pupil.h"
#include "tools/tour/Tour.h"
#include "tutorial/TutorialRectMask.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using namespace UISystem;

namespace {

template <class Window>
std::shared_ptr<Window> Find()
{
    return WindowsPool::Instance().GetActiveController<Window>();
}

std::string_view NameOfTopWindow()
{
    const auto window = TopWindow();
    return window ? TypeNameOf(*window) : "the menu";
}

/// A player who touches the screen in every way without waiting for anything.
class Fidgeter final {
public:
    Fidgeter(Player& player, uint64_t seed)
        : _player(player)
        , _random(seed)
    {
    }

    int Count() const { return _count; }
    void Touch()
    {
        ++_count;
        const int kind = _random.Below(100);
        if (kind < 45)
            TapSomething();
        else if (kind < 65)
            Use({{_random.Below(2), Anywhere(), {}}}, /*steps=*/0);
        else if (kind < 85)
            Use({{0, Anywhere(), Anywhere()}}, _random.Below(12));
        else
            Use({{0, Anywhere(), Anywhere()}, {1, Anywhere(), Anywhere()}}, _random.Below(12));
        Step(_random.Below(12));
    }

    void TapSomething()
    {
        constexpr int TRIES = 8;
        const std::vector<Control*> controls = _player.World().AllBehaviours<Control>();
        for (int i = 0; i < TRIES && !controls.empty(); ++i)
            if (const Control* control = _random.Pick(controls); Player::CanReach(*control)) {
                Note(control->Owner()->Name);
                _player.Tap(*control);
                return;
            }
    }

    /// Gives the latest touches, to tell what led to a trouble.
    std::string Latest() const
    {
        std::string text;
        for (const std::string& touch : _latest)
            text += "\n  " + touch;
        return text;
    }

private:
    struct Finger {
        int Id;
        Vector2 From;
        std::optional<Vector2> To;
    };

    Vector2 Anywhere()
    {
        const Vector2 screen = Screen::Size();
        return {_random.Range(0.0f, screen.x), _random.Range(0.0f, screen.y)};
    }
    /// Uses several fingers at once. Each goes from one place to another in this number of frames, or all in one.
    void Use(const std::vector<Finger>& fingers, int steps)
    {
        for (const Finger& finger : fingers) {
            Note(Format("{0:0} {1:0}", finger.From.x, finger.From.y)
                 + (finger.To ? Format(" to {0:0} {1:0} in {2}", finger.To->x, finger.To->y, steps) : ""));
            Input::BeginTouch(finger.Id, finger.From);
            Step(_random.Below(2));
        }
        for (int step = 1; step <= steps; ++step) {
            for (const Finger& finger : fingers)
                if (finger.To)
                    Input::MoveTouch(
                        finger.Id, Lerp(finger.From, *finger.To, static_cast<float>(step) / static_cast<float>(steps)));
            Step(1);
        }
        for (const Finger& finger : fingers) {
            if (finger.To)
                Input::MoveTouch(finger.Id, *finger.To);
            if (_random.Below(20) == 0)
                Input::CancelTouch(finger.Id);
            else
                Input::EndTouch(finger.Id);
            Step(_random.Below(2));
        }
        Step(1);
    }
    /// Runs frames. Now and then the phone stands still for a moment.
    void Step(int frames)
    {
        constexpr float HANG = 0.5f;
        for (int i = 0; i < frames; ++i)
            if (_random.Below(50) == 0)
                _player.World().Step(HANG);
            else
                _player.Wait(Player::FRAME);
    }
    void Note(std::string touch)
    {
        constexpr size_t KEPT = 40;
        if (_latest.size() == KEPT)
            _latest.pop_front();
        _latest.push_back(Format("{0} ({1})", touch, NameOfTopWindow()));
    }

    Player& _player;
    Random _random;
    std::deque<std::string> _latest;
    int _count = 0;
};

/// Starts a match in the dearest lane that is offered, if there is silver for it.
void StartMatch(Player& player)
{
    if (const Control* play = player.Find("BtnPlay"))
        player.Tap(*play);
    player.Wait(1.0f);
    const auto rooms = Find<RoomMenuController>();
    UIButton* button = rooms ? rooms->GetCurrentRoomPlayButton() : nullptr;
    if (button && Player::CanReach(*button->Owner()->FindBehaviour<Control>()))
        player.Tap(*button->Owner()->FindBehaviour<Control>());
}

/// Presses the first of these buttons that can be reached.
bool PressAny(Player& player, std::initializer_list<const char*> buttons)
{
    for (const char* button : buttons)
        if (const Control* control = player.Find(button)) {
            player.Tap(*control);
            player.Wait(1.0f);
            return true;
        }
    return false;
}

bool Throw(Player& player)
{
    for (const BallButton* ball : player.World().AllBehaviours<BallButton>())
        if (auto* control = ball->Owner()->FindBehaviour<Control>(); control && Player::CanReach(*control)) {
            player.Tap(*control);
            player.Wait(1.5f);
            LetBallGo(player, "");
            return true;
        }
    return false;
}

/// Takes one step towards the menu. The answer is false when the menu is there, at rest.
bool GoHome(Player& player)
{
    if (Find<InGameController>() && !Find<PostGameController>()) {
        if (!Throw(player) && (dynamic_cast<InGameController*>(TopWindow().get()) || !StepOn(player)))
            player.Wait(0.5f);
        return true;
    }
    if (Find<PVEInGameController>() && PressAny(player, {"Leave", "BtnLeaveMatch", "SettingsBtn"}))
        return true; // Playing a tower to its end would take too long.
    if (PressAny(player, {"BtnMainMenu", "BtnContinue", "BtnAgree", "ToggleAgree"}) || StepOn(player)
        || PressAny(player, {"Home"}))
        return true;
    player.Wait(0.5f);
    return !Find<TopMenuController>() || !player.Find("BtnPlay");
}

} // namespace

std::string FindWrongBalance(const Player& player, const std::string& serverState)
{
    const auto& data = player.World().FindBehaviour<Client::CoreLoop::MonoCoreLoop>()->StateMachine().PlayerData();
    const Json players = Json::parse(ReadFile(serverState).value_or("{}"), nullptr, /*allow_exceptions=*/false);
    if (!players.is_object() || players.empty())
        return "The server keeps nobody";
    const Json& components = players.front().at("Components");
    const auto menu = Find<TopMenuController>();
    if (!menu)
        return "The menu is gone";
    const TopMenuView& view = *menu->LocalView();
    struct Balance {
        const char* Name;
        uint64_t Server, Phone;
        const Label& Counter;
    };
    const Json& wallet = components.at("PlayerSharedWallet");
    const auto rating = components.at("PlayerSharedInfo").at("Rating").get<uint64_t>();
    for (const auto& [name, server, phone, counter] :
         {Balance{"Silver", wallet.at("Silver"), data.CurrenrySilver().Get(), *view.SilverLbl},
          Balance{"Gold", wallet.at("Gold"), data.CurrenryGold().Get(), *view.GoldLbl},
          Balance{"Rating", rating, static_cast<uint64_t>(data.Rating().Get()), *view.RatingLbl}})
        if (server != phone
            || (counter.Text() != UIUtils::CurrencyFormat(server) && counter.Text() != std::to_string(server)))
            return Format("{0}: the server has {1}, the phone {2}, its counter shows {3}", name, server, phone,
                          counter.Text());
    return {};
}

void Fidget(Player& player, int touches, uint64_t seed, const std::string& serverState)
{
    constexpr int BURST = 40;
    constexpr int BURSTS_A_MATCH = 16;
    constexpr int TAPS_ON_ARRIVAL = 12;
    constexpr int PATIENCE = 10;
    constexpr int MOST_STEPS = 1500; ///< The most steps that it takes to get home from the middle of a match.
    Fidgeter fidgeter(player, seed);
    for (int burst = 0; burst * BURST < touches; ++burst) {
        if (burst % BURSTS_A_MATCH == 1)
            StartMatch(player);
        if (burst % BURSTS_A_MATCH == BURSTS_A_MATCH / 2)
            player.PassHours();
        for (int i = 0; i < BURST; ++i)
            fidgeter.Touch();
        int steps = 0;
        bool isInMenu = Find<TopMenuController>() != nullptr;
        while (GoHome(player)) {
            if (const bool wasInMenu = std::exchange(isInMenu, Find<TopMenuController>() != nullptr);
                isInMenu && !wasInMenu)
                for (int i = 0; i < TAPS_ON_ARRIVAL; ++i)
                    fidgeter.TapSomething(); // The prizes of a match still fly.
            if (++steps % PATIENCE == 0)
                fidgeter.TapSomething(); // The way out is not where it usually is.
            else if (steps < PATIENCE || steps % 3 == 0)
                fidgeter.Touch(); // Windows come and go meanwhile, and prizes fly.
            if (steps > MOST_STEPS)
                Player::GiveUp(Format("In round {0} the way home from {1}", burst, NameOfTopWindow()),
                               "never came" + fidgeter.Latest());
        }
        std::string wrong;
        for (int waits = 0; waits < 40 && !(wrong = FindWrongBalance(player, serverState)).empty(); ++waits)
            // A box that comes late keeps its money from the counters until it is closed, and a search that was called
            // off too late still leads into a match.
            while (GoHome(player) && ++steps < MOST_STEPS) { }
        if (!wrong.empty())
            Player::GiveUp(Format("In round {0}", burst), wrong + fidgeter.Latest());
        std::printf("%d touches, %d steps home\n", fidgeter.Count(), steps);
        std::fflush(stdout);
    }
}

void FidgetInLessons(Player& player, int touches, uint64_t seed)
{
    constexpr int TOUCHES_A_STEP = 25;
    /// The most steps that it takes to get out of a lesson in the menu, once the player has come to rest.
    constexpr int MOST_STEPS = 400;
    Fidgeter fidgeter(player, seed);
    Pupil pupil(player);
    Random random(seed);
    for (int end = 0; !Tutorial::ContextLessons::AreOver();) {
        end += touches;
        int steps = 0;
        pupil.TakeLesson([&] {
            if (Find<InGameController>())
                return false; // `Fidget` touches everything in matches.
            if (fidgeter.Count() < end)
                for (int i = random.Below(TOUCHES_A_STEP); i > 0; --i)
                    fidgeter.Touch();
            else if (!player.World().FindBehaviour<Tutorial::TutorialRectMask>())
                steps = 0;
            else if (++steps > MOST_STEPS)
                Player::GiveUp(NameOfTopWindow(), "leads nowhere" + fidgeter.Latest());
            return false;
        });
        std::printf("%d touches\n", fidgeter.Count());
        std::fflush(stdout);
    }
}

/*
 * Plays a whole match through the screen, as a player would, and takes pictures on the way.
 * PlayMatch goes from the menu through the rooms and the search into the match, hands over to
 * Match for the throws, and returns by way of the result and the profile. Match alternates between
 * waiting for a ball to be offered, watching the opponent meanwhile, and throwing it. LetBallGo
 * does the pull, the aim and the release, and also serves callers that want only a throw.
 */
#include <algorithm>
#include <cmath>

#include "lane/ObjectHolder.h"
#include "screens/match/InGameController.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/rooms/PrepareMatchParts.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using namespace UISystem;

namespace {

std::shared_ptr<InGameController> Hud() { return WindowsPool::Instance().GetActiveController<InGameController>(); }

Gameplay::ObjectHolder* FindLane(const Player& player)
{
    return player.World().FindBehaviour<Gameplay::ObjectHolder>();
}
Vector2 OnScreen(const Gameplay::ObjectHolder& lane, float x, float z)
{
    return static_cast<Vector2>(lane.InGameCamera->WorldToScreenPoint({x, 0.1f, z}));
}

bool IsOver() { return WindowsPool::Instance().GetActiveController<PostGameController>() != nullptr; }

/// Plays a match, and takes a picture of everything that comes for the first time.
class Match final {
public:
    explicit Match(Player& player)
        : _player(player)
    {
    }

    void Play()
    {
        while (!IsOver()) {
            _player.WaitFor("The next throw", [&] {
                Watch();
                return IsOver() || FindBall();
            });
            // The wait also ends when the match is over, and then there may be no ball.
            if (const Control* ball = FindBall())
                Throw(*ball);
        }
    }

private:
    // BallZ gives this when the lane is gone. It lies above the bounds 9.0 and 18.4, so the waits
    // for the ball in Throw end instead of hanging, and outside the range that Watch looks for.
    static constexpr float FAR = 100.0f; ///< This place is beyond the lane, in metres.

    /// Finds one of the balls that are offered for a throw, or gives null while there is none.
    Control* FindBall() const
    {
        for (const BallButton* button : _player.World().AllBehaviours<BallButton>())
            if (auto* control = button->Owner()->FindBehaviour<Control>(); control && Player::CanReach(*control))
                return control;
        return nullptr;
    }
    Gameplay::ObjectHolder* Lane() const { return FindLane(_player); }
    float BallZ() const { return Lane() ? Lane()->Ball->Owner()->Position().z : FAR; }
    /// Gives the word over the fallen pins, such as "FxStrike" or "FxNice", or null while there is none.
    const SceneObject* Word() const
    {
        const auto* words = _player.World().FindBehaviour<GameResultFXHolder>();
        if (!words)
            return nullptr;
        // The first active child counts, and its name becomes the name of the picture.
        const auto shown = std::ranges::find_if(words->Owner()->Children(), &SceneObject::IsActive);
        return shown == words->Owner()->Children().end() ? nullptr : *shown;
    }

    // Runs inside the wait for the next throw, so it must cope with a lane or a HUD that is not
    // there. Throw does not call it, so the player's own roll is not taken for the opponent's.
    void Watch()
    {
        if (!Hud() || !Lane())
            return;
        // Without the question whether it was seen, each check would wait 0.8 seconds again while
        // the notifier shows.
        if (Hud()->TurnNotifier().Owner()->IsActive() && !_player.HasSeen("turn")) {
            _player.Wait(0.8f);
            _player.See("turn");
        }
        if (BallZ() > 10.0f && BallZ() < 14.0f)
            _player.See("opponents-throw");
    }

    void Throw(const Control& ball)
    {
        _player.Wait(0.7f);
        _player.See("balls");
        _player.Tap(ball);
        _player.Wait(1.5f);
        _player.See("ball");
        if (!LetBallGo(_player, "aim"))
            Player::GiveUp("The ball", "could not be pulled back");
        _player.WaitFor("The ball on the lane", [&] { return BallZ() > 9.0f; });
        _player.See("throw");
        // A ball at 12 keeps the wait going and one at 19 ends it. One that is already back below
        // 1.0 ends it too, in case no check caught it at the pins.
        _player.WaitFor("The ball at the pins", [&] { return BallZ() > 18.4f || BallZ() < 1.0f; });
        _player.See("pins");
        _player.WaitFor("What the throw is called", [&] { return Word() != nullptr; });
        // Copied, as the word may be gone after the next wait.
        const std::string word = Word()->Name;
        _player.Wait(0.3f);
        _player.See(word);
        _player.Wait(1.5f);
        _player.See("score");
    }

    Player& _player;
};

} // namespace

// Pulls the ball back, waits until the aim is the given angle away from the throw's direction,
// takes the picture and lets go. The answer is false when there is no lane or HUD, or when the
// pull did not bring the slingshot into its aim mode.
bool LetBallGo(Player& player, std::string_view picture, float aside)
{
    constexpr float PULL = 0.72f; ///< metres
    if (!FindLane(player) || !Hud())
        return false; // The match has ended meanwhile.
    const Gameplay::ObjectHolder& lane = *FindLane(player);
    const Vector3 ball = lane.Ball->Owner()->Position();
    // The finger goes from the ball to a point 0.72 metres nearer the start, from z 1.0 to 0.28
    // for example, and stays down while the aim swings.
    player.Drag(OnScreen(lane, ball.x, ball.z), OnScreen(lane, ball.x, ball.z - PULL));
    const Gameplay::SlingshotModule& slingshot = Hud()->SlingshotModule();
    const bool isPulled = slingshot.Mode().Get() == Gameplay::SlingshotMode::Aim;
    if (isPulled) {
        // The aim swings on by a quarter of a degree between two frames.
        const float tolerance = aside > 0.0f ? 0.25f : 0.1f;
        // With aside at 2, anything between 1.75 and 2.25 will do, a span of half a degree that a
        // step of a quarter cannot jump over. With aside at 0 the limit is 0.1.
        player.WaitFor("The aim", [&] {
            return std::abs(Angle(slingshot.ThrowForce(), slingshot.AimDirection()) - aside) < tolerance;
        });
        player.See(picture);
    }
    // Lifted even when the pull failed, or the finger would stay on the screen for the next touch.
    player.Lift();
    return isPulled;
}

void ThrowUntilTheEnd(Player& player) { Match(player).Play(); }

// Must start in the menu, with "BtnPlay" in reach.
void PlayMatch(Player& player)
{
    player.Tap("BtnPlay");
    player.Wait(1.0f);
    player.TakePicture("rooms");
    const auto rooms = WindowsPool::Instance().GetActiveController<RoomMenuController>();
    // The rooms must be open by now, as the window is used without a check.
    player.Tap(*rooms->GetCurrentRoomPlayButton()->Owner()->FindBehaviour<Control>());
    player.Wait(1.0f);
    player.TakePicture("search");
    player.WaitFor("An opponent", [&] { return player.World().FindBehaviour<PrepareMatchStats>() != nullptr; });
    player.TakePicture("opponent", 1.0f);
    ThrowUntilTheEnd(player);
    player.Wait(1.0f);
    player.TakePicture("result");
    // The button comes some time after the result, so its arrival is awaited rather than timed.
    player.WaitFor("The way back to the menu", [&] { return player.Find("BtnMainMenu") != nullptr; });
    player.Wait(1.0f);
    player.TakePicture("result-seen");
    player.Wait(2.0f);
    player.Tap("BtnProfile");
    player.Wait(1.0f);
    player.TakePicture("profile");
    // The profile was opened over the result, and has to close before the way to the menu can be
    // pressed.
    player.Tap("BtnClose");
    player.Wait(1.0f);
    player.Tap("BtnMainMenu");
}

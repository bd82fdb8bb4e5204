#include <algorithm>
#include <set>

#include "physics/ObjectHolder.h"
#include "screens/match/InGameController.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using namespace UISystem;

namespace {

std::shared_ptr<InGameController> Hud() { return WindowsPool::Instance().GetActiveController<InGameController>(); }

bool IsOver() { return WindowsPool::Instance().GetActiveController<PostGameController>() != nullptr; }

/// Takes a picture of whatever comes for the first time.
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
            if (const Control* ball = FindBall())
                Throw(*ball);
        }
    }

private:
    static constexpr float FAR = 100.0f; ///< metres: beyond the lane

    /// One of those offered for a throw. Null while there is none.
    Control* FindBall() const
    {
        for (const BallButton* button : _player.World().AllBehaviours<BallButton>())
            if (auto* control = button->Owner()->FindBehaviour<Control>(); control && Player::CanReach(*control))
                return control;
        return nullptr;
    }
    Gameplay::ObjectHolder* Lane() const { return _player.World().FindBehaviour<Gameplay::ObjectHolder>(); }
    float BallZ() const { return Lane() ? Lane()->Ball->Owner()->Position().z : FAR; }
    Vector2 OnScreen(float x, float z) const
    {
        return static_cast<Vector2>(Lane()->InGameCamera->WorldToScreenPoint({x, 0.1f, z}));
    }
    /// "Strike", "Nice" and the like, over the fallen pins.
    bool HasWord() const
    {
        const auto* words = _player.World().FindBehaviour<GameResultFXHolder>();
        return words && std::ranges::any_of(words->Owner()->Children(), &SceneObject::IsActive);
    }
    void See(const std::string& what)
    {
        if (_seen.insert(what).second)
            _player.TakePicture(what);
    }

    void Watch()
    {
        if (!Hud() || !Lane())
            return;
        if (Hud()->TurnNotifier().Owner()->IsActive() && !_seen.contains("turn")) {
            _player.Wait(0.8f);
            See("turn");
        }
        if (BallZ() > 10.0f && BallZ() < 14.0f)
            See("opponents-throw");
    }

    void Throw(const Control& ball)
    {
        // Metres: a little to the side, so that the ball meets the first pin and its neighbour, and far back.
        constexpr float POCKET = -0.13f, PULL = 0.72f;
        _player.Wait(0.7f);
        See("balls");
        _player.Tap(ball);
        _player.Wait(1.5f);
        See("ball");
        _player.Drag(OnScreen(0.0f, 0.0f), OnScreen(POCKET, 0.0f));
        _player.Lift();
        _player.Wait(0.5f);
        _player.Drag(OnScreen(POCKET, 0.0f), OnScreen(POCKET, -PULL));
        const Gameplay::SlingshotModule& slingshot = Hud()->SlingshotModule();
        if (slingshot.Mode().Get() != Gameplay::SlingshotMode::Aim)
            Player::GiveUp("The ball", "could not be pulled back");
        _player.WaitFor("A straight aim",
                        [&] { return Angle(slingshot.ThrowForce(), slingshot.AimDirection()) < 0.5f; });
        See("aim");
        _player.Lift();
        _player.WaitFor("The ball on the lane", [&] { return BallZ() > 9.0f; });
        See("throw");
        _player.WaitFor("The ball at the pins", [&] { return BallZ() > 18.4f || BallZ() < 1.0f; });
        See("pins");
        _player.WaitFor("What the throw is called", [&] { return HasWord(); });
        _player.Wait(0.3f);
        See("word");
        _player.Wait(1.5f);
        See("score");
    }

    Player& _player;
    std::set<std::string> _seen;
};

} // namespace

void PlayMatch(Player& player)
{
    player.Tap("BtnPlay");
    player.Wait(1.0f);
    player.TakePicture("rooms");
    const auto rooms = WindowsPool::Instance().GetActiveController<RoomMenuController>();
    player.Tap(*rooms->GetCurrentRoomPlayButton()->Owner()->FindBehaviour<Control>());
    player.Wait(1.0f);
    player.TakePicture("search");
    Match(player).Play();
    player.Wait(1.0f);
    player.TakePicture("result");
    player.WaitFor("The way back to the menu", [&] { return player.Find("BtnMainMenu") != nullptr; });
    player.Wait(1.0f);
    player.TakePicture("result-seen");
    player.Wait(2.0f);
    player.Tap("BtnProfile");
    player.Wait(1.0f);
    player.TakePicture("profile");
    player.Tap("BtnClose");
    player.Wait(1.0f);
    player.Tap("BtnMainMenu");
}

#pragma once

#include "engine/view/VirtualCamera.h"
#include "lane/control/SlingshotObject.h"

namespace Gameplay {

/// Shows a pull on the lane: the band, the ball in its pouch, the aim in front of it, and the view, which widens with
/// the power. Angles are degrees to the right of straight. Without a slingshot nothing is seen.
class SlingshotLook final {
public:
    void SetSlingshot(SlingshotObject* slingshot) { _slingshot = slingshot; }
    void SetBall(Engine::SceneObject* ball);
    /// Keeps the view behind the ball.
    void SetFollower(BallFollow* follower) { _follower = follower; }
    bool HasSlingshot() const { return static_cast<bool>(_slingshot); }

    /// Hides everything, and makes it ready for the next pull.
    void Reset(Shared::Messages::ControlType type, float directionAngle);
    void SwitchToControl(Shared::Messages::ControlType type);
    void SetDirection(float angle);

    /// Gives the slingshot's place in the world, on the floor.
    Engine::Vector3 Place() const { return _slingshot->Owner()->Position(); }
    /// Gives the aim's place in the world, at the height at which it is shown.
    Engine::Vector3 AimPlace() const { return _slingshot->ActiveRoot().GetPosition(); }
    /// Puts the slingshot where the ball lies.
    void PlaceAt(Engine::Vector3 ball);
    void ShowPouch(Engine::Vector3 held, Engine::Quaternion rotation, Shared::Messages::ControlType type);
    void ShowAim(bool isFocused);
    void ShowBand(bool isShown) { _slingshot->AimFlow().Owner()->SetActive(isShown); }
    void HideAim();
    void ShowSwing(float swingAngle, float directionAngle, float snapAngle);
    void ShowPower(float power);
    void Hide();
    /// The view rests while a finger is on the lane.
    void SwitchFollower(bool isFollowing);

    void HandToBowler();
    void FillPouch();
    /// The bowler may walk with the ball again.
    void FreeBowler();

    /// The player sees the pull through this camera. The first one stays.
    void SetCamera(Engine::VirtualCamera* camera);
    /// Sets by how many degrees the view is wider than before the pull.
    void Widen(float degrees);
    /// Tells how much smaller the lane is seen than before the pull.
    float Widening() const;

private:
    Engine::Ref<SlingshotObject> _slingshot;
    Engine::Ref<Engine::SceneObject> _ball;
    Engine::Ref<BallFollow> _follower;
    Engine::Ref<Engine::VirtualCamera> _camera;
    float _usualFieldOfView = 0.0f;
};

} // namespace Gameplay

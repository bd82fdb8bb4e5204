#include "lane/control/SlingshotLook.h"

#include <cmath>

namespace Gameplay {

using Engine::Vector3;
using Shared::Messages::ControlType;

namespace {

constexpr float POUCH_BALL_SCALE = 1.2f;

} // namespace

void SlingshotLook::SetBall(Engine::SceneObject* ball)
{
    _ball = ball;
    if (_slingshot && ball)
        _slingshot->AimFlow().SetRootTransform(ball);
}

void SlingshotLook::Reset(ControlType type, float directionAngle)
{
    if (!_slingshot)
        return;
    _slingshot->Owner()->SetActive(false);
    ShowBand(false);
    _slingshot->ActiveRoot().SetRootYRotation(directionAngle);
    _slingshot->ActiveRoot().SwitchMaxLoft(false);
    _slingshot->SwitchToControl(type);
    SetBall(_ball.Get());
}

void SlingshotLook::SwitchToControl(ControlType type)
{
    if (_slingshot)
        _slingshot->SwitchToControl(type);
}

void SlingshotLook::SetDirection(float angle)
{
    if (_slingshot)
        _slingshot->ActiveRoot().SetRootYRotation(angle);
    if (_follower)
        _follower->ApplyYRotation(angle);
}

// --- The pull

void SlingshotLook::PlaceAt(Vector3 ball) { _slingshot->Owner()->SetPosition({ball.x, 0.0f, ball.z}); }

void SlingshotLook::ShowPouch(Vector3 held, Engine::Quaternion rotation, ControlType type)
{
    const bool isShown = type == ControlType::Slingshot || type == ControlType::SlingshotReverseVisual;
    Engine::SceneObject& pouchBall = _slingshot->OjbSlingShotBall();
    pouchBall.SetPosition(isShown ? held : Place());
    pouchBall.SetRotation(rotation);
    FillPouch();
    pouchBall.SetActive(isShown);
    _slingshot->Owner()->SetActive(true);
    _slingshot->ActiveRoot().SwitchState(false);
    _slingshot->AimFlow().IsInversed = type != ControlType::Swipe;
}

void SlingshotLook::ShowAim(bool isFocused)
{
    _slingshot->ActiveRoot().SwitchState(true);
    _slingshot->ActiveRoot().SwitchGlow(isFocused);
}

void SlingshotLook::HideAim()
{
    _slingshot->ActiveRoot().SwitchState(false);
    ShowBand(false);
}

void SlingshotLook::ShowSwing(float swingAngle, float directionAngle, float snapAngle)
{
    BaseAimControl& aim = _slingshot->ActiveRoot();
    aim.SetAimYRotation(swingAngle, directionAngle);
    aim.UpdateArrowVisualForAngle(swingAngle, snapAngle);
}

void SlingshotLook::ShowPower(float power)
{
    _slingshot->ActiveRoot().SwitchMaxLoft(power >= 1.0f);
    _slingshot->AimFlow().SetSpeedProgress(power);
}

void SlingshotLook::Hide()
{
    if (_slingshot)
        _slingshot->Owner()->SetActive(false);
}

void SlingshotLook::SwitchFollower(bool isFollowing)
{
    if (_follower)
        _follower->SwitchState(isFollowing);
}

// --- The bowler

void SlingshotLook::HandToBowler()
{
    FillPouch();
    BallFollow& follower = _slingshot->ObjSlingshotBallForGirlAnimation();
    follower.XPosition = _slingshot->OjbSlingShotBall().Position().x;
    follower.FreezeXPosition = true;
}

void SlingshotLook::FillPouch() { _slingshot->OjbSlingShotBall().SetLocalScale(Vector3::ONE * POUCH_BALL_SCALE); }

void SlingshotLook::FreeBowler()
{
    if (_slingshot)
        _slingshot->ObjSlingshotBallForGirlAnimation().FreezeXPosition = false;
}

// --- The view

void SlingshotLook::SetCamera(Engine::VirtualCamera* camera)
{
    if (_camera || !camera)
        return;
    _camera = camera;
    _usualFieldOfView = camera->FieldOfView;
}

void SlingshotLook::Widen(float degrees)
{
    if (_camera)
        _camera->FieldOfView = _usualFieldOfView + degrees;
}

float SlingshotLook::Widening() const
{
    const auto slope = [](float degrees) { return std::tan(degrees * 0.5f * Engine::DEGREES_TO_RADIANS); };
    return _camera ? slope(_camera->FieldOfView) / slope(_usualFieldOfView) : 1.0f;
}

} // namespace Gameplay

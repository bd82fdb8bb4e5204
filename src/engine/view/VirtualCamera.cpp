#include "engine/view/VirtualCamera.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "engine/view/SmoothStep.h"

namespace Engine {

namespace {

/// Gives a value between -1 and 1 that is never seen to repeat itself. Each number sways in its own way.
float Sway(double time, int number)
{
    const double shift = number * 1.7;
    return static_cast<float>(0.6 * std::sin(time + shift) + 0.4 * std::sin(time * 1.618 + shift * 2.3));
}

/// Gives the field of view at which a picture is as wide as one of 9 by 16, however slim it is.
float FieldOfViewForWidth(float degrees)
{
    constexpr float HALF_DEGREES = std::numbers::pi_v<float> / 360.0f;
    const Camera* camera = Camera::Main();
    const float higher = camera ? std::max(9.0f / 16.0f / camera->Aspect(), 1.0f) : 1.0f;
    return std::atan(std::tan(degrees * HALF_DEGREES) * higher) / HALF_DEGREES;
}

} // namespace

void CameraBlend::Begin(CameraView from, float seconds, Vector3 motion)
{
    constexpr float FASTEST = 20.0f; // A camera that seems to be faster was put there.
    _from = from;
    _motion = motion.Length() < FASTEST ? motion : Vector3();
    _start = Clock::Time() - Clock::DeltaTime(); // The old view was seen in the frame before.
    _seconds = seconds;
}

CameraView CameraBlend::Toward(const CameraView& view) const
{
    const auto passed = static_cast<float>(Clock::Time() - _start);
    if (passed >= _seconds)
        return view;
    const float eased = SmoothStep(0.0f, _seconds, passed);
    return {Lerp(_from.Position + _motion * (passed * (1.0f - eased)), view.Position, eased),
            Slerp(_from.Rotation, view.Rotation, eased), Lerp(_from.FieldOfView, view.FieldOfView, eased)};
}

CameraView VirtualCamera::View()
{
    CameraView view{Owner()->Position(), Owner()->Rotation(),
                    KeepsWidth ? FieldOfViewForWidth(FieldOfView) : FieldOfView};
    if (const CameraNoise* noise = Owner()->FindBehaviour<CameraNoise>(); noise && noise->IsRunning())
        noise->AddTo(view);
    return view;
}

void CameraNoise::AddTo(CameraView& view) const
{
    if (!Profile)
        return;
    const double time = Clock::Time() * Profile->Frequency * FrequencyGain * 2.0 * std::numbers::pi;
    const Vector3 move = Scale(Profile->Position, {Sway(time, 0), Sway(time, 1), Sway(time, 2)}) * AmplitudeGain;
    const Vector3 turn = Scale(Profile->Rotation, {Sway(time, 3), Sway(time, 4), Sway(time, 5)}) * AmplitudeGain;
    view.Position += view.Rotation * move;
    view.Rotation = view.Rotation * Quaternion::FromEuler(turn);
}

VirtualCamera* StateDrivenCamera::Live()
{
    const Animator* animator = _animator ? _animator.Get() : Owner()->FindOnAncestors<Animator>();
    const auto state = std::ranges::find_if(_states, [&](const StateCamera& camera) {
        return camera.Camera && animator && animator->CurrentState().IsName(camera.State);
    });
    VirtualCamera* live = state != _states.end() ? state->Camera.Get() : _live.Get();
    if (!live) {
        const std::vector<VirtualCamera*> children = ChildCameras();
        live = children.empty() ? nullptr : children.front();
    }
    if (live != _live.Get()) {
        if (_live && state != _states.end())
            _blend.Begin(_view, state->BlendSeconds, _motion);
        _live = live;
        _place = live ? live->Owner()->Position() : Vector3();
    }
    return live;
}

CameraView StateDrivenCamera::View()
{
    VirtualCamera* live = Live();
    if (!live)
        return _view = {Owner()->Position(), Owner()->Rotation()};
    if (const float seconds = Clock::DeltaTime(); seconds > 0.0f)
        _motion = (live->Owner()->Position() - std::exchange(_place, live->Owner()->Position())) / seconds;
    return _view = _blend.Toward(live->View());
}

BaseVirtualCamera* CameraBrain::ActiveCamera() const
{
    BaseVirtualCamera* best = nullptr;
    for (BaseVirtualCamera* camera : BaseVirtualCamera::Running()) {
        const SceneObject* parent = camera->Owner()->Parent();
        const bool isOfRig = parent && parent->FindOnAncestors<StateDrivenCamera>();
        if (!isOfRig && (!best || camera->Priority > best->Priority))
            best = camera;
    }
    return best;
}

void CameraBrain::OnEnabled() { World::Current().At(FramePhase::Layout).Add({*this, &CameraBrain::Follow}); }

void CameraBrain::OnDisabled() { World::Current().At(FramePhase::Layout).Remove({*this, &CameraBrain::Follow}); }

void CameraBrain::Follow()
{
    Camera* camera = Owner()->FindBehaviour<Camera>();
    BaseVirtualCamera* live = ActiveCamera();
    if (!camera || !live)
        return;
    if (_live.Get() != live) {
        if (_live)
            _blend.Begin(_view, BlendSeconds);
        _live = live;
    }
    _view = _blend.Toward(live->View());
    Owner()->SetPosition(_view.Position);
    Owner()->SetRotation(_view.Rotation);
    camera->FieldOfView = _view.FieldOfView;
}

} // namespace Engine

/*
 * Moves an object behind the ball through exchangeable rigs. The controller hands its own object
 * and the target to the active rig and updates it late in each frame; the rig first moves and then
 * looks, each under its own switch. The rigs differ in how they ease the position and which angles
 * they turn.
 */
#include "lane/CameraFollow.h"

#include <cmath>

using namespace Engine;

namespace Gameplay {

namespace {

/// Gives the degrees from one direction to another, the shorter way round.
float TurnTo(float from, float to)
{
    float turn = to - from;
    // This brings the turn into 0 to 360 first: from 350 to 10 gives -340, then 20; from 10 to 350
    // gives 340, then -20.
    turn -= 360.0f * std::floor(turn / 360.0f);
    return turn > 180.0f ? turn - 360.0f : turn;
}

} // namespace

void BaseFollow::Prepare()
{
    _initialIsFollow = _isFollow;
    _initialIsLooking = _isLooking;
    OnPrepare();
}

void BaseFollow::ResetFollow()
{
    _isFollow = _initialIsFollow;
    _isLooking = _initialIsLooking;
    OnResetFollow();
}

void BaseFollow::Update()
{
    if (!Source || !Target || !Source->IsActive())
        return;
    if (_isFollow)
        FollowTarget();
    if (_isLooking)
        LookAtTarget();
}

void BehindFollow::FollowBehind(float distance, float xOffset)
{
    const Vector3 target = Target->Position(), source = Source->Position();
    if (target.z > _zEndPosition)
        return;
    const float yaw = Source->Rotation().Euler().y;
    const float turned = yaw + TurnTo(yaw, Target->Rotation().Euler().y) * Clamp01(_yRotationDamping);
    const Vector3 forward = Quaternion::FromEuler({0.0f, turned, 0.0f}) * Vector3::FORWARD;
    // Sideways and height are eased, but the distance along the lane is exact in every frame. Only
    // the lane's part of the distance is used: at a yaw of 60 degrees, 3 metres put the rig 1.5
    // behind.
    Source->SetPosition({Lerp(source.x, target.x + xOffset, Clamp01(_positionDamping.x)),
                         Lerp(source.y, target.y + _offset.y, Clamp01(_positionDamping.y)),
                         target.z + _offset.z - forward.z * distance});
}

Vector3 BehindFollow::LookEuler() const
{
    return Quaternion::Look(Target->Position() + _lookOffset - Source->Position()).Euler();
}

void PlayerTurnFollow::LookAtTarget()
{
    const Vector3 target = Target->Position();
    if (target.y < 0.0f || target.z > _zEndPosition)
        return;
    const Vector3 look = LookEuler();
    // Yaw is held at zero, so a ball that curves does not swing the view.
    Source->SetRotation(Quaternion::FromEuler({look.x, 0.0f, look.z}));
}

void OpponentTurnFollow::FollowTarget()
{
    const float z = Target->Position().z;
    // An offset of 2 that ends at 10 metres is 1 when the ball is at 5. A setting of zero or less
    // drops the offset at once and avoids the division.
    const float faded = _xOffsetToZeroByTargetZPosition > 0.0f ? Clamp01(z / _xOffsetToZeroByTargetZPosition) : 1.0f;
    FollowBehind(_zDistance.Evaluate(z), _offset.x * (1.0f - faded));
}

void OpponentTurnFollow::LookAtTarget()
{
    if (Target->Position().y < 0.0f)
        return;
    const Vector3 own = Source->Rotation().Euler();
    Source->SetRotation(Quaternion::FromEuler({own.x, LookEuler().y, own.z}));
}

void TestFollow::OnPrepare()
{
    _yAngle = 0.0f;
    _previousTargetPosition = {};
}

void TestFollow::FollowTarget()
{
    const Vector3 target = Target->Position();
    if (target.z > _zEndPosition)
        return;
    // The zero vector stands for no position yet; without this the first frame would glide in from
    // the origin.
    if (_previousTargetPosition == Vector3())
        _previousTargetPosition = target;
    const Vector3 previous = _previousTargetPosition;
    const Vector3 next{Lerp(previous.x, target.x, Clamp01(_positionDamping.x)),
                       Lerp(previous.y, target.y, Clamp01(_positionDamping.y)),
                       Lerp(previous.z, target.z, Clamp01(_positionDamping.z))};
    const Quaternion turn = Quaternion::FromEuler({0.0f, _yAngleApply.Evaluate(next.z) * _yAngle, 0.0f});
    Source->SetPosition(next + turn * _offset);
    // The eased point is kept, not the ball's own, so the lag carries over into the next frame.
    _previousTargetPosition = next;
}

void TestFollow::LookAtTarget()
{
    const Vector3 target = Target->Position();
    if (target.y >= 0.0f && target.z <= _zEndPosition)
        Source->SetRotation(Quaternion::Look(target + _lookOffset - Source->Position()));
}

void CameraFollowController::Follow(const std::shared_ptr<BaseFollow>& follow)
{
    // The old rig gets its switches back before Prepare saves them again; otherwise, when the same
    // rig returns, its changed switches would be saved as the initial ones.
    if (_activeFollow)
        _activeFollow->ResetFollow();
    _activeFollow = follow;
    if (!_activeFollow)
        return;
    // Prepare runs before the objects are set, so OnPrepare must not rely on them.
    _activeFollow->Prepare();
    _activeFollow->Target = _target;
    _activeFollow->Source = *Owner();
}

void CameraFollowController::OnLateUpdate()
{
    if (_activeFollow)
        _activeFollow->Update();
}

} // namespace Gameplay

#pragma once

#include <memory>

#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"

namespace Gameplay {

/// How a rig follows the ball. Metres and degrees; each damping is the share of the way taken in a frame, 0 to 1.
class BaseFollow : public Engine::Asset {
public:
    Engine::Ref<Engine::SceneObject> Source; ///< what is moved
    Engine::Ref<Engine::SceneObject> Target; ///< what is followed

    bool IsFollow() const { return _isFollow; }
    void SetIsFollow(bool isFollow) { _isFollow = isFollow; }
    bool IsLooking() const { return _isLooking; }
    void SetIsLooking(bool isLooking) { _isLooking = isLooking; }

    /// It becomes the active one; given up, its switches are as they were here.
    void Prepare();
    void ResetFollow();
    /// Once a frame while it is active.
    void Update();

    FIELDS(FIELD(_isFollow), FIELD(_isLooking))

protected:
    virtual void OnPrepare() { }
    virtual void OnResetFollow() { }
    virtual void FollowTarget() { }
    virtual void LookAtTarget() { }

private:
    bool _isFollow = true;
    bool _isLooking = true;
    bool _initialIsFollow = true;
    bool _initialIsLooking = true;
};

/// What the rigs behind the ball of either player share.
class BehindFollow : public BaseFollow {
public:
    FIELDS(FIELDS_OF(BaseFollow), FIELD(_zEndPosition), FIELD(_offset), FIELD(_lookOffset), FIELD(_yRotationDamping),
           FIELD(_positionDamping))

protected:
    /// Behind the target by so much, in the direction that the rig turns to.
    void FollowBehind(float distance, float xOffset);
    Engine::Vector3 LookEuler() const;

    float _zEndPosition = 0.0f; ///< beyond this the rig stays where it is
    Engine::Vector3 _offset;
    Engine::Vector3 _lookOffset;
    float _yRotationDamping = 1.0f;
    Engine::Vector3 _positionDamping;
};

/// At one distance behind the ball, looking straight down the lane.
class PlayerTurnFollow final : public BehindFollow {
public:
    FIELDS(FIELDS_OF(BehindFollow), FIELD(_zDistance))

private:
    void FollowTarget() override { FollowBehind(_zDistance, _offset.x); }
    void LookAtTarget() override;

    float _zDistance = 3.0f;
};

/// From the side at first, and further behind or nearer along the lane.
class OpponentTurnFollow final : public BehindFollow {
public:
    FIELDS(FIELDS_OF(BehindFollow), FIELD(_zDistance), FIELD(_xOffsetToZeroByTargetZPosition))

private:
    void FollowTarget() override;
    void LookAtTarget() override;

    Engine::Curve _zDistance; ///< along the lane
    float _xOffsetToZeroByTargetZPosition = 1.0f;
};

/// Swings round the ball on its way.
class TestFollow final : public BaseFollow {
public:
    FIELDS(FIELDS_OF(BaseFollow), FIELD(_zEndPosition), FIELD(_offset), FIELD(_lookOffset), FIELD(_positionDamping),
           FIELD(_yAngle), FIELD(_yAngleApply))

private:
    void OnPrepare() override;
    void FollowTarget() override;
    void LookAtTarget() override;

    float _zEndPosition = 0.0f;
    Engine::Vector3 _offset;
    Engine::Vector3 _lookOffset;
    Engine::Vector3 _positionDamping;
    float _yAngle = 0.0f;
    Engine::Curve _yAngleApply; ///< share of that angle along the lane
    Engine::Vector3 _previousTargetPosition;
};

/// Moves its object with the ball, in each player's turn in another way.
class CameraFollowController final : public Engine::Behaviour {
public:
    void OnPlayerTurn() { Follow(_playerTurnFollow); }
    void OnOpponentTurn() { Follow(_opponentTurnFollow); }
    /// None before the first turn.
    const std::shared_ptr<BaseFollow>& ActiveFollow() const { return _activeFollow; }

    void OnLateUpdate() override;

    FIELDS(FIELD(_target), FIELD(_playerTurnFollow), FIELD(_opponentTurnFollow))

private:
    void Follow(const std::shared_ptr<BaseFollow>& follow);

    Engine::Ref<Engine::SceneObject> _target;
    std::shared_ptr<BaseFollow> _playerTurnFollow;
    std::shared_ptr<BaseFollow> _opponentTurnFollow;
    std::shared_ptr<BaseFollow> _activeFollow;
};

} // namespace Gameplay

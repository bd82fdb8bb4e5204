#pragma once

#include <memory>

#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"

namespace Gameplay {

/// How a rig follows the ball. Metres and degrees; each damping is the share of the way taken in a frame, 0 to 1.
class BaseFollow : public Engine::Asset {
public:
    Engine::Ref<Engine::SceneObject> Source; ///< The object that is moved.
    Engine::Ref<Engine::SceneObject> Target; ///< The object that is followed.

    bool IsFollow() const { return _isFollow; }
    void SetIsFollow(bool isFollow) { _isFollow = isFollow; }
    bool IsLooking() const { return _isLooking; }
    void SetIsLooking(bool isLooking) { _isLooking = isLooking; }

    /// Begins to follow. The switches as they are now come back with `ResetFollow`.
    void Prepare();
    void ResetFollow();
    /// Moves the rig. It is called once a frame while this rig is active.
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

/// The common part of the rigs behind the ball, for the turns of either player.
class BehindFollow : public BaseFollow {
public:
    FIELDS(FIELDS_OF(BaseFollow), FIELD(_zEndPosition), FIELD(_offset), FIELD(_lookOffset), FIELD(_yRotationDamping),
           FIELD(_positionDamping))

protected:
    /// Puts the rig behind the target at this distance, in the direction that the rig turns to.
    void FollowBehind(float distance, float xOffset);
    Engine::Vector3 LookEuler() const;

    float _zEndPosition = 0.0f; ///< The rig stays where it is when the ball is beyond this.
    Engine::Vector3 _offset;
    Engine::Vector3 _lookOffset;
    float _yRotationDamping = 1.0f;
    Engine::Vector3 _positionDamping;
};

/// Stays at one distance behind the ball, and looks straight down the lane.
class PlayerTurnFollow final : public BehindFollow {
public:
    FIELDS(FIELDS_OF(BehindFollow), FIELD(_zDistance))

private:
    void FollowTarget() override { FollowBehind(_zDistance, _offset.x); }
    void LookAtTarget() override;

    float _zDistance = 3.0f;
};

/// Looks from the side at first, and comes further behind or nearer along the lane.
class OpponentTurnFollow final : public BehindFollow {
public:
    FIELDS(FIELDS_OF(BehindFollow), FIELD(_zDistance), FIELD(_xOffsetToZeroByTargetZPosition))

private:
    void FollowTarget() override;
    void LookAtTarget() override;

    Engine::Curve _zDistance; ///< The distance behind the ball, along the lane.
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
    Engine::Curve _yAngleApply; ///< The share of the angle that the rig turns, along the lane.
    Engine::Vector3 _previousTargetPosition;
};

/// Moves its object with the ball, in each player's turn in another way.
class CameraFollowController final : public Engine::Behaviour {
public:
    void OnPlayerTurn() { Follow(_playerTurnFollow); }
    void OnOpponentTurn() { Follow(_opponentTurnFollow); }
    /// Gives the rig that moves the object now, or null before the first turn.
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

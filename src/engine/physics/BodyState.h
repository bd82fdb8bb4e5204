#pragma once

#include <memory>
#include <vector>

#include <BulletDynamics/Dynamics/btRigidBody.h>

#include "engine/physics/Body.h"
#include "engine/physics/Solid.h"

namespace Engine {

inline btVector3 ToBullet(Vector3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
inline btTransform ToBullet(Vector3 position, Quaternion rotation)
{
    return btTransform(ToBullet(rotation), ToBullet(position));
}
inline Vector3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quaternion FromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }

/// A box along the axes that holds a solid, or all solids of a body.
struct Hold {
    btVector3 Min{BT_LARGE_FLOAT, BT_LARGE_FLOAT, BT_LARGE_FLOAT};
    btVector3 Max{-BT_LARGE_FLOAT, -BT_LARGE_FLOAT, -BT_LARGE_FLOAT};

    void Include(const Hold& other)
    {
        Min.setMin(other.Min);
        Max.setMax(other.Max);
    }
    bool Overlaps(const Hold& other) const
    {
        return Min.x() <= other.Max.x() && Max.x() >= other.Min.x() && Min.z() <= other.Max.z()
            && Max.z() >= other.Min.z() && Min.y() <= other.Max.y() && Max.y() >= other.Min.y();
    }
};

/// A solid as the library sees it.
struct Part {
    Solid* Source;
    Body* Whole;
    btRigidBody* Rigid; ///< The library's body, which all parts of the whole share.
    btTransform OnBody = btTransform::getIdentity(); ///< The place in the frame of the body's masses.
    btTransform World = btTransform::getIdentity();
    Hold Box = {};
    int Rank = 0; ///< The place among all parts of the simulation.
};

struct BodyState {
    BodyState()
        : Rigid(0.0f, nullptr, nullptr)
    {
    }

    /// The origin of the library's body is the centre of mass, and its axes are those of the inertia tensor.
    btRigidBody Rigid;
    btTransform MassFrame = btTransform::getIdentity(); ///< The frame of the masses in the body's space.
    btVector3 Tensor{1.0f, 1.0f, 1.0f};
    std::vector<std::unique_ptr<Part>> Parts;
    Hold Box;

    Simulation* Home = nullptr;
    bool HasOwnCenter = false;
    bool HasOwnTensor = false;
    bool MassIsStale = false;

    bool Awake = true; ///< The body takes part in the step. Ground only does after it was put somewhere.
    bool IsRestless = false; ///< Neither the body nor what touches it may fall asleep.
    float QuietSeconds = 0.0f; ///< The seconds since the body last moved noticeably.
    bool HasMoved = false; ///< The body has moved in this step.
    bool IsTouched = false; ///< The body was touched in this step.
    bool BoxIsStale = true;

    bool HasTarget = false;
    Vector3 TargetPosition;
    Quaternion TargetRotation;
    /// The speed at which somebody put the body elsewhere, beside its own velocity.
    btVector3 Carried{0.0f, 0.0f, 0.0f};
    btVector3 Earlier{0.0f, 0.0f, 0.0f}; ///< The speed at which it was moved from outside in the step before.
};

} // namespace Engine

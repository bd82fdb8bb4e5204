#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace Engine {

class Simulation;
struct BodyState;
struct Solid;

/// Says what a push means. The first two act throughout the next step, in newtons or m/s²; the others act at once, in
/// newton seconds or m/s. Torques do the same about the centre of mass.
enum class ForceMode { Force, Acceleration, Impulse, VelocityChange };

/// Says whether a body is looked after on its way through a step as well. Without that a fast one would jump over thin
/// grounds. Dynamic bodies never miss each other.
enum class CollisionDetection { Discrete, Continuous };

/// A body of the simulation, in metres, kilograms, seconds and radians. It keeps its properties while it takes no part.
class Body {
public:
    enum class Kind : uint8_t {
        Ground, ///< A ground stays, or is put elsewhere at once. Grounds do not meet each other.
        Mover,
    };

    explicit Body(Kind kind = Kind::Mover);
    Body(const Body&) = delete;
    Body& operator=(const Body&) = delete;
    ~Body();

    /// Bodies are dealt with in the order of this number, so that a throw does not depend on who was added first.
    uint32_t Order = 0;

    /// Adds a solid, which stays its owner's. The owner takes it off before its end.
    void Add(Solid& solid);
    void Remove(Solid& solid);

    // --- Place

    Vector3 Position() const { return _position; }
    Quaternion Rotation() const { return _rotation; }
    /// Puts the body there at once. Its velocities stay.
    void Place(Vector3 position, Quaternion rotation);
    /// Sets the place for the next step. A kinematic body then moves there and pushes what is in its way; a dynamic one
    /// is put there and goes on with its own velocity.
    void MoveTo(Vector3 position, Quaternion rotation);

    // --- Motion

    Vector3 Velocity() const; ///< Gives the velocity of the centre of mass.
    Vector3 AngularVelocity() const;
    void SetVelocity(Vector3 velocity);
    void SetAngularVelocity(Vector3 velocity);
    /// Pushes the centre of mass. Only dynamic bodies, which are movers that are not kinematic, take pushes.
    void AddForce(Vector3 force, ForceMode mode = ForceMode::Force);
    void AddTorque(Vector3 torque, ForceMode mode = ForceMode::Force);

    /// Answers whether the body is at rest, and left out until something touches or changes it.
    bool IsSleeping() const;
    void WakeUp();

    // --- Properties

    /// Answers whether the body is kinematic: it then goes where it is told and gives way to nothing.
    bool IsKinematic() const { return _isKinematic; }
    /// Makes the body kinematic or dynamic. Either way it begins at rest.
    void SetKinematic(bool kinematic);

    float Mass() const { return _mass; }
    /// Sets the mass. A centre of mass and an inertia tensor that were set stay as they are.
    void SetMass(float mass);
    /// Gives the centre of mass in the body's own space, in metres whatever its scale. It follows from the solids until
    /// it is set.
    Vector3 CenterOfMass() const;
    void SetCenterOfMass(Vector3 center);
    /// Gives the inertia in kg m² about the tensor's own three axes. It follows from the solids until it is set.
    Vector3 InertiaTensor() const;
    void SetInertiaTensor(Vector3 tensor);
    void SetInertiaTensorRotation(Quaternion rotation);

    bool UsesGravity() const { return _useGravity; }
    void SetUseGravity(bool use);
    /// Gives the share of the velocity that is lost a second. However large, it stops a body and never turns it back.
    float Drag() const { return _drag; }
    void SetDrag(float drag) { _drag = drag; }
    float AngularDrag() const { return _angularDrag; }
    void SetAngularDrag(float drag) { _angularDrag = drag; }
    CollisionDetection Detection() const { return _detection; }
    void SetDetection(CollisionDetection detection) { _detection = detection; }
    /// Sets how fast the body may leave another one in which it got stuck.
    void SetMaxDepenetrationVelocity(float velocity) { _maxDepenetrationVelocity = velocity; }
    void SetMaxAngularVelocity(float velocity) { _maxAngularVelocity = velocity; }

protected:
    /// Takes over a centre of mass and a tensor that were set on the other body.
    void CopyMassFrameFrom(const Body& other);

    float _mass = 1.0f;
    float _drag = 0.0f;
    float _angularDrag = 0.05f;
    float _maxDepenetrationVelocity = 10.0f;
    float _maxAngularVelocity = 50.0f;
    CollisionDetection _detection = CollisionDetection::Discrete;
    bool _useGravity = true;
    bool _isKinematic = false;

private:
    friend class Simulation;

    bool IsGround() const { return _kind == Kind::Ground; }
    bool IsDynamic() const { return !IsGround() && !_isKinematic; }
    void UpdateMass() const;
    void UpdatePlace();

    Vector3 _position;
    Quaternion _rotation;
    Kind _kind;
    std::unique_ptr<BodyState> _state; ///< The simulation library's side of the body.
};

} // namespace Engine

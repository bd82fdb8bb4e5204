#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

/// Where an object was after the last two physics steps, and where it is seen between them. Without it a ball that
/// moves evenly goes two steps in one frame and three in the next.
class SeenBetweenSteps final {
public:
    /// The version, if any, tells its owner whether others have moved the object: being seen elsewhere does not count.
    explicit SeenBetweenSteps(SceneObject& object, uint32_t* placementVersion = nullptr);

    SceneObject* Object;

    /// After each step.
    void Remember();
    /// Between the two steps, unless somebody has put it elsewhere since.
    void Show(float share);
    /// To where the last step left it, to the bit.
    void Return();

private:
    struct Place {
        Vector3 Position;
        Quaternion Rotation;
        bool operator==(const Place&) const = default;
    };
    Place World() const { return {Object->Position(), Object->Rotation()}; }
    Place Local() const { return {Object->LocalPosition(), Object->LocalRotation()}; }
    template <class Move>
    void Unnoticed(Move move);

    uint32_t* _placementVersion;
    Place _before; ///< in the world
    Place _now;
    Place _own; ///< `_now` as the object keeps it
    Place _seen; ///< the same of where it is shown
    bool _isShown = false;
};

} // namespace Engine

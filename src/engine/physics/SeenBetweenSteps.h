#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

/// Keeps where an object was after the last two physics steps, and shows it between them. Without it a ball that moves
/// evenly goes two steps in one frame and three in the next.
class SeenBetweenSteps final {
public:
    /// The version, if any, tells its owner whether others have moved the object. Being shown elsewhere does not count.
    explicit SeenBetweenSteps(SceneObject& object, uint32_t* placementVersion = nullptr);

    SceneObject* Object;

    /// Takes down the object's place after each step.
    void Remember();
    /// Shows the object between the two steps, unless somebody has put it elsewhere since.
    void Show(float share);
    /// Puts the object back where the last step left it, to the bit.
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
    Place _before; ///< The place in the world after the step before the last.
    Place _now;
    Place _own; ///< The place of `_now` as the object itself keeps it.
    Place _seen; ///< The place where the object is shown, as the object itself keeps it.
    bool _isShown = false;
};

} // namespace Engine

#pragma once

#include "engine/scene/Asset.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// How the values of two surfaces become one. Where they disagree, the later rule of this list holds.
enum class CombineRule { Average, Minimum, Multiply, Maximum };

/// What a surface is like. Colliders share it: a change acts on all of them, and on what they touch already, from the
/// next physics step on.
class PhysicsMaterial : public Asset {
public:
    float StaticFriction = 0.6f; ///< holds what does not slide yet
    float DynamicFriction = 0.6f; ///< brakes what slides
    float Bounciness = 0.0f; ///< share of the speed that comes back
    CombineRule FrictionCombine = CombineRule::Average;
    CombineRule BounceCombine = CombineRule::Average;

    FIELDS(FIELD(StaticFriction), FIELD(DynamicFriction), FIELD(Bounciness), FIELD(FrictionCombine),
           FIELD(BounceCombine))
};

} // namespace Engine

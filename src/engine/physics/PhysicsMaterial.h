#pragma once

#include "engine/scene/Asset.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// Says how the values of two surfaces become one. Where they disagree, the later rule of this list holds.
enum class CombineRule { Average, Minimum, Multiply, Maximum };

/// The properties of a surface. Colliders share it: a change acts on all of them, and on what they touch already, from
/// the next physics step on.
class PhysicsMaterial : public Asset {
public:
    float StaticFriction = 0.6f; ///< This friction holds bodies that do not slide yet.
    float DynamicFriction = 0.6f; ///< This friction brakes bodies that slide.
    float Bounciness = 0.0f; ///< The share of the speed that comes back.
    CombineRule FrictionCombine = CombineRule::Average;
    CombineRule BounceCombine = CombineRule::Average;

    FIELDS(FIELD(StaticFriction), FIELD(DynamicFriction), FIELD(Bounciness), FIELD(FrictionCombine),
           FIELD(BounceCombine))
};

} // namespace Engine

#pragma once

#include <memory>

#include "engine/base/List.h"
#include "engine/base/Text.h"
#include "engine/motion/AnimationClip.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Fields.h"

namespace Engine {

enum class ParameterKind {
    Trigger, ///< stays set until a transition takes it
    Bool,
    Integer,
    Float,
};

struct AnimatorParameter {
    Text Name;
    ParameterKind Kind = ParameterKind::Trigger;
    float Value = 0.0f; ///< at the start

    FIELDS(FIELD(Name), FIELD(Kind), FIELD(Value))
};

enum class ConditionKind {
    IsSet, ///< a trigger or a bool
    IsNotSet,
    Equals,
    IsNot,
    IsAbove,
    IsBelow,
};

struct AnimatorCondition {
    Text Parameter;
    ConditionKind Kind = ConditionKind::IsSet;
    float Value = 0.0f;

    FIELDS(FIELD(Parameter), FIELD(Kind), FIELD(Value))
};

struct AnimatorTransition {
    Text To; ///< a state of the same layer
    List<AnimatorCondition> Conditions; ///< all of them must hold
    float After = -1.0f; ///< normalised time that must have passed; below 0: any
    float Seconds = 0.0f; ///< in which the old pose gives way to the new one

    FIELDS(FIELD(To), FIELD(Conditions), FIELD(After), FIELD(Seconds))
};

struct AnimatorState {
    Text Name;
    std::shared_ptr<AnimationClip> Clip; ///< none shows nothing, and takes its time all the same
    float Speed = 1.0f; ///< below 0 it runs backwards
    Text SpeedParameter; ///< a float that the speed is multiplied by
    List<AnimatorTransition> Transitions; ///< the first that holds is taken
    List<Text> Behaviours; ///< classes of `StateBehaviour`

    FIELDS(FIELD(Name), FIELD(Clip), FIELD(Speed), FIELD(SpeedParameter), FIELD(Transitions), FIELD(Behaviours))
};

/// States of which one is current. Later layers write over earlier ones.
struct AnimatorLayer {
    List<AnimatorState> States; ///< the first is where it starts
    List<AnimatorTransition> FromAnyState; ///< looked at before those of the state

    FIELDS(FIELD(States), FIELD(FromAnyState))
};

/// What an animator does, as data. Many animators may share it. A panel that waits, is shown by the trigger "Show", and
/// goes back when it was seen twice through:
///
///     {"Parameters": [{"Name": "Show"}, {"Name": "Pace", "Kind": "Float", "Value": 1}],
///      "Layers": [{"States": [
///          {"Name": "Idle", "Clip": {"Length": 1, "IsLooping": true},
///           "Transitions": [{"To": "Shown", "Conditions": [{"Parameter": "Show"}], "Seconds": 0.2}]},
///          {"Name": "Shown", "Clip": "animations/PanelShown.json", "SpeedParameter": "Pace",
///           "Behaviours": ["NotifyAnimationChanged"], "Transitions": [{"To": "Idle", "After": 2}]}]}]}
///
/// An animator refers to its file, `"Animator": {"Controller": "animators/Panel.json"}`, or holds it in place.
class AnimatorController : public Asset {
public:
    List<AnimatorParameter> Parameters;
    List<AnimatorLayer> Layers;

    /// One that nobody has filled yet has a state all the same, which takes its time.
    void OnLoaded() override
    {
        if (Layers.empty())
            Layers = {AnimatorLayer{{AnimatorState()}, {}}};
    }

    FIELDS(FIELD(Parameters), FIELD(Layers))
};

} // namespace Engine

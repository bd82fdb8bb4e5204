#pragma once

#include <memory>

#include "engine/base/List.h"
#include "engine/base/Text.h"
#include "engine/motion/AnimationClip.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Fields.h"

namespace Engine {

enum class ParameterKind {
    Trigger, ///< A trigger stays set until a transition takes it.
    Bool,
    Integer,
    Float,
};

struct AnimatorParameter {
    Text Name;
    ParameterKind Kind = ParameterKind::Trigger;
    float Value = 0.0f; ///< The value at the start.

    FIELDS(FIELD(Name), FIELD(Kind), FIELD(Value))
};

enum class ConditionKind {
    IsSet, ///< The condition is for a trigger or a bool.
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
    Text To; ///< The name of a state of the same layer.
    List<AnimatorCondition> Conditions; ///< All of the conditions must hold.
    float After = -1.0f; ///< The normalised time that must have passed. Below 0 any time will do.
    float Seconds = 0.0f; ///< The old pose gives way to the new one in this time.

    FIELDS(FIELD(To), FIELD(Conditions), FIELD(After), FIELD(Seconds))
};

struct AnimatorState {
    Text Name;
    std::shared_ptr<AnimationClip> Clip; ///< A state without a clip shows nothing, and takes its time all the same.
    float Speed = 1.0f; ///< The clip runs backwards when the speed is below 0.
    Text SpeedParameter; ///< The name of a float that the speed is multiplied by.
    List<AnimatorTransition> Transitions; ///< The first transition that holds is taken.
    List<Text> Behaviours; ///< The names of classes of `StateBehaviour`.

    FIELDS(FIELD(Name), FIELD(Clip), FIELD(Speed), FIELD(SpeedParameter), FIELD(Transitions), FIELD(Behaviours))
};

/// Several states, of which one is current. Later layers write over earlier ones.
struct AnimatorLayer {
    List<AnimatorState> States; ///< The layer starts with the first state.
    List<AnimatorTransition> FromAnyState; ///< These transitions are looked at before those of the state.

    FIELDS(FIELD(States), FIELD(FromAnyState))
};

/// The plan of an animator, as data. Many animators may share it. A panel that waits, is shown by the trigger "Show",
/// and goes back when it was seen twice through:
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

    /// A controller that nobody has filled yet has a state all the same, which takes its time.
    void OnLoaded() override
    {
        if (Layers.empty())
            Layers = {AnimatorLayer{{AnimatorState()}, {}}};
    }

    FIELDS(FIELD(Parameters), FIELD(Layers))
};

} // namespace Engine

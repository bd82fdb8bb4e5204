/*
 * Runs one state machine for each layer of a controller and writes the resulting poses to the
 * object. A step moves the time of each layer, takes at most one transition in it, collects the
 * poses, applies them and only then calls the behaviours of the states. The layers are made when
 * first needed and point into the controller's data, so a new controller or a switched-off object
 * drops them. States changed between steps leave notices and skipped poses behind, which the next
 * step handles before its own.
 */
#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/motion/TweenRunner.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/World.h"

namespace Engine {

namespace {

// NaN differs from every number, itself included, so the comparison in `CollectPoses` sees a pose
// that has yet to be written.
constexpr double NOTHING_SHOWN = std::numeric_limits<double>::quiet_NaN();

std::vector<std::shared_ptr<StateBehaviour>> MakeBehaviours(const AnimatorState& state)
{
    std::vector<std::shared_ptr<StateBehaviour>> made;
    for (const Text& name : state.Behaviours) {
        const auto* entry = World::Current().Classes().Find(name);
        const std::shared_ptr<Behaviour> behaviour = entry ? entry->Class->Create() : nullptr;
        // An unknown name and a class of another kind both end as null here. They are logged and
        // left out, and the other behaviours are still made.
        if (auto stateBehaviour = std::dynamic_pointer_cast<StateBehaviour>(behaviour))
            made.push_back(std::move(stateBehaviour));
        else
            Log::Error("The state {0} has an unknown behaviour \"{1}\"", state.Name, name);
    }
    return made;
}

} // namespace

uint32_t StateHash(std::string_view name)
{
    // An empty name gives this start value. The product wraps at 32 bits, and the cast below makes
    // the result the same whether char is signed or not.
    uint32_t hash = 2166136261u;
    for (const char letter : name)
        hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return hash;
}

bool AnimatorStateInfo::IsName(std::string_view name) const { return NameHash == StateHash(name); }

// What one animator needs to play a state. A state without a clip gets an empty one, so that
// `Pose` has a clip and a length in every case.
struct Animator::State {
    State(const AnimatorState& source, SceneObject& root)
        : Source(&source)
        , Hash(StateHash(source.Name))
        , Pose(source.Clip ? source.Clip : std::make_shared<AnimationClip>(), root)
        , Behaviours(MakeBehaviours(source))
    {
    }

    // Points into the controller's list of states, so that list must stay unchanged while the
    // layers exist.
    const AnimatorState* Source;
    uint32_t Hash;
    ClipPose Pose;
    std::vector<std::shared_ptr<StateBehaviour>> Behaviours;
};

struct Animator::Layer {
    const AnimatorLayer* Source;
    std::vector<std::shared_ptr<State>> States;
    std::shared_ptr<State> Current = nullptr; ///< The state is null only for a layer without states.
    double Time = 0.0; ///< The time in rounds, of which a menu that stays open counts very many.
    // The clip time of the pose collected last. It is NaN before the first one, after each `Enter`
    // and during a fade.
    double ShownSeconds = NOTHING_SHOWN;

    std::shared_ptr<State> Fading = nullptr; ///< This state gives way to the current one.
    double FadingTime = 0.0;
    float FadeSeconds = 0.0f;
    float FadePassed = 0.0f;

    /// Gives the time within the current clip.
    double Seconds() const
    {
        const AnimationClip& clip = Current->Pose.Clip();
        // A clip of 2 s at 1.4 rounds stays at 2 s, so its time stops changing and the pose is not
        // written again. A loop passes its full time on, as `ClipPose::Apply` wraps it.
        return (clip.IsLooping ? Time : std::clamp(Time, 0.0, 1.0)) * clip.Seconds();
    }
    AnimatorStateInfo Info() const
    {
        return Current ? AnimatorStateInfo{Current->Hash, Current->Pose.Clip().Seconds(), static_cast<float>(Time)}
                       : AnimatorStateInfo{};
    }
};

// A state change that is still to be told. `Info` is taken at the moment of the change, since the
// layer has moved on by the time it is told, and `Of` keeps the state alive even when the layers
// are dropped.
struct Animator::Notice {
    std::shared_ptr<State> Of;
    AnimatorStateInfo Info;
    int Layer;
    bool IsEntry;
};

/// A pose that the object is to take on.
struct Animator::Shown {
    std::shared_ptr<State> Of;
    double Seconds;
    float Weight;
};

// Both are defined here because the vectors of layers, notices and poses need the full types,
// which the header only declares.
Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::SetController(std::shared_ptr<AnimatorController> controller)
{
    _controller = std::move(controller);
    _parameters.clear();
    _layers.clear();
    _skippedPoses.clear();
}

// --- Parameters

float Animator::GetParameter(std::string_view name) const
{
    // Only values that were set are kept here. The others come from the controller, which is not
    // written to as other animators may share it, and unknown names give 0.
    const auto found = std::ranges::find(_parameters, name, &std::pair<std::string, float>::first);
    if (found != _parameters.end())
        return found->second;
    if (_controller)
        for (const AnimatorParameter& parameter : _controller->Parameters)
            if (parameter.Name == name)
                return parameter.Value;
    return 0.0f;
}

void Animator::SetParameter(std::string_view name, float value)
{
    // `OnDisabled` clears the parameters with the object. A value taken after that would still be
    // there when the object begins anew.
    if (!Owner() || !Owner()->IsActive())
        return;
    const auto found = std::ranges::find(_parameters, name, &std::pair<std::string, float>::first);
    if (found != _parameters.end())
        found->second = value;
    else
        _parameters.emplace_back(name, value);
}

// --- States

std::vector<Animator::Layer>& Animator::Layers()
{
    if (!_layers.empty() || !_controller || !Owner())
        return _layers;
    for (const AnimatorLayer& source : _controller->Layers) {
        // The layer must be in `_layers` before `Enter` is called, which works out its number from
        // its place in that vector.
        Layer& layer = _layers.emplace_back(Layer{.Source = &source, .States = {}});
        for (const AnimatorState& state : source.States)
            layer.States.push_back(std::make_shared<State>(state, *Owner()));
        // There is no current state to leave yet, so this adds just the notice of entry. It waits
        // for the next `Advance`.
        if (!layer.States.empty())
            Enter(layer, layer.States.front(), 0.0f, 0.0f, _waitingNotices);
    }
    return _layers;
}

AnimatorStateInfo Animator::CurrentState(int layer) const
{
    // Making the layers here lets a caller who asks before the first frame see the first state and
    // not zeroes.
    const std::vector<Layer>& layers = const_cast<Animator*>(this)->Layers();
    return layer >= 0 && layer < static_cast<int>(layers.size()) ? layers[static_cast<size_t>(layer)].Info()
                                                                 : AnimatorStateInfo();
}

void Animator::Play(uint32_t stateHash, int number, float normalizedTime)
{
    // The call also makes the layers if need be, so `_layers` can be used directly below.
    if (number < 0 || number >= static_cast<int>(Layers().size()))
        return;
    Layer& layer = _layers[static_cast<size_t>(number)];
    const auto state = std::ranges::find(layer.States, stateHash, [](const auto& state) { return state->Hash; });
    if (state != layer.States.end())
        Enter(layer, *state, normalizedTime, 0.0f, _waitingNotices);
    else if (layer.States.size() > 1)
        Log::Error("{0} has no such state to play on layer {1}", Owner()->Name, number);
}

// Makes a state current and starts its time. Entering the state that is current already begins it
// anew without notices. The order matters: the old state's info, time and pose must be read before
// the fields are overwritten.
void Animator::Enter(Layer& layer, std::shared_ptr<State> state, float time, float fadeSeconds,
                     std::vector<Notice>& notices)
{
    const int number = static_cast<int>(&layer - _layers.data());
    const bool isNew = layer.Current != state;
    // `ShownSeconds` is also NaN during a fade, although the state has been on show by then. That
    // is why the test for a skipped pose asks for `Fading` too.
    if (isNew && layer.Current) {
        notices.push_back({layer.Current, layer.Info(), number, /*IsEntry=*/false});
        // The next state may count on the pose of this one, such as a window's first state on its second visit.
        if (!layer.Fading && std::isnan(layer.ShownSeconds))
            _skippedPoses.push_back({layer.Current, layer.Seconds(), 1.0f});
    }
    // A fade that is cut short is not continued: the state that was fading is dropped, and the new
    // fade starts from the current one, frozen at the time it has now.
    layer.Fading = fadeSeconds > 0.0f ? layer.Current : nullptr;
    layer.FadingTime = layer.Time;
    layer.FadeSeconds = fadeSeconds;
    layer.FadePassed = 0.0f;
    layer.Current = std::move(state);
    layer.Time = time;
    layer.ShownSeconds = NOTHING_SHOWN;
    if (isNew)
        notices.push_back({layer.Current, layer.Info(), number, /*IsEntry=*/true});
}

bool Animator::Holds(const AnimatorTransition& transition, const Layer& layer) const
{
    // With `After` at 2, a state at 1.9 rounds still waits. A transition without conditions passes
    // the check below, so its time alone decides.
    if (transition.After >= 0.0f && layer.Time < transition.After)
        return false;
    return std::ranges::all_of(transition.Conditions, [&](const AnimatorCondition& condition) {
        const float value = GetParameter(condition.Parameter);
        switch (condition.Kind) {
        case ConditionKind::IsSet:
            return value != 0.0f;
        case ConditionKind::IsNotSet:
            return value == 0.0f;
        case ConditionKind::Equals:
            return value == condition.Value;
        case ConditionKind::IsNot:
            return value != condition.Value;
        case ConditionKind::IsAbove:
            return value > condition.Value;
        case ConditionKind::IsBelow:
            return value < condition.Value;
        }
        // This is reached only when `Kind` holds a number outside the enum, and the condition then
        // fails.
        return false;
    });
}

// Gives the first transition that holds, or null, and uses up the triggers it names. Triggers of
// transitions that were not taken stay set. The layers share the parameters and are moved in
// order, so a trigger taken by one layer is gone for those after it.
const AnimatorTransition* Animator::FindTransition(const Layer& layer)
{
    const auto isTrigger = [&](const AnimatorCondition& condition) {
        return std::ranges::any_of(_controller->Parameters, [&](const AnimatorParameter& parameter) {
            return parameter.Kind == ParameterKind::Trigger && parameter.Name == condition.Parameter;
        });
    };
    for (const auto* transitions : {&layer.Source->FromAnyState, &layer.Current->Source->Transitions})
        for (const AnimatorTransition& transition : *transitions) {
            const bool leadsHere = transition.To == layer.Current->Source->Name;
            // A transition leads into the current state itself only by a trigger that somebody just set; a bool would
            // begin the state anew for ever.
            if (!Holds(transition, layer) || (leadsHere && std::ranges::none_of(transition.Conditions, isTrigger)))
                continue;
            for (const AnimatorCondition& condition : transition.Conditions)
                if (isTrigger(condition))
                    ResetTrigger(condition.Parameter);
            return &transition;
        }
    return nullptr;
}

// --- Playing

void Animator::OnEnabled()
{
    TweenRunner::AfterTweens().Add({*this, &Animator::Step});
    // This restarts states that outlived a switch-off of the animator alone. After the object was
    // off there are no layers, and the next step makes them.
    for (Layer& layer : _layers)
        if (layer.Current)
            Enter(layer, layer.Current, 0.0f, 0.0f, _waitingNotices);
}

void Animator::OnDisabled()
{
    TweenRunner::AfterTweens().Remove({*this, &Animator::Step});
    // Only when the object itself is off is everything forgotten. Otherwise the layers and
    // parameters stay for `OnEnabled`.
    if (!Owner()->IsActive()) {
        _layers.clear();
        _skippedPoses.clear();
        _parameters.clear();
    }
}

void Animator::Step() { Advance(Clock::DeltaTime()); }

void Animator::Advance(float seconds)
{
    std::vector<Notice> notices;
    for (Layer& layer : Layers())
        if (layer.Current)
            Advance(layer, seconds, notices);
    // This comes after the loop above, which can add skipped poses itself. They go first, so that
    // the current poses write over them.
    std::vector<Shown> poses = std::exchange(_skippedPoses, {});
    for (Layer& layer : _layers)
        if (layer.Current)
            CollectPoses(layer, poses);
    // Waiting notices are older than those of this step and are told first. The list is emptied
    // before any behaviour runs, as one that calls `Play` adds new notices for the next step.
    notices.insert(notices.begin(), _waitingNotices.begin(), _waitingNotices.end());
    _waitingNotices.clear();

    // From here on anything may happen to this animator, as a pose can switch off its very object.
    for (const Shown& shown : poses)
        shown.Of->Pose.Apply(shown.Seconds, shown.Weight);
    Tell(notices);
}

void Animator::Advance(Layer& layer, float seconds, std::vector<Notice>& notices)
{
    const AnimatorState& state = *layer.Current->Source;
    const float speed = state.Speed * (state.SpeedParameter.empty() ? 1.0f : GetParameter(state.SpeedParameter));
    // Half a second at speed 2 on a clip of 4 s adds 0.25 rounds. The fade below counts plain
    // seconds, whatever the speed.
    layer.Time += seconds * speed / layer.Current->Pose.Clip().Seconds();
    layer.FadePassed += seconds;
    if (layer.FadePassed >= layer.FadeSeconds)
        layer.Fading = nullptr;

    // Looked at after the time has moved, and once per call. A long step does not run through
    // several states, and the next one begins at 0 without the time left over.
    const AnimatorTransition* const transition = FindTransition(layer);
    if (!transition)
        return;
    const auto next = std::ranges::find(layer.States, transition->To, [](const auto& to) { return to->Source->Name; });
    if (next != layer.States.end())
        Enter(layer, *next, 0.0f, transition->Seconds, notices);
    else
        Log::Error("{0} has a transition to \"{1}\", which is no state of its layer", _controller->Name,
                   transition->To);
}

void Animator::CollectPoses(Layer& layer, std::vector<Shown>& poses)
{
    const double seconds = layer.Seconds();
    // The old pose is written in full and the current one over it by its share: 0.05 s into a fade
    // of 0.2 s gives 0.25. `Fading` is set only for a fade above 0 s, so the division is sound.
    if (layer.Fading) {
        poses.push_back({layer.Fading, layer.FadingTime * layer.Fading->Pose.Clip().Seconds(), 1.0f});
        poses.push_back({layer.Current, seconds, layer.FadePassed / layer.FadeSeconds});
        // The first frame after the fade then writes the current pose in full, even if its time
        // has not moved.
        layer.ShownSeconds = NOTHING_SHOWN;
    } else if (seconds != layer.ShownSeconds) {
        poses.push_back({layer.Current, seconds, 1.0f});
        layer.ShownSeconds = seconds;
    }
}

void Animator::Tell(const std::vector<Notice>& notices)
{
    // A behaviour may do away with this animator, so `self` is asked again before each call. The
    // notices belong to the caller and do not depend on the members.
    const Ref<Animator> self = *this;
    for (const Notice& notice : notices)
        for (const auto& behaviour : notice.Of->Behaviours)
            Guarded([&] {
                if (self && notice.IsEntry)
                    behaviour->OnStateEntered(*this, notice.Info, notice.Layer);
                else if (self)
                    behaviour->OnStateLeft(*this, notice.Info, notice.Layer);
            });
}

} // namespace Engine

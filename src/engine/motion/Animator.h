#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/AnimatorController.h"
#include "engine/scene/Behaviour.h"

namespace Engine {

class Animator;

/// The state that a layer plays, and how far it has come.
struct AnimatorStateInfo {
    uint32_t NameHash = 0; ///< The hash that `StateHash` gives for the state's name.
    float Length = 0.0f; ///< The seconds of one round at the speed 1.
    /// The time in rounds. It is above 1 when the state ran beyond its end, and below 0 when it ran back beyond its
    /// start.
    float NormalizedTime = 0.0f;

    bool IsName(std::string_view name) const;
};

uint32_t StateHash(std::string_view name);

/// A behaviour that belongs to a state of a controller. Each animator makes its own.
class StateBehaviour : public Behaviour {
public:
    virtual void OnStateEntered(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) { }
    virtual void OnStateLeft(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) { }
};

/// Plays the states of a controller on its object, once a frame after the tweens. Triggers and other parameters are
/// looked at then, so the state read right after setting one is still the old one. Every state takes on its pose, also
/// one that is left before its first frame; a state that was shown to its end leaves its values alone. An animator that
/// is switched off stands still, and shows the same states from their start when it is on again. When its object is
/// switched on again it begins anew, with the first states.
class Animator final : public Behaviour {
public:
    Animator();
    ~Animator() override;

    const std::shared_ptr<AnimatorController>& Controller() const { return _controller; }
    /// Sets the controller, and begins with the first states of the new one.
    void SetController(std::shared_ptr<AnimatorController> controller);

    // Sets a trigger. Parameters that the controller does not know do no harm. While the animator's object is switched
    // off none are taken.
    void SetTrigger(std::string_view name) { SetParameter(name, 1.0f); }
    void ResetTrigger(std::string_view name) { SetParameter(name, 0.0f); }
    void SetBool(std::string_view name, bool value) { SetParameter(name, value ? 1.0f : 0.0f); }
    void SetInteger(std::string_view name, int value) { SetParameter(name, static_cast<float>(value)); }
    void SetFloat(std::string_view name, float value) { SetParameter(name, value); }
    float GetParameter(std::string_view name) const;

    /// Gives the state of a layer, or zeroes for a layer that is not there.
    AnimatorStateInfo CurrentState(int layer = 0) const;
    /// Plays a state from this time on, in rounds. The pose is shown with the next frame, or with `Advance`.
    void Play(std::string_view state, int layer = 0, float normalizedTime = 0.0f)
    {
        Play(StateHash(state), layer, normalizedTime);
    }
    void Play(uint32_t stateHash, int layer = 0, float normalizedTime = 0.0f);
    /// Moves on by this much game time inside the call, also when the animator is switched off. With 0 it just shows
    /// the pose.
    void Advance(float seconds);

private:
    struct State;
    struct Layer;
    struct Notice;
    struct Shown;

    void OnEnabled() override;
    void OnDisabled() override;

    void SetParameter(std::string_view name, float value);
    /// Gives the layers, and makes them when they are not there.
    std::vector<Layer>& Layers();
    void Step();
    void Advance(Layer& layer, float seconds, std::vector<Notice>& notices);
    void Enter(Layer& layer, std::shared_ptr<State> state, float time, float fadeSeconds, std::vector<Notice>& notices);
    const AnimatorTransition* FindTransition(const Layer& layer);
    bool Holds(const AnimatorTransition& transition, const Layer& layer) const;
    static void CollectPoses(Layer& layer, std::vector<Shown>& poses);
    void Tell(const std::vector<Notice>& notices);

    std::shared_ptr<AnimatorController> _controller;
    std::vector<std::pair<std::string, float>> _parameters;
    std::vector<Layer> _layers;
    std::vector<Notice> _waitingNotices; ///< Notices of states that `Play` began and left.
    std::vector<Shown> _skippedPoses; ///< Poses of states that were left before their first frame.

    FIELDS(FIELD(_controller))
};

} // namespace Engine

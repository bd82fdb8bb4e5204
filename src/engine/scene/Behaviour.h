#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/base/Object.h"
#include "engine/scene/Routine.h"

namespace Engine {

class SceneObject;
struct BehaviourClass;

/// The base of everything that a scene object does. Override the callbacks you need: one that a class leaves alone
/// costs it nothing a frame. A behaviour can also be constructed plainly to hold data; it then has no object and gets
/// no callbacks.
///
/// All callbacks but the frame ones run inside the call that causes them. An exception is logged and ends that callback
/// only. Objects and behaviours may be made, moved, switched and destroyed from inside any of them.
class Behaviour : public Object {
public:
    Behaviour() = default;
    Behaviour(const Behaviour&) = delete;
    Behaviour& operator=(const Behaviour&) = delete;
    virtual ~Behaviour() = default;

    /// Gives the object that the behaviour belongs to, from `OnCreated` on. It is null when the behaviour was
    /// constructed plainly.
    SceneObject* Owner() const { return _owner; }
    /// Gives the exact class: `Class() == &ClassOf<UIButton>()`.
    const BehaviourClass* Class() const { return _class; }

    /// Answers whether the behaviour itself is switched on, whatever its object is.
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    /// Answers whether the behaviour is switched on, on an object that is active together with all its parents.
    bool IsRunning() const { return _running; }

    /// Destroys the behaviour at the end of the frame. The object stays.
    void Destroy();
    void DestroyNow();

    /// Runs the routine up to its first wait. On an inactive object it does not begin.
    Routine StartRoutine(Routine routine);
    /// Runs a closure as a routine. Hand over the closure itself, `StartRoutine([this]() -> Routine { ... })`, so that
    /// its captures live as long as the routine.
    template <class Closure>
        requires std::same_as<std::invoke_result_t<Closure&>, Routine>
    Routine StartRoutine(Closure closure)
    {
        const auto kept = std::make_shared<Closure>(std::move(closure));
        return StartRoutine((*kept)(), kept);
    }
    /// Stops the routines that were started on this behaviour.
    void StopRoutines();

    /// Called once, when the object is first active, also when the behaviour itself is switched off.
    virtual void OnCreated() { }
    /// Called when the behaviour begins to run, after the creation of everything that is activated by the same call.
    virtual void OnEnabled() { }
    /// Called once, before the first frame callback.
    virtual void OnStart() { }

    /// Called before each physics step of 0.0075 s.
    virtual void OnFixedUpdate() { }
    /// Called once a frame, from the frame after the one in which the behaviour was enabled.
    virtual void OnUpdate() { }
    /// Called once a frame, after routines, tweens and animators.
    virtual void OnLateUpdate() { }
    /// Called once a frame when all rectangles have their place, before drawing.
    virtual void OnAfterLayout() { }

    virtual void OnDisabled() { }
    /// Called at the end of the behaviour, but only if `OnCreated` was. References to the behaviour still read it.
    virtual void OnDestroyed() { }

    /// Called when the object or one above it has another parent, also while inactive.
    virtual void OnParentChanged() { }
    /// Called when the application was sent to the background, or came back.
    virtual void OnPause(bool /*paused*/) { }
    virtual void OnFocus(bool /*focused*/) { }
    virtual void OnQuit() { }

    /// Called on a copy, which takes over the plain members of its original that it needs. Declared fields are copied
    /// already.
    virtual void OnCopied(const Behaviour& /*original*/) { }
    /// Called after an animation wrote declared fields, so that the behaviour can act on them. It comes at most once a
    /// frame for each animation that plays.
    virtual void OnAnimated() { }
    /// Called when the object was made from the class's declaration alone (see Fields.h). It gives the object what
    /// makes it usable and seen, such as a size or a picture. Values from a data file come afterwards.
    virtual void OnDefault() { }

private:
    friend class SceneObject;
    friend class Lifecycle;
    friend class FrameCallbacks;

    enum class Stage : uint8_t { Made, BeingCreated, Created, Destroyed };

    Routine StartRoutine(Routine routine, std::shared_ptr<void> closure);

    SceneObject* _owner = nullptr;
    const BehaviourClass* _class = nullptr;
    std::array<int32_t, 4> _places{}; ///< The places in the lists of the four frame callbacks.
    Stage _stage = Stage::Made;
    bool _enabled = true;
    bool _running = false;
    bool _started = false;
    bool _dying = false;
};

} // namespace Engine

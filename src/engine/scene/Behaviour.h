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

/// What a scene object does. Override the callbacks you need: one that a class leaves alone costs it nothing a frame.
/// A behaviour can also be constructed plainly to hold data; it then has no object and gets no callbacks.
///
/// All callbacks but the frame ones run inside the call that causes them. An exception is logged and ends that callback
/// only. Objects and behaviours may be made, moved, switched and destroyed from inside any of them.
class Behaviour : public Object {
public:
    Behaviour() = default;
    Behaviour(const Behaviour&) = delete;
    Behaviour& operator=(const Behaviour&) = delete;
    virtual ~Behaviour() = default;

    /// The object it belongs to, from `OnCreated` on; null when it was constructed plainly.
    SceneObject* Owner() const { return _owner; }
    /// Its exact class: `Class() == &ClassOf<UIButton>()`.
    const BehaviourClass* Class() const { return _class; }

    /// Its own switch, whatever its object's.
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    /// Switched on, on an object that is active together with all its parents.
    bool IsRunning() const { return _running; }

    /// At the end of the frame. The object stays.
    void Destroy();
    void DestroyNow();

    /// Runs the routine up to its first wait. On an inactive object it does not begin.
    Routine StartRoutine(Routine routine);
    /// For a closure: hand over the closure itself, `StartRoutine([this]() -> Routine { ... })`, so that its captures
    /// live as long as the routine.
    template <class Closure>
    requires std::same_as<std::invoke_result_t<Closure&>, Routine> Routine StartRoutine(Closure closure)
    {
        const auto kept = std::make_shared<Closure>(std::move(closure));
        return StartRoutine((*kept)(), kept);
    }
    /// Those started on this behaviour.
    void StopRoutines();

    /// Once, when its object is first active, also when the behaviour itself is switched off.
    virtual void OnCreated() { }
    /// When it begins to run; after the creation of everything that is activated by the same call.
    virtual void OnEnabled() { }
    /// Once, before its first frame callback.
    virtual void OnStart() { }

    /// Before each physics step of 0.0075 s.
    virtual void OnFixedUpdate() { }
    /// Once a frame, from the frame after the one in which it was enabled.
    virtual void OnUpdate() { }
    /// After routines, tweens and animators.
    virtual void OnLateUpdate() { }
    /// When all rectangles have their place, before drawing.
    virtual void OnAfterLayout() { }

    virtual void OnDisabled() { }
    /// Only if it was ever created. References to it still read it.
    virtual void OnDestroyed() { }

    /// Its object or one above it has another parent; also while inactive.
    virtual void OnParentChanged() { }
    /// The application was sent to the background, or came back.
    virtual void OnPause(bool /*paused*/) { }
    virtual void OnFocus(bool /*focused*/) { }
    virtual void OnQuit() { }

    /// The behaviour is a copy of this one; declared fields are copied already. For plain members that a copy needs.
    virtual void OnCopied(const Behaviour& /*original*/) { }
    /// An animation wrote declared fields, for what follows from them; at most once a frame for each that plays.
    virtual void OnAnimated() { }
    /// The object was made from the class's declaration alone (see Fields.h): gives it what makes it usable and seen,
    /// such as a size or a picture. What a data file says comes afterwards.
    virtual void OnDefault() { }

private:
    friend class SceneObject;
    friend class Lifecycle;
    friend class FrameCallbacks;

    enum class Stage : uint8_t { Made, BeingCreated, Created, Destroyed };

    Routine StartRoutine(Routine routine, std::shared_ptr<void> closure);

    SceneObject* _owner = nullptr;
    const BehaviourClass* _class = nullptr;
    std::array<int32_t, 4> _places{}; ///< in the lists of the four frame callbacks
    Stage _stage = Stage::Made;
    bool _enabled = true;
    bool _running = false;
    bool _started = false;
    bool _dying = false;
};

} // namespace Engine

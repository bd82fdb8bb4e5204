#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Animator;
class Canvas;
class ClipPlayer;
class Renderer;
} // namespace Engine

namespace UISystem {

class BaseView;

enum class EffectViewStates : int32_t { Stop, Play, PlayOnce };

/// An effect of particles, canvases and animations that stay right above the view in which they stand. When it is
/// played once, its end belongs to the application's state: it does not come when the state ends before it.
class EffectView : public Engine::Behaviour {
public:
    struct EffectStruct {
        Engine::Ref<Engine::Renderer> Renderer;
        int SortingOffset = 0; ///< The offset has to be below 10, or the effect reaches into the next window.
        FIELDS(FIELD(Renderer), FIELD(SortingOffset))
    };
    struct CanvasStruct {
        Engine::Ref<Engine::Canvas> Canvas;
        int SortingOffset = 0;
        FIELDS(FIELD(Canvas), FIELD(SortingOffset))
    };

    EffectViewStates state() const { return _state; }
    /// Plays the effect until it is stopped.
    void PlayEffect();
    /// Plays the effect to the end of its clip or of its animator's first state, and then switches its object off. When
    /// it is played again before that, only the later callback is called.
    void PlayOnceEffect(Engine::Action<> callback = {});
    /// Stops the effect. One that is played once goes on unless it is forced, and then its callback is not called.
    void StopEffect(bool forced = false);

    void SetPriority(int priority);
    void RegisterEffect(EffectStruct effect) { _renderers.push_back(std::move(effect)); }
    void UnregisterEffect(const EffectStruct& effect);
    void ClearEffects() { _renderers.clear(); }
    void HideFromCamera(bool hide);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

    FIELDS(FIELD(_autoRegisterFX), FIELD(_renderers), FIELD(_canvases), OPTIONAL(_animation), OPTIONAL(_animator))

private:
    static constexpr const char* FIRST_STATE = "Entry";

    /// Finds the view on the nearest canvas above that has one.
    BaseView* FindRootView() const;
    void RegisterWith(BaseView* view);
    void StopPlayOnceEffect();

    bool _autoRegisterFX = true;
    Engine::List<EffectStruct> _renderers = Engine::EMPTY;
    Engine::List<CanvasStruct> _canvases = Engine::EMPTY;
    Engine::Ref<Engine::ClipPlayer> _animation;
    Engine::Ref<Engine::Animator> _animator;

    Engine::Ref<BaseView> _rootView;
    Engine::Ref<BaseView> _rootViewCandidate;
    EffectViewStates _state = EffectViewStates::Stop;
    Engine::Action<> _playOnceCallback;
};

} // namespace UISystem

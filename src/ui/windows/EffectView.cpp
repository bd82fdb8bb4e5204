/*
 * Keeps the renderers and canvases of an effect in order with the view it belongs to, and plays
 * its animations. While enabled, the effect is registered with the view found among its parents,
 * which calls SetPriority at once and again whenever its own priority changes. Playing is separate
 * from this and is tracked in `_state`: PlayOnceEffect schedules StopPlayOnceEffect for the end of
 * the animation, and a forced StopEffect takes that call back.
 */
#include "ui/windows/EffectView.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Renderer.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "ui/windows/BaseView.h"

using Engine::Canvas;
using Engine::SceneObject;

namespace UISystem {

void EffectView::OnCreated()
{
    // The view is only looked up here; OnEnabled registers with it.
    if (_autoRegisterFX)
        _rootViewCandidate = FindRootView();
}

void EffectView::OnEnabled() { RegisterWith(_rootViewCandidate.Get()); }

void EffectView::OnDisabled() { RegisterWith(nullptr); }

void EffectView::OnParentChanged()
{
    _rootViewCandidate = FindRootView();
    // If the effect isn't running, the new view is just remembered until OnEnabled.
    if (IsRunning())
        RegisterWith(_rootViewCandidate.Get());
}

BaseView* EffectView::FindRootView() const
{
    // The search starts at the effect's own object. A view without a canvas is passed over, as its
    // priority is a place among siblings and not a sorting order.
    for (const SceneObject* object = Owner(); object; object = object->Parent())
        if (object->FindBehaviour<Canvas>())
            if (BaseView* view = object->FindBehaviour<BaseView>())
                return view;
    return nullptr;
}

void EffectView::RegisterWith(BaseView* view)
{
    if (_rootView.Get() == view)
        return;
    // The old view is left before the new one is joined, so the effect is never in the lists of
    // two views.
    if (_rootView) {
        _rootView->UnregisterFX(*this);
        _rootView->UpdateFxPriority();
    }
    _rootView = view;
    if (view) {
        view->RegisterNewFX(*this);
        view->UpdateFxPriority();
    }
}

// --- Order

void EffectView::SetPriority(int priority)
{
    if (_renderers.IsAbsent())
        Logger::Global().LogError("Can't find renderers in effect!");
    for (const EffectStruct& effect : _renderers) {
        if (!effect.Renderer)
            continue;
        // The offset keeps the parts of an effect in order among themselves: at priority 30,
        // offsets of 1 and 2 give 31 and 32.
        effect.Renderer->SetSortingOrder(priority + effect.SortingOffset);
        effect.Renderer->SetSortingLayer(BaseView::SORTING_LAYER);
    }
    for (const CanvasStruct& part : _canvases) {
        if (!part.Canvas)
            continue;
        part.Canvas->SetOverridesSorting(true);
        part.Canvas->SetSortingOrder(priority + part.SortingOffset);
        part.Canvas->SetSortingLayer(BaseView::SORTING_LAYER);
    }
}

void EffectView::UnregisterEffect(const EffectStruct& effect)
{
    std::erase_if(_renderers.Items(), [&](const EffectStruct& other) { return other.Renderer == effect.Renderer; });
}

void EffectView::HideFromCamera(bool hide)
{
    // Only the layer changes, and the sorting order stays. SetPriority sets the layer as well, so
    // a later change of priority puts the renderers back on the usual one.
    for (const EffectStruct& effect : _renderers)
        if (effect.Renderer)
            effect.Renderer->SetSortingLayer(hide ? "HiddenUI" : BaseView::SORTING_LAYER);
}

// --- Playing

void EffectView::PlayEffect()
{
    Owner()->SetActive(true);
    if (_animation)
        _animation->Play();
    if (_animator) {
        _animator->SetEnabled(true);
        _animator->Play(FIRST_STATE);
    }
    _state = EffectViewStates::Play;
}

void EffectView::PlayOnceEffect(Engine::Action<> callback)
{
    _playOnceCallback = std::move(callback);
    Owner()->SetActive(true);
    // With both an animation and an animator, the animator's length counts. With neither, the end
    // is scheduled after 0 seconds.
    float seconds = 0.0f;
    if (_animation) {
        _animation->Stop();
        _animation->Play();
        seconds = _animation->Length();
    }
    if (_animator) {
        _animator->SetEnabled(true);
        _animator->Play(FIRST_STATE);
        seconds = _animator->CurrentState().Length;
    }
    // When this is scheduled again, it replaces the end that was awaited before.
    Director::Instance().StateScheduler().Schedule({*this, &EffectView::StopPlayOnceEffect}, seconds);
    _state = EffectViewStates::PlayOnce;
}

void EffectView::StopPlayOnceEffect()
{
    _state = EffectViewStates::Stop;
    Owner()->SetActive(false);
    // The callback is taken out of its field before it runs, so it may call PlayOnceEffect again
    // without losing the new callback.
    std::exchange(_playOnceCallback, {})();
}

void EffectView::StopEffect(bool forced)
{
    // An effect that plays once runs to its end unless the stop is forced. A forced stop
    // unschedules that end, so the callback isn't called.
    if (_state == EffectViewStates::PlayOnce && !forced)
        return;
    if (_animation)
        _animation->Stop();
    if (_animator)
        _animator->SetEnabled(false);
    if (_state == EffectViewStates::PlayOnce)
        Director::Instance().StateScheduler().Unschedule({*this, &EffectView::StopPlayOnceEffect});
    _state = EffectViewStates::Stop;
    Owner()->SetActive(false);
}

} // namespace UISystem

/*
 * Passes pointer events and frame updates to a list of gestures, and lets callers switch, reset or
 * remove them by handler. Events go to the gestures in list order, while OnUpdate supplies the
 * time and notices when no input is left. The copied lists share ownership, so a gesture removed
 * in mid-walk lives until the walk ends and still gets that call. One added in mid-walk waits for
 * the next.
 */
#include "lane/unused/GestureController.h"

#include "engine/base/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"

namespace Gameplay {

namespace {

bool IsOf(const Gesture& gesture, const IGestureHandler& handler, GestureType type)
{
    // Handlers are compared by address. Their interfaces share one virtual base, so an object that
    // hears both taps and long presses matches for both. None stands for every kind.
    return gesture.Handler() == &handler && (type == GestureType::None || gesture.Type == type);
}

void Switch(Gesture& gesture, bool isActive)
{
    // Cancelling must come first, because Tell says nothing once Active is false.
    if (!isActive)
        gesture.OnCancel();
    gesture.Active = isActive;
}

} // namespace

// --- Gestures. Each walk goes over a copy of the list, as handlers may change it.

void GestureController::RemoveGesture(const Gesture& gesture)
{
    std::erase_if(_gestures, [&](const auto& one) { return one.get() == &gesture; });
}

void GestureController::RemoveGesturesForHandler(const IGestureHandler& handler, GestureType type)
{
    std::erase_if(_gestures, [&](const auto& one) { return IsOf(*one, handler, type); });
}

GestureController::Gestures GestureController::GetGesturesForHandler(const IGestureHandler& handler,
                                                                     GestureType type) const
{
    Gestures found;
    for (const auto& gesture : _gestures)
        if (IsOf(*gesture, handler, type))
            found.push_back(gesture);
    return found;
}

void GestureController::ChangeGestureActiveState(const Gesture& gesture, bool isActive)
{
    for (const auto& one : Gestures(_gestures))
        if (one.get() == &gesture)
            Switch(*one, isActive);
}

void GestureController::ChangeGesturesActiveState(const IGestureHandler& handler, bool isActive)
{
    for (const auto& gesture : GetGesturesForHandler(handler))
        Switch(*gesture, isActive);
}

void GestureController::ResetGestures(const IGestureHandler& handler, GestureType type)
{
    for (const auto& gesture : GetGesturesForHandler(handler, type))
        gesture->Reset();
}

Engine::Vector2 GestureController::Scale()
{
    // Zero marks a factor not worked out yet; afterwards it is kept. A reference of 1920 by 1080
    // on a screen of 960 by 540 gives (2, 2).
    if (_scale == Engine::Vector2{}) {
        const auto* scaler = Owner()->FindOnAncestors<Engine::CanvasScaler>();
        const Engine::Vector2 screen = Engine::Screen::Size();
        _scale = scaler
            ? Engine::Vector2{scaler->ReferenceResolution().x / screen.x, scaler->ReferenceResolution().y / screen.y}
            : Engine::Vector2{1.0f, 1.0f};
    }
    return _scale;
}

// --- Fingers

void GestureController::OnUpdate()
{
    const bool canUpdate = !Engine::Input::Fingers().empty() || Engine::Input::IsAnythingHeld();
    // Unscaled time lets taps and presses be measured at real speed during slow motion.
    for (const auto& gesture : Gestures(_gestures))
        gesture->Update(Engine::Clock::UnscaledDeltaTime(), canUpdate);
}

void GestureController::OnPause(bool isPaused)
{
    // A pause ends touches in progress, so a finger that stays down must be put down anew to
    // count.
    for (const auto& gesture : Gestures(_gestures))
        Switch(*gesture, !isPaused);
}

void GestureController::OnPointerDown(Engine::PointerEvent& event)
{
    for (const auto& gesture : Gestures(_gestures))
        gesture->PointerDown(event);
}

void GestureController::OnDrag(Engine::PointerEvent& event)
{
    for (const auto& gesture : Gestures(_gestures))
        gesture->PointerMoved(event);
}

void GestureController::OnPointerUp(Engine::PointerEvent& event)
{
    for (const auto& gesture : Gestures(_gestures))
        gesture->PointerUp(event);
}

void GestureController::OnPointerCancel(Engine::PointerEvent&)
{
    for (const auto& gesture : Gestures(_gestures))
        gesture->OnCancel();
}

} // namespace Gameplay

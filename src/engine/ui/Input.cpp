#include "engine/ui/Input.h"

#include <algorithm>
#include <bitset>
#include <utility>

namespace Engine {

namespace {

using Keys = std::bitset<static_cast<size_t>(Key::Count)>;

struct State {
    Keys Held;
    Keys Pressed;
    Keys Released;
    std::vector<Stroke> Strokes;
    bool HasKeyboard = false;

    Vector2 Mouse;
    Vector2 Latest; ///< The latest place of the mouse or a finger.
    std::vector<Finger> Pointers; ///< The mouse is among the pointers.
    std::vector<Finger> Fingers; ///< The mouse is not among the fingers.

    /// Finds the pointer with this id that is still down, or null when there is none.
    Finger* Find(int id)
    {
        const auto found = std::ranges::find_if(Pointers, [&](const Finger& f) { return f.Id == id && !f.Ended; });
        return found == Pointers.end() ? nullptr : &*found;
    }
    void ListFingers()
    {
        Fingers = Pointers;
        std::erase_if(Fingers, [](const Finger& finger) { return finger.Id == Input::MOUSE_ID; });
    }
};

State state;

bool Has(const Keys& keys, Key key) { return keys[static_cast<size_t>(key)]; }

void Begin(int id, Vector2 position)
{
    if (state.Find(id))
        return;
    state.Latest = position;
    state.Pointers.push_back({.Id = id, .PressPosition = position, .Position = position, .Began = true});
    state.ListFingers();
}

void Move(int id, Vector2 position)
{
    state.Latest = position;
    if (Finger* finger = state.Find(id))
        finger->Position = position;
    state.ListFingers();
}

void End(int id, bool isCancelled)
{
    if (Finger* finger = state.Find(id)) {
        finger->Ended = true;
        finger->Cancelled = isCancelled;
    }
    state.ListFingers();
}

} // namespace

bool Input::IsHeld(Key key) { return Has(state.Held, key); }
bool Input::WasPressed(Key key) { return Has(state.Pressed, key); }
bool Input::WasReleased(Key key) { return Has(state.Released, key); }
bool Input::IsAnythingHeld() { return state.Held.any(); }
bool Input::HasKeyboard() { return state.HasKeyboard; }
Vector2 Input::PointerPosition() { return state.Latest; }
const std::vector<Finger>& Input::Fingers() { return state.Fingers; }
const std::vector<Finger>& Input::Pointers() { return state.Pointers; }
const std::vector<Stroke>& Input::Strokes() { return state.Strokes; }

void Input::Press(Key key)
{
    state.Strokes.push_back({key, {}});
    if (Has(state.Held, key))
        return; // The key is held, and repeats.
    state.Held.set(static_cast<size_t>(key));
    state.Pressed.set(static_cast<size_t>(key));
    if (key == Key::MouseLeft)
        Begin(MOUSE_ID, state.Mouse);
}

void Input::Release(Key key)
{
    if (!Has(state.Held, key))
        return;
    state.Held.reset(static_cast<size_t>(key));
    state.Released.set(static_cast<size_t>(key));
    if (key == Key::MouseLeft)
        End(MOUSE_ID, /*isCancelled=*/false);
}

void Input::Type(std::string_view text) { state.Strokes.push_back({Key::None, std::string(text)}); }
void Input::SetHasKeyboard(bool hasKeyboard) { state.HasKeyboard = hasKeyboard; }

void Input::MoveMouse(Vector2 position)
{
    state.Mouse = position;
    Move(MOUSE_ID, position);
}

void Input::BeginTouch(int id, Vector2 position) { Begin(id, position); }
void Input::MoveTouch(int id, Vector2 position) { Move(id, position); }
void Input::EndTouch(int id) { End(id, /*isCancelled=*/false); }
void Input::CancelTouch(int id) { End(id, /*isCancelled=*/true); }

void Input::EndFrame()
{
    state.Pressed.reset();
    state.Released.reset();
    state.Strokes.clear();
    std::erase_if(state.Pointers, [](const Finger& finger) { return finger.Ended; });
    for (Finger& finger : state.Pointers)
        finger.Began = false;
    state.ListFingers();
}

void Input::Reset()
{
    State fresh;
    fresh.HasKeyboard = state.HasKeyboard;
    fresh.Mouse = state.Mouse;
    fresh.Latest = state.Latest;
    state = std::move(fresh);
}

} // namespace Engine

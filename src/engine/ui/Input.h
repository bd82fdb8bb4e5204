#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace Engine {

enum class Key : uint8_t {
    None,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    Digit0,
    Digit1,
    Digit2,
    Digit3,
    Digit4,
    Digit5,
    Digit6,
    Digit7,
    Digit8,
    Digit9,
    Space,
    Enter,
    Escape,
    Backspace,
    Delete,
    Tab,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Shift,
    Control,
    Alt,
    MouseLeft,
    MouseRight,
    MouseMiddle,
    Count,
};

/// A finger on the screen, or the mouse while its left button is held.
struct Finger {
    int Id = 0;
    Vector2 PressPosition; ///< where it came down, in pixels from the lower left corner
    Vector2 Position; ///< now: in a long frame it may have gone far since it came down
    bool Began = false; ///< in this frame
    bool Ended = false; ///< in this frame
    bool Cancelled = false; ///< the system took it away; then it has ended too
};

/// A key that went down, or text that was typed between two keys.
struct Stroke {
    Engine::Key Key = Engine::Key::None; ///< There is none for a text.
    std::string Text;
};

/// What the player does: the one record that the window fills, or a test. A frame sees what was told since the one
/// before it, also when a key went down and up again meanwhile.
class Input final {
public:
    static constexpr int MOUSE_ID = -1;

    // --- For the game

    static bool IsHeld(Key key);
    static bool WasPressed(Key key); ///< in this frame
    static bool WasReleased(Key key); ///< in this frame
    static bool IsAnythingHeld(); ///< any key or mouse button
    static bool HasKeyboard();

    /// The mouse, or the latest finger.
    static Vector2 PointerPosition();
    /// Fingers, without the mouse. One that ended in this frame is still there.
    static const std::vector<Finger>& Fingers();
    /// Gives the typed texts and the keys of this frame in their order. A key that is held long comes again and again.
    static const std::vector<Stroke>& Strokes();

    // --- For the window, and for tests

    static void Press(Key key);
    static void Release(Key key);
    static void Type(std::string_view text);
    static void SetHasKeyboard(bool hasKeyboard);

    static void MoveMouse(Vector2 position);
    static void BeginTouch(int id, Vector2 position);
    static void MoveTouch(int id, Vector2 position);
    static void EndTouch(int id);
    static void CancelTouch(int id);

    /// Forgets what only the frame that ends here may see.
    static void EndFrame();
    /// Nothing held, nothing touched.
    static void Reset();

    /// Fingers and the mouse, for the library that makes events of them.
    static const std::vector<Finger>& Pointers();
};

} // namespace Engine

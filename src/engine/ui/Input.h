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
    Vector2 PressPosition; ///< The place where the finger came down, in pixels from the lower left corner.
    Vector2 Position; ///< The place where the finger is now. In a long frame it may have gone far since it came down.
    bool Began = false; ///< The finger came down in this frame.
    bool Ended = false; ///< The finger was lifted in this frame.
    bool Cancelled = false; ///< The system took the finger away. Then it has ended too.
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
    static bool WasPressed(Key key); ///< Answers whether the key went down in this frame.
    static bool WasReleased(Key key); ///< Answers whether the key went up in this frame.
    static bool IsAnythingHeld(); ///< Answers whether any key or mouse button is held.
    static bool HasKeyboard();

    /// Gives the place of the mouse, or of the latest finger.
    static Vector2 PointerPosition();
    /// Gives the fingers, without the mouse. A finger that ended in this frame is still there.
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

    /// Forgets everything that only the frame that ends here may see.
    static void EndFrame();
    /// Forgets everything that is held or touched.
    static void Reset();

    /// Gives the fingers and the mouse, for the library that makes events of them.
    static const std::vector<Finger>& Pointers();
};

} // namespace Engine

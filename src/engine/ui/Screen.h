#pragma once

#include "engine/base/Geometry.h"

namespace Engine {

/// The window's drawing area, in pixels from its lower left corner. The window sets it; without one, a test does.
class Screen final {
public:
    static int Width() { return _width; }
    static int Height() { return _height; }
    static Vector2 Size() { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    /// Gives the part that no rounded corner and no camera hole touches.
    static Rect SafeArea() { return _safeArea; }

    /// Sets the size. The safe area becomes the whole screen.
    static void SetSize(int width, int height);
    static void SetSafeArea(Rect area) { _safeArea = area; }

private:
    static inline int _width = 1080;
    static inline int _height = 1920;
    static inline Rect _safeArea{0.0f, 0.0f, 1080.0f, 1920.0f};
};

inline void Screen::SetSize(int width, int height)
{
    _width = width;
    _height = height;
    _safeArea = {0.0f, 0.0f, Size().x, Size().y};
}

} // namespace Engine

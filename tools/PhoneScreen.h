#pragma once

#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "engine/ui/Screen.h"

/// The screen that a tool's options ask for.
struct PhoneScreen {
    int Width = 1080, Height = 1920;
    int Notch = 0; ///< The notch at the upper edge, in pixels. The bar at the screen's foot takes two thirds of it.

    /// Reads an option. The answer is false when it is not one of these, or when its value makes no sense.
    bool Read(std::string_view option, const char* value)
    {
        if (option == "--notch")
            return (Notch = std::atoi(value)) > 0;
        return option == "--size" && std::sscanf(value, "%dx%d", &Width, &Height) == 2;
    }

    void Use() const
    {
        const auto foot = static_cast<float>(Notch * 2 / 3);
        Engine::Screen::SetSize(Width, Height);
        Engine::Screen::SetSafeArea(
            {0.0f, foot, Engine::Screen::Size().x, Engine::Screen::Size().y - foot - static_cast<float>(Notch)});
    }
};

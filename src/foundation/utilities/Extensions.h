#pragma once

#include <string_view>

#include "engine/base/Color.h"

class ColorExtensions final {
public:
    /// Reads "0.2,0.4,0.6" or, with opacity, "0.2,0.4,0.6,1". Any other text is an error.
    static Engine::Color ParseColor(std::string_view aCol);
};

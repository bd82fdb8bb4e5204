#pragma once

#include <optional>

#include "engine/ui/DrawList.h"

namespace Engine {

/// A sharp shadow that is drawn together with its letters, which costs half as much as one after the other.
struct LetterShadow {
    Vector2 Way; ///< from the letters, in their texture
    Engine::Color Color;

    /// What one item is to the next. Nothing unless it is such a shadow, and there is room for it in the picture of
    /// each letter.
    static std::optional<LetterShadow> Find(const DrawItem& item, const DrawItem& next);
};

} // namespace Engine

#pragma once

#include <optional>

#include "engine/ui/DrawList.h"

namespace Engine {

/// A sharp shadow that is drawn together with its letters, which costs half as much as one after the other.
struct LetterShadow {
    Vector2 Way; ///< The way from the letters to their shadow, in their texture.
    Engine::Color Color;

    /// Gives the shadow that one item is to the next. It gives nothing unless the item is such a shadow, and each
    /// letter's picture has room for it.
    static std::optional<LetterShadow> Find(const DrawItem& item, const DrawItem& next);
};

} // namespace Engine

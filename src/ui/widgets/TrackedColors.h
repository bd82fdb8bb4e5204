#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "ui/widgets/UIButtonStyle.h"

namespace Engine {
class Graphic;
}

namespace UISystem {

/// Colours the graphics of a button by its state, and knows the colours that they had before.
class TrackedColors final {
public:
    void Add(Engine::Graphic& graphic);

    /// Remembers the present colours as those to go back to, unless a state's colours are shown.
    void Store();
    void Show(const UIButtonStyle::Look& look, bool mixColors);
    void Restore();

private:
    struct Tracked {
        Engine::Ref<Engine::Graphic> Graphic;
        Engine::Color Color; ///< The colour before the first state's.
        bool IsText;
    };

    std::vector<Tracked> _graphics;
    bool _isShown = false;
};

} // namespace UISystem

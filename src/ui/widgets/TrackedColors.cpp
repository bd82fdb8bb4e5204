/*
 * Tints graphics for a button's state and puts their own colours back. The own colours are read
 * only while no state is shown, so one state can follow another without tints piling up.
 */
#include "ui/widgets/TrackedColors.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace UISystem {

void TrackedColors::Add(Engine::Graphic& graphic)
{
    _graphics.push_back({graphic, graphic.Color(), dynamic_cast<Engine::Label*>(&graphic) != nullptr});
}

void TrackedColors::Store()
{
    if (_isShown)
        return;
    for (Tracked& tracked : _graphics)
        if (tracked.Graphic)
            tracked.Color = tracked.Graphic->Color();
}

void TrackedColors::Show(const UIButtonStyle::Look& look, bool mixColors)
{
    Store();
    for (const Tracked& tracked : _graphics) {
        if (!tracked.Graphic)
            continue;
        // A text colour of the look is multiplied with the label's own colour even when mixColors
        // is off.
        const bool hasOwn = tracked.IsText && look.HasTextColor();
        const Engine::Color color = hasOwn ? look.TextColor : look.Color;
        tracked.Graphic->SetColor(hasOwn || mixColors ? color * tracked.Color : color);
    }
    _isShown = true;
}

void TrackedColors::Restore()
{
    // Without a shown state this takes the present colours, so restoring changes nothing.
    Store();
    _isShown = false;
    for (const Tracked& tracked : _graphics)
        if (tracked.Graphic)
            tracked.Graphic->SetColor(tracked.Color);
}

} // namespace UISystem

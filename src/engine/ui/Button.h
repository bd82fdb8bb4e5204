/*
 * Adds an event for clicks to what controls share.
 */
#pragma once

#include "engine/ui/Control.h"

namespace Engine {

class Button final : public Control, public IPointerClick {
public:
    Event<> Clicked;

    void OnPointerClick(PointerEvent& event) override;

    FIELDS(FIELDS_OF(Control))
};

} // namespace Engine

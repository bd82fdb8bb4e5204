#pragma once

#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"

namespace UISystem {

/// Fills its parent, and is never narrower than the screen that windows are drawn for: on a slimmer one all that is in
/// it gets smaller instead.
class DesignWidth final : public Engine::Behaviour, public Engine::ISizeListener {
public:
    void OnEnabled() override { Fit(); }
    void OnSizeChanged() override { Fit(); }

    FIELDS(FIELD(_width))

private:
    void Fit();

    float _width = 1080.0f;
};

} // namespace UISystem

#pragma once

#include "engine/ui/Graphic.h"

namespace UISystem {

/// A graphic that takes touches and shows nothing.
class Touchable final : public Engine::Graphic {
public:
    FIELDS(FIELDS_OF(Engine::Graphic))
};

} // namespace UISystem

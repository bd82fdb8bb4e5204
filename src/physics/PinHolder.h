#pragma once

#include <memory>

#include "engine/scene/Fields.h"
#include "engine/ui/Texture.h"

namespace Gameplay {

/// The rack of pins. It stays empty.
class PinHolder final : public Engine::Behaviour {
public:
    void SpawnPins(int /*count*/) {}
    void SetMass(float /*mass*/) {}
    void ApplyMassMultiplier(float /*multiplier*/) {}
    void SetupPinsTexture(const std::shared_ptr<Engine::Texture>& /*texture*/) {}

    FIELDS()
};

} // namespace Gameplay

#pragma once

#include "engine/scene/Fields.h"

namespace Client {
class PlayerInventory;
}

namespace Gameplay {

/// The bowler at the lane, who stands still.
class UnitAnimator final : public Engine::Behaviour {
public:
    void SetupCharacter(const Client::PlayerInventory& /*inventory*/) {}

    FIELDS()
};

} // namespace Gameplay

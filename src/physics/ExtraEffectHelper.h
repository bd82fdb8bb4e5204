#pragma once

#include "core/services/Forward.h"
#include "engine/base/List.h"
#include "engine/base/Object.h"
#include "model/entities/EntityType.h"

namespace Gameplay {

/// What can happen in a throw by chance: critical, focus and luck. It never does.
class ExtraEffectHelper final : public Engine::Object {
public:
    ExtraEffectHelper(Client::IPlayerData& /*playerData*/,
                      const Engine::List<Shared::Messages::Configs::ConsumableType>& /*activeConsumables*/)
    {
    }

    void OverrideCriticalChance(float /*chance*/) {}
    void OverrideFocusChance(float /*chance*/) {}
    void OverrideLuckChance(float /*chance*/) {}
};

} // namespace Gameplay

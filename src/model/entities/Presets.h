#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "model/Members.h"
#include "model/entities/EntityType.h"

namespace Shared::Messages::Entities {

struct BaseEntity;
namespace Templates {
struct IEquipTemplates;
}

/// Somebody who knows what the player owns.
struct IArsenalValidator {
    /// Gives the first owned item of this template id, or null.
    virtual std::shared_ptr<BaseEntity> GetArsenalItem(std::string_view id) const = 0;

protected:
    ~IArsenalValidator() = default;
};

/// How many items of each type a preset may hold. It may hold none of a type that is not named.
struct ArsenalPresetLimits {
    static const Map<EntityType, int32_t> ArsenalPresetTypeLimits;
    static const Map<EntityType, int32_t> RackspotPresetTypeLimits;
};

/// Owned items that the player takes into a match, named by their template ids.
struct Preset {
    int32_t Id = 0;
    List<Text> Entities = EMPTY;

    virtual ~Preset() = default;
    /// Checks that the preset keeps its limits, names no item twice and only items that the player owns.
    bool Validate(const Templates::IEquipTemplates& templates, const IArsenalValidator& arsenalValidator) const;
    void Clear() { Entities = EMPTY; }

    MEMBERS(MEMBER(Id), MEMBER(Entities))

protected:
    explicit Preset(const Map<EntityType, int32_t>& limits)
        : _limits(&limits)
    {
    }

private:
    const Map<EntityType, int32_t>* _limits;
};

/// The worn gear: one item of each kind, and a consumable.
struct ArsenalPreset : Preset {
    ArsenalPreset()
        : Preset(ArsenalPresetLimits::ArsenalPresetTypeLimits)
    {
    }

    KNOWN_BY_PLACE
};

/// The balls of the rack.
struct RackspotPreset : Preset {
    RackspotPreset()
        : Preset(ArsenalPresetLimits::RackspotPresetTypeLimits)
    {
    }
    std::shared_ptr<RackspotPreset> Clone() const { return std::make_shared<RackspotPreset>(*this); }
};

} // namespace Shared::Messages::Entities

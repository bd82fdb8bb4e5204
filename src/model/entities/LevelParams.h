#pragma once

#include <cstdint>

#include "model/Members.h"

namespace Shared::Messages::Entities {

namespace Templates {

/// What the upgrade to a level is paid with.
enum class UpgradeType : int32_t { Soft /* silver */, Hard /* gold */ };

/// What an item is worth at one of its levels.
struct IBaseParam {
    int32_t Level = 0;

    virtual ~IBaseParam() = default;
};

/// A level that is reached from the one below for cards and silver or gold.
struct IEntityLevelParam : virtual IBaseParam {
    uint32_t UpgradeCards = 0;
    uint32_t UpgradeGold = 0;
    uint32_t UpgradeSilver = 0;
    uint32_t EquipRate = 0;
    double Charisma = 0.0;
    Templates::UpgradeType UpgradeType{};

    ~IEntityLevelParam() override = 0;
};
inline IEntityLevelParam::~IEntityLevelParam() = default;

struct BallLevelParam : IEntityLevelParam {
    float Weight = 0.0f;
    int32_t Trajectory = 0;
    int32_t Spin = 0;
    int32_t Critical = 0;

    MEMBERS(MEMBER(Weight), MEMBER(Trajectory), MEMBER(Spin), MEMBER(Critical), MEMBER(Level), MEMBER(UpgradeCards),
            MEMBER(UpgradeSilver), MEMBER(UpgradeGold), MEMBER(EquipRate), MEMBER(Charisma), MEMBER(UpgradeType))
};

} // namespace Templates

/// The item's share of the player's five stats, at one level.
struct EquipLevelParam : virtual Templates::IBaseParam {
    int32_t Accuracy = 0;
    int32_t Speed = 0;
    int32_t Loft = 0;
    int32_t Stamina = 0;
    int32_t Concentration = 0;

    MEMBERS(MEMBER(Level), MEMBER(Accuracy), MEMBER(Speed), MEMBER(Loft), MEMBER(Stamina), MEMBER(Concentration))
};

struct EquipLevelUpgradeableParam : EquipLevelParam, Templates::IEntityLevelParam {
    MEMBERS(MEMBER(UpgradeCards), MEMBER(UpgradeGold), MEMBER(UpgradeSilver), MEMBER(EquipRate), MEMBER(Charisma),
            MEMBER(UpgradeType), MEMBERS_OF(EquipLevelParam))
};

} // namespace Shared::Messages::Entities

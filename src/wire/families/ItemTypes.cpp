/*
 * Lists two families whose members are told apart by a code, one under BaseEntity and one under
 * Preset. The first argument of Coded names the root and the second the class itself. Consumable
 * stands between them as a plain record without a code.
 */
#include "model/entities/Entities.h"
#include "model/entities/Presets.h"
#include "wire/families/Families.h"

using namespace Shared::Messages::Entities;

Wire::Rows Wire::ItemTypes()
{
    // Each root is also a member of its own family, with code 0. Codes count within a family only:
    // 1 means BaseParametrizedEntity under BaseEntity and ArsenalPreset under Preset.
    static constexpr Row ROWS[] = {
        Coded<BaseEntity, BaseEntity>(0),
        Coded<BaseEntity, BaseParametrizedEntity>(1),
        Coded<BaseEntity, BaseUpgradeableEntity>(2),
        Coded<BaseEntity, BallItem>(3),
        Coded<BaseEntity, UpgradeableInventoryItem>(4),
        Coded<BaseEntity, Character>(5),
        Coded<BaseEntity, CardItem>(6),
        Coded<BaseEntity, ConsumableItem>(7),
        Coded<BaseEntity, ChestItem>(8),
        Coded<BaseEntity, GoldPackItem>(9),
        Coded<BaseEntity, SilverPackItem>(10),
        Coded<BaseEntity, AccessoryItem>(11),
        Coded<BaseEntity, GlassesItem>(12),
        Coded<BaseEntity, GlovesItem>(13),
        Coded<BaseEntity, ShoesItem>(14),
        Coded<BaseEntity, WorkoutItem>(15),
        Coded<BaseEntity, SpecialOfferItem>(16),
        Coded<BaseEntity, CardPack>(17),
        Coded<BaseEntity, ConsumableBoosterPack>(18),
        Coded<BaseEntity, ConsumableBooster>(19),
        Coded<BaseEntity, DonateDailyInstantReward>(20),
        Record<Consumable>(),

        Coded<Preset, Preset>(0),
        Coded<Preset, ArsenalPreset>(1),
        Coded<Preset, RackspotPreset>(2),
    };
    return ROWS;
}

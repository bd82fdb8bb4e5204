#pragma once

#include <cstdint>

namespace Shared::Messages {

namespace Entities {

/// The kinds of item. The two groups are templates only: they choose a chest or a card pack by room.
enum class EntityType : int32_t {
    Character,
    Shoes,
    Gloves,
    Glasses,
    Accessory,
    Workout,
    Ball,
    Consumable,
    Card,
    Chest,
    GoldPack,
    SilverPack,
    ChestGroup,
    SpecialOfferItem,
    CardPack,
    CardPackGroup,
    ConsumableBoosterPack,
    ConsumableBooster,
};

enum class EntityRarity : int32_t { Common, Rare, Epic, Legendary };

enum class BallCategory : int32_t { Newbie, Power, Trajectory, Spin };

} // namespace Entities

namespace Configs {

/// The kinds of consumable booster.
enum class ConsumableType : int32_t {
    FirstThrowFocus,
    FirstThrowLuck,
    RatingSaver,
    RatingMultiplyer,
    BallBlaster,
    WinOnLoose,
};

} // namespace Configs

} // namespace Shared::Messages

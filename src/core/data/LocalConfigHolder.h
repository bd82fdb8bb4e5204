/*
 * Bundles the visual tables and the event table into one asset, so that they are reached through a
 * single object. Default hands it out as const, but that covers only the pointers: the tables
 * behind them can still be changed, and whoever shares a table sees the change. The constructor
 * gives each pointer an empty table before anything else can use the holder.
 */
#pragma once

#include <memory>

#include "engine/scene/Fields.h"

namespace Client {

// Declarations are enough for shared pointers and keep the tables' headers out of this one. Code
// that looks inside a table must include its header itself.
class AdjustEvents;
class VIsualNewLeagueConfig;
class VisualArsenalSectionConfig;
class VisualCharacterConfig;
class VisualConsumablesConfig;
class VisualFameLevelConfig;
class VisualHSVConfig;
class VisualItemFlowConfig;
class VisualItemsConfig;
class VisualPlayerConfig;
class VisualRoomsConfig;
class VisualSponsorConfig;
class VisualTrailConfig;

/// The designers' tables that every screen reads: EffectVisuals.h, ItemVisuals.h, MatchVisuals.h and ProgressVisuals.h.
class LocalConfigHolder final : public Engine::Asset {
public:
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/LocalConfigHolder.asset";

    /// Every table is there, even if it is empty.
    static const LocalConfigHolder& Default();

    LocalConfigHolder();

    // These members bear the names of their classes and hide them within this class, so the types
    // need the Client:: in front.
    std::shared_ptr<Client::VisualRoomsConfig> VisualRoomsConfig;
    std::shared_ptr<Client::VisualItemsConfig> VisualItemsConfig;
    std::shared_ptr<Client::VisualArsenalSectionConfig> VisualArsenalSectionConfig;
    std::shared_ptr<Client::VisualItemFlowConfig> VisualItemFlowConfig;
    std::shared_ptr<Client::VisualPlayerConfig> VisualPlayerConfig;
    std::shared_ptr<Client::VisualCharacterConfig> VisualCharacterConfig;
    std::shared_ptr<Client::VIsualNewLeagueConfig> VisualNewLeagueConfig;
    std::shared_ptr<Client::VisualHSVConfig> VisualHSVConfig;
    std::shared_ptr<Client::VisualSponsorConfig> VisualSponsorConfig;
    std::shared_ptr<Client::VisualFameLevelConfig> VisualFameLevelConfig;
    std::shared_ptr<Client::VisualConsumablesConfig> VisualConsumablesConfig;
    std::shared_ptr<Client::VisualTrailConfig> VisualTrailConfig;
    std::shared_ptr<AdjustEvents> AdjustEventsConfig;

    // A new table needs a member, an entry in this list and one in the constructor's call, without
    // which its pointer starts out null.
    FIELDS(FIELD(VisualRoomsConfig), FIELD(VisualItemsConfig), FIELD(VisualArsenalSectionConfig),
           FIELD(VisualItemFlowConfig), FIELD(VisualPlayerConfig), FIELD(VisualCharacterConfig),
           FIELD(VisualNewLeagueConfig), FIELD(VisualHSVConfig), FIELD(VisualSponsorConfig),
           FIELD(VisualFameLevelConfig), FIELD(VisualConsumablesConfig), FIELD(VisualTrailConfig),
           FIELD(AdjustEventsConfig))
};

} // namespace Client

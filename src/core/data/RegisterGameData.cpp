/*
 * Makes the text behaviour and the config assets known to the engine's class registry, in one call
 * that needs nothing but the registry. Localize is added as a behaviour with a short form, and the
 * config classes are added as assets.
 */
#include "core/data/RegisterGameData.h"

#include "core/data/AdjustEvents.h"
#include "core/data/DisplayData.h"
#include "core/data/EffectVisuals.h"
#include "core/data/GameParameters.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localize.h"
#include "core/data/MatchVisuals.h"
#include "core/data/ProgressVisuals.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Json.h"

using namespace Client;

void RegisterGameData(Engine::BehaviourRegistry& classes)
{
    classes.Add<Localize>();
    // Lets data give a bare string in place of the full object: "Play" becomes {"Term": "Play"}.
    // JSON that is not a string passes through unchanged.
    classes.AddShortForm<Localize>([](const Engine::Behaviour&, const Engine::Json& key) {
        return key.is_string() ? Engine::Json{{"Term", key}} : key;
    });
    classes.AddAssets<BallsVisualDataConfig, NotBallsVisualDataConfig, SeasonsVisualDataConfig, LeagueVisualConfig,
                      SpecialOfferData, SpecialOfferDatas, GameParameters>();
    classes.AddAssets<VisualRoomsConfig, VisualItemsConfig, VisualArsenalSectionConfig, VisualItemFlowConfig,
                      VisualPlayerConfig, VisualCharacterConfig, VIsualNewLeagueConfig, VisualHSVConfig,
                      VisualSponsorConfig, VisualFameLevelConfig, VisualConsumablesConfig, VisualTrailConfig,
                      AdjustEvents, LocalConfigHolder>();
}

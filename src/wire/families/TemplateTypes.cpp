/*
 * Supplies the wire layer with the templates of items, chests and packs, the parameters that vary
 * by level, rarity or room, and the configs that hold such data. Templates and parameters that
 * stand in for a base have a code under that base, and a few codes are held by rows without a
 * type. Configs have numbers of their own, unrelated to those codes. Like the other families, it
 * is one constant table behind one function.
 */
#include "model/chests/ChestConfigs.h"
#include "model/chests/WinChests.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/TemplateConfigs.h"
#include "model/entities/Templates.h"
#include "wire/families/Families.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;
using Shared::Messages::NoobyChestPool::Template::NoobyChestStage;

// Adding a template may take two rows, one for the template and one for its config, as with
// CardTemplate and CardTemplateConfig.
Wire::Rows Wire::TemplateTypes()
{
    // Reserved rows name a base and a code but no type. They keep the run under IEntityTemplate
    // whole from 0 to 15, and that under IBaseParam from 0 to 4, so removing one would leave a
    // hole. Codes and config numbers must not be mixed up: CardTemplate has code 9, its config is
    // 7, and config 9 belongs to CharacterTemplateConfig. BallTemplate has a config (8) but is a
    // plain record, without a code.
    static constexpr Row ROWS[] = {
        // Templates without a code travel only in their configs.
        Coded<IEntityTemplate, IEntityTemplate>(0),
        Reserved<IEntityTemplate>(1),
        Reserved<IEntityTemplate>(2),
        Coded<IEntityTemplate, AccessoryTemplate>(3),
        Coded<IEntityTemplate, CharacterTemplate>(4),
        Coded<IEntityTemplate, GlassesTemplate>(5),
        Coded<IEntityTemplate, GlovesTemplate>(6),
        Coded<IEntityTemplate, ShoesTemplate>(7),
        Coded<IEntityTemplate, WorkoutTemplate>(8),
        Coded<IEntityTemplate, CardTemplate>(9),
        Coded<IEntityTemplate, ChestTemplate>(10),
        Coded<IEntityTemplate, GoldPackTemplate>(11),
        Coded<IEntityTemplate, SilverPackTemplate>(12),
        Coded<IEntityTemplate, CardPackTemplate>(13),
        Coded<IEntityTemplate, ConsumableBoosterPackTemplate>(14),
        Coded<IEntityTemplate, ConsumableBoosterTemplate>(15),
        Record<BallTemplate>(),
        Record<ConsumableTemplate>(),
        Record<ChestGroupTemplate>(),
        Record<CardPackGroupTemplate>(),
        Record<SpecialOfferItemTemplate>(),

        Coded<IBaseParam, IBaseParam>(0),
        Reserved<IBaseParam>(1),
        Coded<IBaseParam, EquipLevelParam>(2),
        Coded<IBaseParam, EquipLevelUpgradeableParam>(3),
        Coded<IBaseParam, BallLevelParam>(4),

        Record<RarityParametrizedUint>(),
        Record<RarityParametrizedFloat>(),
        Record<ConsumableParametrizedUint>(),
        Record<DropItemInfo>(),
        Record<ChestsInRoom>(),
        Record<CardPacksInRoom>(),
        Record<ChestVisualTemplate>(),
        Record<ItemWithCount>(),

        Config<AccessoryTemplateConfig>(6),
        Config<CardTemplateConfig>(7),
        Config<BallTemplateConfig>(8),
        Config<CharacterTemplateConfig>(9),
        Config<GlassesTemplateConfig>(10),
        Config<GlovesTemplateConfig>(11),
        Config<ShoesTemplateConfig>(12),
        Config<TrainingTemplateConfig>(13),
        Config<ConsumableTemplateConfig>(14),
        Config<ChestTemplateConfig>(18),
        Config<GoldPackTemplatesConfig>(19),
        Config<SilverPackTemplatesConfig>(20),
        Config<ChestGroupTemplateConfig>(27),
        Config<SpecialOfferItemTemplateConfig>(35),
        Config<CardPackTemplateConfig>(41),
        Config<CardPackGroupTemplateConfig>(42),
        Config<ConsumableBoostersConfig>(69),
        Record<AdConsumableShowParameters>(),
        Record<ConsumablePrematchItem>(),

        Config<WinChestsConfig>(29),
        Record<WinChestTemplate>(),
        Config<NoobyChestPoolConfig>(30),
        Record<NoobyChestStage>(),
        Config<MainMenuChestsConfig>(31),
        Config<ChestVisualConfig>(61),
        Config<ChestAdCardsConfig>(67),
        Record<ItemWeigthsByRoom>(),
        Record<RarityCountsByRoom>(),
    };
    return ROWS;
}

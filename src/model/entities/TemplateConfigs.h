#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/Members.h"
#include "model/entities/Templates.h"

namespace Shared::Messages::Configs {

using EntityTemplates = List<std::shared_ptr<Entities::Templates::IEntityTemplate>>;

/// A config that holds templates. Nothing keeps two of them from having the same id, or one from having none.
struct IEntityTemplateList {
    /// The config's own templates, in its order.
    virtual EntityTemplates AsEnumerable() const = 0;

protected:
    ~IEntityTemplateList() = default;

    /// Joins the templates of several lists, one list after the other.
    template <class... Templates>
    static EntityTemplates Join(const List<std::shared_ptr<Templates>>&... lists)
    {
        EntityTemplates all = EMPTY;
        const auto add = [&](const auto& itemTemplate) {
            if (itemTemplate)
                all.push_back(itemTemplate);
        };
        (std::for_each(lists.begin(), lists.end(), add), ...);
        return all;
    }
};

/// Stands in a config that holds nothing but one list of templates, and takes the list's name and the templates' class.
#define TEMPLATE_LIST(name, Template)                                                                                  \
    List<std::shared_ptr<Entities::Templates::Template>> name = EMPTY;                                                 \
                                                                                                                       \
    EntityTemplates AsEnumerable() const override { return Join(name); }                                               \
    MEMBERS(MEMBER(name), MEMBERS_OF(BaseConfig))

struct AccessoryTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "AccessoryTemplateConfig";
    TEMPLATE_LIST(Accessory, AccessoryTemplate)
};
struct BallTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "BallTemplateConfig";
    TEMPLATE_LIST(Ball, BallTemplate)
};
struct CardTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "CardTemplateConfig";
    TEMPLATE_LIST(Cards, CardTemplate)
};
struct CharacterTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "CharacterTemplateConfig";
    TEMPLATE_LIST(Characters, CharacterTemplate)
};
struct ConsumableTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "ConsumableTemplateConfig";
    TEMPLATE_LIST(Consumables, ConsumableTemplate)
};
struct GlassesTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "GlassesTemplateConfig";
    TEMPLATE_LIST(Glasses, GlassesTemplate)
};
struct GlovesTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "GlovesTemplateConfig";
    TEMPLATE_LIST(Gloves, GlovesTemplate)
};
struct GoldPackTemplatesConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "GoldPackTemplatesConfig";
    TEMPLATE_LIST(GoldTemplates, GoldPackTemplate)
};
struct ShoesTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "ShoesTemplateConfig";
    TEMPLATE_LIST(Shoes, ShoesTemplate)
};
struct SilverPackTemplatesConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "SilverPackTemplatesConfig";
    TEMPLATE_LIST(SilverTemplates, SilverPackTemplate)
};
struct TrainingTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "TrainingTemplateConfig";
    TEMPLATE_LIST(Training, WorkoutTemplate)
};
struct SpecialOfferItemTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "SpecialOfferItemTemplateConfig";
    TEMPLATE_LIST(SpecialOffers, SpecialOfferItemTemplate)
};

/// When a consumable may be offered for watching an advertisement.
struct AdConsumableShowParameters {
    ConsumableType Type{};
    int32_t Weight = 0; ///< The weight of this type in the server's draw.
    int32_t MinGameOrder = 0; ///< The number of matches that the player must have played before.

    MEMBERS(MEMBER(Type), MEMBER(Weight), MEMBER(MinGameOrder))
};

/// A booster pack that the match-preparation screen sells.
struct ConsumablePrematchItem {
    Text Id;
    int32_t GoldCost = 0;
    int32_t Order = 0;

    MEMBERS(MEMBER(Id), MEMBER(GoldCost), MEMBER(Order))
};

struct ConsumableBoostersConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "ConsumableBoostersConfig";
    List<AdConsumableShowParameters> ShowParameters = EMPTY;
    List<std::shared_ptr<Entities::Templates::ConsumableBoosterPackTemplate>> ConsumablePackTemplates = EMPTY;
    List<std::shared_ptr<Entities::Templates::ConsumableBoosterTemplate>> ConsumableTemplates = EMPTY;
    List<std::shared_ptr<ConsumablePrematchItem>> ConsumablePrematch = EMPTY;
    /// The boosters by their type. The map is absent until `BuildIndex`.
    Map<ConsumableType, std::shared_ptr<Entities::Templates::ConsumableBoosterTemplate>> BoostersByType;

    /// Gives the boosters first, then the packs.
    EntityTemplates AsEnumerable() const override { return Join(ConsumableTemplates, ConsumablePackTemplates); }
    /// Fails, and changes nothing, when two boosters are of one type.
    void BuildIndex();

    MEMBERS(MEMBER(ShowParameters), MEMBER(ConsumablePackTemplates), MEMBER(ConsumableTemplates),
            MEMBER(ConsumablePrematch), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs

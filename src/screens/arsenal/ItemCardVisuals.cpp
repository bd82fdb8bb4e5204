/*
 * Gathers what cards and other item views need to look up: the finished card data with texts and
 * icon, the setup for a rarity, the visual records of balls and gear, and sprites. Lookups that
 * find nothing mostly give null, so callers check before use. Two small helpers at the end switch
 * a badge and restart an effect.
 */
#include "screens/arsenal/ItemCardVisuals.h"

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/LocalConfigHolder.h"
#include "engine/ui/GraphicEffect.h"
#include "resources/ResourceSystem.h"

namespace UISystem {

namespace {

// Searches the table from the front, so the first of two records with the same id wins. The result
// points at the record but shares ownership of the whole table, which keeps the record alive for
// as long as the caller holds it.
template <class Table>
auto FindRecord(const char* path, std::string_view id)
{
    const std::shared_ptr<Table> table = ResourceSystem::Instance()->LoadAsset<Table>(path);
    using Record = const typename decltype(Table::Data)::value_type;
    if (table)
        for (const auto& record : table->Data)
            if (record.ID == id)
                return std::shared_ptr<Record>(table, &record);
    return std::shared_ptr<Record>();
}

} // namespace

ItemCard MakeItemCard(const Client::EntityTemplatesHolder& templates,
                      const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate,
                      std::shared_ptr<ItemCardData::BaseEntity> entity, bool isEquipped, bool isNew,
                      std::shared_ptr<ItemCardData::BuyData> buyData)
{
    // The template must not be null here, although ItemCardData itself allows that.
    const Client::ItemLook look = templates.GetLook(*itemTemplate);
    const auto card = std::make_shared<ItemCardData>(itemTemplate, std::move(entity), look.Icon, isEquipped, isNew,
                                                     std::move(buyData));
    card->Name = look.Name;
    card->Description = look.Description;
    return card;
}

const Client::ItemRaritySetup* RaritySetupOf(const ItemCardData& cardData)
{
    const auto& visuals = *Client::LocalConfigHolder::Default().VisualItemsConfig;
    // One level is what makes a beginner's item, so the template's own rarity is ignored for it.
    // For the others the template must be set.
    return cardData.IsBeginnerItem() ? visuals.GetSetupForBeginnerRarity()
                                     : visuals.GetSetupForRarity(cardData.Template->Rarity);
}

std::shared_ptr<const Client::BallsVisualData> FindBallVisual(std::string_view id)
{
    return FindRecord<Client::BallsVisualDataConfig>("Assets/Data/ExportData/ballsVisual.asset", id);
}

std::shared_ptr<const Client::NotBallsVisualData> FindGearVisual(std::string_view id)
{
    return FindRecord<Client::NotBallsVisualDataConfig>("Assets/Data/ExportData/notBallsVisual.asset", id);
}

std::shared_ptr<Engine::Sprite> LoadItemSprite(const std::string& path)
{
    // An empty path is a normal input, as from an item type without a placeholder, and gives null
    // without a load.
    return path.empty() ? nullptr : ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(path);
}

void ShowBadge(Engine::SceneObject& badge, bool isNew, bool isReadyToUpgrade)
{
    constexpr float GREEN = 0.279f; // The hue of green, counted from red.
    badge.SetActive(isNew || isReadyToUpgrade);
    // New wins over ready: a badge for both gets hue 0 and not the green. A badge without the
    // effect is only switched on or off.
    if (auto* tint = badge.FindBehaviour<Engine::HsvEffect>())
        tint->Hue = isNew ? 0.0f : GREEN;
}

void PlayOnce(Engine::SceneObject& effect)
{
    // Switching it off first lets an effect that is still on start again.
    effect.SetActive(false);
    effect.SetActive(true);
}

} // namespace UISystem

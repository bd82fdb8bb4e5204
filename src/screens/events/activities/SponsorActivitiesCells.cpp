#include "screens/events/activities/SponsorActivitiesCells.h"

#include <algorithm>
#include <cmath>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Format.h"
#include "engine/base/Utf.h"
#include "engine/scene/World.h"
#include "engine/ui/Layout.h"
#include "foundation/utilities/MathExtensions.h"
#include "model/entities/Templates.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/UIUtils.h"

using namespace Engine;
using Client::EntityTemplatesHolder;
using Client::LocalConfigHolder;
using Client::Localization;
using Shared::Messages::Entities::EntityRarity;
using Shared::Messages::Entities::EntityType;

namespace UISystem {

namespace {

constexpr float ROAD_MAP_HEIGHT_STEP = 156.0f; ///< The height of one tile of the ground.
constexpr float SCALED_ROAD_INITIAL_HEIGHT = 104.0f; ///< The height of the road on the first row.

std::string Short(int64_t followers) { return UIUtils::KiloFormatWithoutSpace(static_cast<float>(followers)); }

/// Rounds a height up to whole tiles.
float InTiles(float height) { return std::ceil(height / ROAD_MAP_HEIGHT_STEP) * ROAD_MAP_HEIGHT_STEP; }

} // namespace

// --- The car

void SponsorActivitiesCar::PlaceCar(SceneObject& newParent)
{
    if (!_initialParent)
        _initialParent = Owner()->Parent();
    Owner()->SetActive(true);
    Owner()->SetParent(&newParent, Keep::LocalPlacement);
    Rectangle::Of(*Owner()).SetAnchoredPosition({});
    Owner()->SetLocalScale(Vector3::ONE);
}

void SponsorActivitiesCar::Setup(int64_t followers)
{
    _lblFollowers->SetText(Short(followers));
    Layout::RebuildNow(*_labelHolder->Owner());
}

void SponsorActivitiesCar::ReturnCar()
{
    if (_initialParent)
        Owner()->SetParent(_initialParent.Get(), Keep::LocalPlacement);
    Owner()->SetActive(false);
}

// --- All rows

void SponsorActivitiesCell::PlaceCar(SponsorActivitiesCar* car, int64_t followers)
{
    _car = car;
    if (!car)
        return;
    car->PlaceCar(*_fillBar->Owner());
    car->Setup(followers);
}

void SponsorActivitiesCell::OnDisabled()
{
    UIScrollViewCell::OnDisabled();
    // Another row may have the car by now.
    if (_car && _car->Owner()->Parent() == _fillBar->Owner())
        _car->ReturnCar();
    _car = nullptr;
    SponsorActivitiesHelper::HideDecors(_spawnedObjects, _spawnedImages);
    _isDecorShowed = false;
}

void SponsorActivitiesCell::ShowGround(const Client::FameLevelVisualData* level)
{
    if (level)
        _imgBackground->SetSprite(level->Background);
}

void SponsorActivitiesCell::SetFill(float fill)
{
    _fillBar->SetAnchors({_fillBar->AnchorMin().x, 0.0f}, {_fillBar->AnchorMax().x, fill});
    _fillBar->SetAnchoredPosition({});
}

void SponsorActivitiesCell::ShowDecors(const Decors& decors)
{
    if (!std::exchange(_isDecorShowed, true))
        SponsorActivitiesHelper::ShowDecors(decors, _spawnedObjects, _spawnedImages, *_decorHolder);
}

// --- The ends, and what lies between two levels

void SponsorActivitiesStartCell::Setup(const Client::FameLevelVisualData* level, float dragOffset, float fill,
                                       const Decors& decors)
{
    ShowGround(level);
    auto& ground = _imgBackground->Rectangle();
    ground.SetOffsetMin({ground.OffsetMin().x, -InTiles(dragOffset)});
    const float share = MathExtensions::MathExtensionMethods::MapValue(fill, 0.8f, 1.0f, 0.0f, 1.0f);
    _fillBar->SetHeight(share * SCALED_ROAD_INITIAL_HEIGHT);
    _fillBar->SetAnchoredPosition({0.0f, (1.0f - share) * -SCALED_ROAD_INITIAL_HEIGHT});
    ShowDecors(decors);
}

void SponsorActivitiesFinishCell::Setup(const Client::FameLevelVisualData* level, float dragOffset,
                                        const Decors& decors)
{
    ShowGround(level);
    auto& ground = _imgBackground->Rectangle();
    ground.SetOffsetMax({ground.OffsetMax().x, InTiles(dragOffset)});
    ShowDecors(decors);
}

void SponsorActivitiesSeparatorCell::Setup(const Client::FameLevelVisualData* level,
                                           const Client::FameLevelVisualData* nextLevel, float fill)
{
    ShowGround(level);
    if (nextLevel)
        _imgNextBackground->SetSprite(nextLevel->Background);
    const auto separator = level ? level->Separator : nullptr;
    _imgSeparator->Owner()->SetActive(separator != nullptr);
    _imgSeparator->SetSprite(separator);
    if (separator)
        _imgSeparator->Rectangle().SetHeight(separator->TextureRect.height);
    const auto bridge = level ? level->Bridge : nullptr;
    _imgBridge->SetSprite(bridge);
    _imgBridge->Owner()->SetActive(bridge != nullptr);
    SetFill(fill);
}

// --- A level

void SponsorActivitiesLevelUnlockedCard::Setup(const ItemTemplate& item, const EntityTemplatesHolder& templateHolder)
{
    if (const auto* look = LocalConfigHolder::Default().VisualItemsConfig->GetSetupForRarity(item->Rarity))
        _imgBackground->SetSprite(LoadItemSprite(look->CellBackPath));
    _fxEpic->SetActive(item->Rarity == EntityRarity::Epic);
    _imgIcon->SetSprite(LoadItemSprite(templateHolder.GetLook(*item).IconPath));
}

void SponsorActivitiesLevelCell::Setup(const Client::FameLevelVisualData& level,
                                       const Client::SponsorVisualData* sponsor,
                                       const SponsorRoad::SponsorCellData& row, float fill, const Items& unlockedItems,
                                       const EntityTemplatesHolder& templateHolder)
{
    _lblTitle->SetText(ToUpper(Localization::GetTranslation(level.Title)));
    _lblFollowers->SetText(Short(row.Followers));
    _lblFameLevel->SetText(
        Format(Localization::GetTranslation(Client::Vocabulary::COMMON_FAME_LVL_LOC_KEY).Str(), row.LevelId));
    ShowGround(&level);
    SetFill(fill);

    _objNoSponsor->SetActive(!sponsor);
    _imgSponsorLogo->Owner()->SetActive(sponsor);
    _lblSponsorName->Owner()->SetActive(sponsor);
    _hsvSponsorFrame->SetEnabled(!sponsor || !row.IsSponsorPremium);
    if (sponsor) {
        _imgSponsorLogo->SetSprite(sponsor->Texture);
        _lblSponsorName->SetText(Localization::GetTranslation(sponsor->Name));
    }
    const Color paint = sponsor ? level.FameColor : LocalConfigHolder::Default().VisualFameLevelConfig->LockedFameColor;
    for (const auto& graphic : _repainted)
        graphic->SetColor(paint);
    SetupUnlockedCards(unlockedItems, templateHolder);
    ShowDecors(level.FamelevelDecors);
}

void SponsorActivitiesLevelCell::SetupUnlockedCards(const Items& unlockedItems,
                                                    const EntityTemplatesHolder& templateHolder)
{
    constexpr size_t FEW = 3, IN_ROW = 3;
    constexpr float WIDTH = 104.0f, HEIGHT = 128.0f; ///< The size of a card and the gap beside it.
    const size_t shown = std::min(unlockedItems.size(), static_cast<size_t>(_cards.Count()));
    const float scale = unlockedItems.size() < FEW ? 1.2f : 1.0f;
    _objCardsHolder->SetActive(!unlockedItems.empty());
    for (size_t i = 0; i < _cards.size(); ++i) {
        SponsorActivitiesLevelUnlockedCard& card = *_cards[i];
        card.Owner()->SetActive(i < unlockedItems.size());
        card.Owner()->SetLocalScale({scale, scale, scale});
        if (i >= unlockedItems.size())
            continue;
        card.Setup(unlockedItems[i], templateHolder);
        // The cards stand in the middle of the window, three in a row.
        const size_t row = i / IN_ROW, rows = (shown + IN_ROW - 1) / IN_ROW;
        const size_t inThisRow = std::min(shown - row * IN_ROW, IN_ROW);
        const auto fromMiddle = [scale](size_t place, size_t count) {
            return (static_cast<float>(place) - static_cast<float>(count - 1) * 0.5f) * scale;
        };
        Engine::Rectangle::Of(*card.Owner())
            .SetAnchoredPosition({fromMiddle(i % IN_ROW, inThisRow) * WIDTH, -fromMiddle(row, rows) * HEIGHT});
    }
}

void SponsorActivitiesLevelCell::OnEnabled()
{
    SponsorActivitiesCell::OnEnabled();
    _subscriptions.Add(_btnSponsor->Command().OnClick, [this](UIButton&) { OnSponsorClick.Raise(); });
}

void SponsorActivitiesLevelCell::OnDisabled()
{
    _subscriptions.Clear();
    SponsorActivitiesCell::OnDisabled();
}

// --- A step

void SponsorActivitiesStepCell::OnEnabled()
{
    SponsorActivitiesCell::OnEnabled();
    _subscriptions.Add(_btnSelect->Command().OnClick, [this](UIButton&) { OnStepClick.Raise(_levelId, _stepId); });
}

void SponsorActivitiesStepCell::OnDisabled()
{
    _subscriptions.Clear();
    SponsorActivitiesCell::OnDisabled();
}

void SponsorActivitiesStepCell::Setup(const Client::FameLevelVisualData& level,
                                      const Client::SponsorVisualData* sponsor, const SponsorRoad::SponsorCellData& row,
                                      float fill, std::shared_ptr<Sprite> chest, bool isNew)
{
    // The scales are given by tower, and the first is for none.
    constexpr float CHEST_SCALES[] = {1.0f, 0.8f, 0.9f, 1.0f};
    constexpr float LIGHTER = 0.15f;
    _levelId = level.ID;
    _stepId = row.StepId;
    const Client::FameStepVisualData* visual = level.GetStepData(row.StepId);
    _lblTitle->SetText(visual ? Localization::GetTranslation(visual->Title).Str() : std::string());
    _lblFollowers->SetText(Short(row.Followers));
    ShowGround(&level);
    SetFill(fill);

    // Every other house of a level stands on the left.
    constexpr float ACROSS = 700.0f;
    _house->SetAnchoredX(row.IsMirrored ? -ACROSS : 0.0f);
    _decorHolder->SetAnchoredX(row.IsMirrored ? ACROSS : 0.0f);

    const bool isUnlocked = row.IsUnlocked();
    const int all = static_cast<int>(row.PVELevels.size()), passed = row.PassedLevels();
    const bool isCompleted = isUnlocked && passed == all;
    const float scale = CHEST_SCALES[std::clamp(row.TowerType, 0, 3)];
    _imgChest->Owner()->SetLocalScale({scale, scale, scale});
    _imgChest->SetSprite(std::move(chest));
    _imgChest->Owner()->SetActive(isUnlocked);
    _imgSponsorLogo->SetSprite(sponsor ? sponsor->Texture : nullptr);
    _imgSponsorLogo->Owner()->Parent()->SetActive(isUnlocked && sponsor);
    _btnSelect->SetEnable(isUnlocked);
    _objLock->SetActive(!isUnlocked);
    _objCompleted->SetActive(isCompleted);
    _objProgressHolder->SetActive(isUnlocked && !isCompleted);
    _lblProgress->SetText(Format("{0}/{1}", passed, all));
    _objNewBadge->SetActive(isNew);

    const Color paint =
        isUnlocked ? level.FameColor : LocalConfigHolder::Default().VisualFameLevelConfig->LockedFameColor;
    _imgActivityBack->SetColor(paint);
    const float more = isUnlocked ? LIGHTER : 0.0f;
    _imgProgressFrame->SetColor({paint.r + more, paint.g + more, paint.b + more, paint.a});
    if (visual)
        ShowDecors(visual->Decors);
}

} // namespace UISystem

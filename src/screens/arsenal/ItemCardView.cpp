/*
 * Draws one item's data into the widgets of a card: title, rarity, picture, lock, tag and level.
 * Several parts are only switched on by Setup and only switched off by ResetCard, so a card that
 * is used again needs the reset first. Within Setup, the rarity goes before the picture, which
 * overrules part of it. A ball can be drawn as a flat icon or through the preview holder, which is
 * taken from a single spawner and so is shared between cards. Clicks are passed on as the item's
 * id while the view is shown.
 */
#include "screens/arsenal/ItemCardView.h"

#include <algorithm>
#include <string>

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Utf.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "lane/scene/BallVisualBehaviour.h"
#include "screens/arsenal/BallPreview.h"
#include "screens/arsenal/ItemCardBallRotator.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "ui/widgets/HSVHelper.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"

using Client::Localization;
namespace Vocabulary = Client::Vocabulary;
using Engine::Text;
using Shared::Messages::Entities::EntityRarity;
using Shared::Messages::Entities::Templates::UnlockCondition;

namespace UISystem {

namespace {

// The holder may be null, which callers check; the card then falls back to the flat icon.
UIBallPreviewHolder* BallPreview() { return ArsenalBallPreviewSpawner::Instance()->BallPreviewHolder(); }

} // namespace

// --- The level

void ItemCardLevelBlock::Setup(const ItemCardData& cardData)
{
    const bool isReady = cardData.IsReadyToUpgrade();
    const auto& visuals = *Client::LocalConfigHolder::Default().VisualItemsConfig;
    const Client::ItemRaritySetup* rarity = RaritySetupOf(cardData);
    // The fill is chosen before the checks for ownership and levels, so it is also set on cards
    // whose bar stays hidden.
    _imgLevelProgressFill->SetSprite(LoadItemSprite(isReady      ? visuals.UpgradeProgressFillPath
                                                        : rarity ? rarity->ProgressFillPath
                                                                 : Text()));
    // The parts stay as ResetBlock left them, that is hidden.
    if (!cardData.IsItemOwned)
        return;
    if (cardData.IsBeginnerItem()) {
        _lblBeginner->Owner()->SetActive(true);
        return;
    }
    _objLevelRoot->SetActive(true);
    _lblLevel->SetText(std::to_string(cardData.CurrentLevel));
    const std::string count = std::to_string(cardData.CardCount) + "/";
    // At the top there is no next level, and CardToUpgrade holds the number of the top level
    // itself, so a word is shown in its place.
    if (cardData.IsMaxLevel()) {
        _levelProgressBar->SetStatusTitle(count + Localization::GetTranslation("BallInfoPopUpMax").Str());
        _levelProgressBar->SetProgress(1.0f);
    } else {
        _levelProgressBar->SetStatusTitle(count + std::to_string(cardData.CardToUpgrade));
        // When the item is not ready, CardCount is below CardToUpgrade, so a count of zero or more
        // never meets a zero divisor. With 3 of 12 cards the bar stands at 0.25.
        _levelProgressBar->SetProgress(
            isReady ? 1.0f : static_cast<float>(cardData.CardCount) / static_cast<float>(cardData.CardToUpgrade));
    }
    _objLevelUp->SetActive(isReady);
    _objLevelUpShine->SetActive(isReady);
}

void ItemCardLevelBlock::ShowUpdateFX() { PlayOnce(*_objUpgradeFX); }

void ItemCardLevelBlock::ResetBlock()
{
    _lblBeginner->Owner()->SetActive(false);
    for (const auto& part : {_objLevelRoot, _objLevelUp, _objLevelUpShine})
        part->SetActive(false);
}

void ItemCardStatBlock::ResetBlock()
{
    Owner()->SetActive(false);
    _lblStat->SetText("");
    for (const auto& stat : _stats)
        stat->Owner()->SetActive(false);
}

// --- The card

const Text& ItemCardView::ItemId() const
{
    // The method returns a reference, so the empty id has to outlive the call.
    static const Text NONE = "";
    return _cardData && _cardData->Template ? _cardData->Template->Id : NONE;
}

void ItemCardView::ResetCard()
{
    // A list that wants no label has to switch it off between this reset and Setup, which reads
    // the flag.
    ShowEquipLabel = true;
    _lblTitle->SetText("");
    SetupTag(/*isNew=*/false, /*isEquipped=*/false, /*isNeedUpdate=*/false);
    _statBlock->ResetBlock();
    _levelBlock->ResetBlock();
    _objLockedRoot->SetActive(false);
}

void ItemCardView::Setup(ItemCard cardData, bool is3D)
{
    _cardData = std::move(cardData);
    // The data are stored even when there is nothing to draw, so that ItemId does not go on giving
    // the former item's id.
    if (!_cardData || !_cardData->Template)
        return;
    _lblTitle->SetText(Engine::WithUpperFirst(Localization::GetTranslation(_cardData->Name).Str()));
    // SetupPicture has to come second, as it hides the legendary background that is shown here and
    // decides anew about it.
    SetupRarity();
    SetupPicture(is3D);

    // The lock goes by Entity and not by IsItemOwned, which stays false for owned items whose
    // templates have no levels.
    const bool isLocked = !_cardData->Entity;
    _objLockedRoot->SetActive(isLocked);
    for (const auto& gray : _lockedGrayscales)
        gray->SetEnabled(isLocked);
    SetupUnlockRule();

    // An item whose next level needs 0 cards counts as ready with 0 cards. The second condition
    // keeps the upgrade mark off such a card.
    SetupTag(_cardData->IsNew, _cardData->IsEquipped && ShowEquipLabel,
             _cardData->IsReadyToUpgrade() && _cardData->CardCount > 0);
    _levelBlock->Setup(*_cardData);
}

void ItemCardView::ShowUpdateFX()
{
    _levelBlock->ShowUpdateFX();
    PlayOnce(*_updateFX);
}

void ItemCardView::SetupRarity()
{
    const Client::ItemRaritySetup* setup = RaritySetupOf(*_cardData);
    const auto back = setup ? LoadItemSprite(setup->CellBackPath) : nullptr;
    _imgBack->SetSprite(back);
    const EntityRarity rarity = _cardData->Template->Rarity;
    const bool isLegendary = rarity == EntityRarity::Legendary;
    _epicFX->SetActive(rarity == EntityRarity::Epic);
    _legendaryFX->SetActive(isLegendary);
    _imgLegendaryFrame->Owner()->SetActive(isLegendary);
    _imgLegendaryBackground->Owner()->SetActive(isLegendary);
    if (UIBallPreviewHolder* preview = _cardData->IsBall() ? BallPreview() : nullptr)
        preview->SetBack(back, isLegendary);
}

void ItemCardView::SetupPicture(bool is3D)
{
    const auto& visuals = *Client::LocalConfigHolder::Default().VisualItemsConfig;
    std::string path = _cardData->IconPath;
    // An item without an icon gets the placeholder of its type. If that is missing too, the path
    // stays empty and the sprite is null.
    if (path.empty()) {
        const Client::ItemTypeSetup* type = visuals.GetSetupForType(_cardData->Template->Type);
        path = type ? type->IconPlaceholderPath.Str() : "";
    }
    // From here on the background shows only for a ball whose visual data name a picture for it,
    // whatever its rarity switched on before.
    _imgLegendaryBackground->Owner()->SetActive(false);
    const auto icon = LoadItemSprite(path);

    const bool isBall = _cardData->IsBall();
    _imgBallIconLight->SetActive(isBall);
    _imgEquipIcon->Owner()->SetActive(!isBall);
    if (!isBall) {
        _imgEquipIcon->SetSprite(icon);
        _imgBallIcon->Owner()->SetActive(false);
        if (_ballRotator)
            _ballRotator->Owner()->SetActive(false);
        return;
    }

    // The rotator is an optional field, and a card without one can only show the flat icon.
    is3D = is3D && _ballRotator;
    const bool isLegendary = _cardData->Template->Rarity == EntityRarity::Legendary;
    // The table is searched only when its record can matter, for a living ball or for a legendary
    // background. Other cards skip the lookup.
    const auto ball = is3D || isLegendary ? FindBallVisual(ItemId()) : nullptr;
    _imgBallIcon->SetSprite(icon);
    UIBallPreviewHolder* preview = ball ? BallPreview() : nullptr;
    if (ball && !ball->LegendaryImgBack.empty()) {
        const auto back = LoadItemSprite(ball->LegendaryImgBack);
        _imgLegendaryBackground->SetSprite(back);
        _imgLegendaryBackground->Owner()->SetActive(true);
        if (preview)
            preview->SetLegendaryBack(back);
    }

    // A preview is only fetched when the visual data were found, so this condition also guarantees
    // that ball is not null below.
    const bool showsBall = is3D && preview;
    _imgBallIcon->Owner()->SetActive(!showsBall);
    if (_ballRotator)
        _ballRotator->Owner()->SetActive(showsBall);
    if (showsBall) {
        preview->BallVisual().Setup(*ball);
        _ballRotator->SetRotatedTransform(preview->RtBallRenderer());
    }
}

void ItemCardView::SetupUnlockRule()
{
    std::string rule;
    // Items from the wheel, or with any condition, show the room's text as well. A value outside
    // these cases leaves the rule empty, which also clears the text of the card's former item.
    switch (_cardData->UnlockCondition) {
    case UnlockCondition::Fame:
        rule = Localization::Format(Vocabulary::COMMON_FAME_LVL_LOC_KEY, _cardData->UnlockedFameLvl);
        break;
    case UnlockCondition::Exclusive:
        rule = Localization::GetTranslation(Vocabulary::ARSENAL_EXCLUSIVE_FROM_FORMAT);
        break;
    case UnlockCondition::Room:
    case UnlockCondition::FortuneWheel:
    case UnlockCondition::Any:
        rule = Localization::Format(Vocabulary::TOUR_LOC_KEY, _cardData->UnlockLevel);
        break;
    }
    _lblUnlockRule->SetText(rule);
    _lblUnlockRuleFX->SetEnabled(_cardData->UnlockCondition == UnlockCondition::Exclusive);
}

void ItemCardView::SetupTag(bool isNew, bool isEquipped, bool isNeedUpdate)
{
    // The dot is optional, and without it the whole tag is left untouched, label and colours
    // included.
    if (!_dotObject)
        return;
    ShowBadge(*_dotObject, isNew, isNeedUpdate);
    _hsvBack->Owner()->SetActive(isNew || isEquipped || isNeedUpdate);
    _lblHsvTag->SetText("");
    auto* image = _hsvBack->Owner()->FindBehaviour<Engine::Graphic>();
    // When only an upgrade is waiting, the tag's object is on, but its picture is off and its text
    // is empty. The object must carry a graphic, as the pointer is used unchecked.
    image->SetEnabled(isNew || isEquipped);
    if (isNew || isEquipped) {
        // Equipped wins over new: an item that is both gets the equipped colours and text, while
        // its dot still follows isNew.
        HSVHelper::ApplyHSV(*_hsvBack, isEquipped ? _equippedSettings : _newSettings);
        _lblHsvTag->SetText(Localization::GetTranslation(isEquipped ? "GearInfoPopUpEquipped" : "ChestNew"));
    }
}

void ItemCardView::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    // Clearing first keeps a cell that is shown twice in a row from raising two events for one
    // click.
    _subscriptions.Clear();
    // The id is copied because ItemId refers into the card's template, and a listener may set the
    // card up with another item during the event.
    _subscriptions.Add(_btnCell->Command().OnClick, [this](UIButton&) { OnCellClicked.Raise(Text(ItemId())); });
}

void ItemCardView::HideView()
{
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

} // namespace UISystem

#include "screens/arsenal/ArsenalBallEquipController.h"

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "model/entities/Presets.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "ui/widgets/UIButton.h"

using Client::Localization;
namespace Vocabulary = Client::Vocabulary;
using Engine::Text;
using Shared::Messages::RackspotPresetRequest;
using Shared::Messages::RackspotPresetResponse;

namespace UISystem {

namespace {

/// Makes the whole rack anew, in which the two balls have changed places.
std::shared_ptr<Shared::Messages::BaseMessage> RequestToPlace(const Client::PlayerInventory& inventory,
                                                              const Text& ball, const Text& inPlaceOf)
{
    const auto request = std::make_shared<RackspotPresetRequest>();
    request->Command = Shared::Messages::Operation::Set;
    request->Preset = inventory.Rackspot()->Clone();
    for (Text& id : request->Preset->Entities)
        if (id == inPlaceOf)
            id = ball;
        else if (id == ball)
            id = inPlaceOf;
    return request;
}

} // namespace

ArsenalBallEquipController::ArsenalBallEquipController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _changes(std::make_shared<Client::ChangesInTurn<RackspotPresetResponse>>(services.NetworkLayer()))
{
}

void ArsenalBallEquipController::OnWindowDidShow()
{
    ArsenalBallEquipView& view = *LocalView();
    for (const auto& card : view.PresetCards)
        _subscriptions.Add(card->OnCellClicked, {*this, &ArsenalBallEquipController::HandlePresetItemClicked});
    StopWobbling();
    CloseWith({view.BtnClose});
}

void ArsenalBallEquipController::OnWindowWillHide()
{
    _placing.reset();
    if (LocalView())
        StopWobbling();
}

void ArsenalBallEquipController::StopWobbling()
{
    for (const auto& rotator : LocalView()->CardRotators) {
        rotator->Rewind();
        rotator->Owner()->SetLocalRotation({}); // The rotator starts from one side.
    }
}

ItemCard ArsenalBallEquipController::MakeSlotCard(const Text& id) const
{
    const auto item = _services.PlayerData().PlayerInventory().GetInventoryItem(id);
    if (!item || !item->EntityTemplate)
        return nullptr;
    return MakeItemCard(_services.TemplateHolder(), item->EntityTemplate, item->Entity, /*isEquipped=*/true);
}

void ArsenalBallEquipController::SetupItem(ItemCard itemData)
{
    ArsenalBallEquipView* view = LocalView();
    if (!view || !itemData || !itemData->Template)
        return;
    _itemData = std::move(itemData);
    const auto show = [](ItemCardView& cell, const ItemCard& card) {
        cell.Owner()->SetActive(true);
        cell.ResetCard();
        cell.ShowEquipLabel = false;
        cell.Setup(card, /*is3D=*/false);
    };
    const auto& rack = _services.PlayerData().PlayerInventory().Rackspot()->Entities;
    bool isInRack = false;
    for (size_t i = 0; i < view->PresetCards.size(); ++i) {
        const ItemCard card = i < rack.size() ? MakeSlotCard(rack[i]) : nullptr;
        const bool holdsIt = card && card->Template->Id == _itemData->Template->Id;
        isInRack |= holdsIt;
        if (card)
            show(*view->PresetCards[i], card);
        else
            view->PresetCards[i]->Owner()->SetActive(false);
        view->ChoosedSlots[i]->SetActive(holdsIt);
        if (!holdsIt)
            view->CardRotators[i]->Play();
    }
    show(*view->ItemCard, _itemData);
    view->LblTItle->SetText(Localization::GetTranslation(isInRack ? Vocabulary::ARSENAL_BALL_SELECT_TITLE
                                                                  : Vocabulary::ARSENAL_BALL_EQUIP_TITLE));
}

ItemCardView* ArsenalBallEquipController::GetPresetCardForId(std::string_view itemId) const
{
    if (const ArsenalBallEquipView* view = LocalView())
        for (const auto& card : view->PresetCards)
            if (card->Owner()->IsActiveSelf() && card->ItemId() == itemId)
                return card.Get();
    return nullptr;
}

void ArsenalBallEquipController::HandlePresetItemClicked(const Text& clickedItemId)
{
    if (_placing)
        return;
    _services.ClientAnalytic().TrackEvent("ballmenu_choose");
    _placing = _itemData;
    ArsenalBallEquipView& view = *LocalView();
    StopWobbling();
    for (size_t i = 0; i < view.PresetCards.size(); ++i)
        view.ChoosedSlots[i]->SetActive(view.PresetCards[i]->ItemId() == clickedItemId);
    _changes->Add([&inventory = _services.PlayerData().PlayerInventory(), ball = _itemData->Template->Id,
                   clickedItemId] { return RequestToPlace(inventory, ball, clickedItemId); },
                  [window = Engine::Ref(*this), ball = _itemData](bool isPlaced) {
                      if (window)
                          window->OnAnswered(ball, isPlaced);
                  });
}

void ArsenalBallEquipController::OnAnswered(const ItemCard& ball, bool isPlaced)
{
    if (_placing == ball) // Otherwise the player has gone on to another ball, or to none.
        HideWindow();
    if (!isPlaced)
        OnEquipRefused.Raise();
}

} // namespace UISystem

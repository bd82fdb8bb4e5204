#pragma once

#include <memory>
#include <string_view>

#include "core/services/ChangesInTurn.h"
#include "core/services/Forward.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
class TweenAnimation;
} // namespace Engine
namespace Shared::Messages {
struct RackspotPresetResponse;
}

namespace UISystem {

class ItemCardView;
class UIButton;

/// The view has three parallel lists, with one entry for each place of the rack.
class ArsenalBallEquipView final : public BaseView {
public:
    Engine::List<Engine::Ref<ItemCardView>> PresetCards;
    /// These objects mark the place where the ball is now.
    Engine::List<Engine::Ref<Engine::SceneObject>> ChoosedSlots;
    Engine::List<Engine::Ref<Engine::TweenAnimation>> CardRotators;
    Engine::Ref<ItemCardView> ItemCard;
    Engine::Ref<Engine::Label> LblTItle;
    Engine::Ref<UIButton> BtnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(PresetCards, 6), FIELD(ChoosedSlots, 6), FIELD(CardRotators, 6), FIELD(ItemCard),
           FIELD(LblTItle), FIELD(BtnClose))
};

/// Puts a ball into a place of the rack. A ball that is in the rack already changes places with the ball that is
/// tapped.
class ArsenalBallEquipController final : public WindowController<ArsenalBallEquipView> {
public:
    Engine::Event<> OnEquipRefused; ///< The server refused, and the rack is as it was.

    explicit ArsenalBallEquipController(Client::CoreLoop::CoreServices& services);

    /// Sets the ball. The window must be shown already.
    void SetupItem(ItemCard itemData);
    /// Gives the card of the place that holds the ball, or null when there is none.
    ItemCardView* GetPresetCardForId(std::string_view itemId) const;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    ItemCard MakeSlotCard(const Engine::Text& id) const;
    void HandlePresetItemClicked(const Engine::Text& clickedItemId);
    void OnAnswered(const ItemCard& ball, bool isPlaced);
    void StopWobbling();

    Client::CoreLoop::CoreServices& _services;
    const std::shared_ptr<Client::ChangesInTurn<Shared::Messages::RackspotPresetResponse>> _changes;
    ItemCard _itemData; ///< The ball that is being placed.
    ItemCard _placing; ///< The ball that the server was asked to place, until it has answered.
};

} // namespace UISystem

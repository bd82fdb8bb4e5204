#pragma once

#include <memory>
#include <string>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "foundation/GameTimer.h"
#include "model/shop/SpecialOffers.h"

namespace Engine {
class Graphic;
class Image;
class Label;
} // namespace Engine
namespace Client {
class SpecialOfferData;
}

namespace UISystem {

class ChestOpenCards;
struct ChestContents;
class SpecialOfferERCard;
class UIButton;

/// Gives the content of a special offer as cards. Boosters come last, and silver and gold are left out.
ChestContents CardsOfBundle(const Shared::Messages::Entities::Templates::SpecialOfferItemTemplate& bundle,
                            const Client::EntityTemplatesHolder& templates);

/// Shows one tier of a special offer, in the store and in the offer's own window. Its owner initialises, fills and
/// activates it when it appears, and deactivates it when it is hidden.
class SpecialOfferBody final : public Engine::Behaviour {
public:
    using SpecialOfferGroupEntity = Shared::Messages::SpecialOffer::SpecialOfferGroupEntity;
    using SpecialOfferGroupTemplate = Shared::Messages::SpecialOffer::SpecialOfferGroupTemplate;

    Engine::Event<> OnTimerEnded;

    void Init(Client::CoreLoop::CoreServices& services);
    void UpdateVisual(std::shared_ptr<SpecialOfferGroupEntity> offer,
                      std::shared_ptr<SpecialOfferGroupTemplate> specialOfferGroup, int32_t tier, bool patternEnable);
    void Activate();
    void Deactivate();
    /// Sets the part of the game that shows the offer: "mm", "face" or "shop".
    void SetShowSource(std::string source) { _showSource = std::move(source); }

    FIELDS(FIELD(_titleLabel), FIELD(_lblTitleGold), FIELD(_timerLabel), FIELD(_objTimerPanel),
           FIELD(_objDefaultHolder), FIELD(_objLegendaryHolder), FIELD(_headerImg), FIELD(_patternImg),
           FIELD(_offerBackgroundImg), FIELD(_discountLabel), FIELD(_silverGo), FIELD(_silverLabel), FIELD(_goldGo),
           FIELD(_goldLabel), FIELD(_chestOpenCardsController), FIELD(_imgLegendaryBack), FIELD(_btnInfo),
           OPTIONAL(_offerERCard))

private:
    bool IsLegendary() const;
    std::shared_ptr<Shared::Messages::Entities::Templates::SpecialOfferItemTemplate> Bundle() const;
    void SetupVisual(bool patternEnable);
    void ShowBundle(const Client::SpecialOfferData* look, bool patternEnable);
    void ShowGeneratedItem(const Shared::Messages::Entities::Templates::SpecialOfferItemTemplate& bundle);
    void ShowTitles(const Client::SpecialOfferData& look);
    void StartTimer();
    void HandleTimerTick();
    void HandleTimerEnded() { OnTimerEnded.Raise(); }
    void HandleButtonInfoClick(UIButton& button);

    Engine::Ref<Engine::Label> _titleLabel;
    Engine::Ref<Engine::Label> _lblTitleGold; ///< The second line of the title, where there is one.
    Engine::Ref<Engine::Label> _timerLabel;
    Engine::Ref<Engine::SceneObject> _objTimerPanel;
    Engine::Ref<Engine::SceneObject> _objDefaultHolder;
    /// The holder takes the place of the default one for legendary balls.
    Engine::Ref<Engine::SceneObject> _objLegendaryHolder;
    Engine::Ref<Engine::Image> _headerImg;
    Engine::Ref<Engine::Image> _patternImg;
    Engine::Ref<Engine::Graphic> _offerBackgroundImg;
    Engine::Ref<Engine::Label> _discountLabel;
    Engine::Ref<Engine::SceneObject> _silverGo;
    Engine::Ref<Engine::Label> _silverLabel;
    Engine::Ref<Engine::SceneObject> _goldGo;
    Engine::Ref<Engine::Label> _goldLabel;
    Engine::Ref<ChestOpenCards> _chestOpenCardsController;
    Engine::Ref<Engine::Image> _imgLegendaryBack;
    Engine::Ref<UIButton> _btnInfo;
    /// The card of an item that was made for the player, where the layout has a place for it.
    Engine::Ref<SpecialOfferERCard> _offerERCard;

    Client::CoreLoop::CoreServices* _services = nullptr;
    std::shared_ptr<SpecialOfferGroupEntity> _offerGroup;
    std::shared_ptr<SpecialOfferGroupTemplate> _specialOfferGroup;
    int32_t _currentTier = 0;
    std::string _showSource;
    std::unique_ptr<GameTimer> _timer;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem

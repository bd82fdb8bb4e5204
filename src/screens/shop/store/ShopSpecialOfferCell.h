#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "model/shop/SpecialOffers.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Label;
}

namespace UISystem {

class SpecialOfferBody;
class UIButton;

/// Shows all tiers of the present special offers, one after the other. The first one is the tier that is meant for the
/// player.
class ShopSpecialOfferCell final : public UIScrollViewCell {
public:
    /// Shows the offers. Without a key there is no title.
    void Setup(std::string_view title, Client::CoreLoop::CoreServices& services);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), OPTIONAL(_titleLbl), FIELD(_btnToPreviousTier), FIELD(_btnToNextTier),
           FIELD(_lblOfferTitle), FIELD(_offerBody))

private:
    struct OfferData {
        std::shared_ptr<Shared::Messages::SpecialOffer::SpecialOfferGroupEntity> OfferGroupEntity;
        std::shared_ptr<Shared::Messages::SpecialOffer::SpecialOfferGroupTemplate> OfferGroupTemplate;
        int32_t OfferTier = 0;
    };

    void UpdateForSelectedTier();
    void SelectTier(size_t index);

    Engine::Ref<Engine::Label> _titleLbl;
    Engine::Ref<UIButton> _btnToPreviousTier;
    Engine::Ref<UIButton> _btnToNextTier;
    Engine::Ref<Engine::Label> _lblOfferTitle;
    Engine::Ref<SpecialOfferBody> _offerBody;

    Client::CoreLoop::CoreServices* _services = nullptr;
    std::vector<OfferData> _offers;
    size_t _selectedTierIndex = 0;
    size_t _suggestedTierIndex = 0; ///< The tier that is meant for the player.
    bool _isOfferCellShowed = false;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem

#include "screens/shop/store/ShopSpecialOfferCell.h"

#include <algorithm>
#include <utility>

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Label.h"
#include "screens/shop/offers/SpecialOfferBody.h"
#include "screens/shop/store/ShopCell.h"
#include "ui/widgets/UIButton.h"

using Shared::Messages::SpecialOffer::SpecialOfferGroupConfig;

namespace UISystem {

void ShopSpecialOfferCell::Setup(std::string_view title, Client::CoreLoop::CoreServices& services)
{
    _services = &services;
    ShowSectionTitle(_titleLbl.Get(), title);
    const std::vector<OfferData> before = std::exchange(_offers, {});
    size_t suggested = 0;
    const Client::SpecialOffersData& running = services.PlayerData().SpecialOffersData();
    const auto config = Client::ConfigLocator::GetTypedConfig<SpecialOfferGroupConfig>();
    if (running.SpecialOffers() && config)
        for (const auto& offer : running.SpecialOffers()->Running) {
            const auto group = config->Get(offer->Id);
            if (!group) {
                Logger::Global().LogError("groupConfig offer do not exist {0}", offer->Id);
                continue;
            }
            for (const auto& tier : group->SpecialOffers) {
                if (offer->Id == running.ActiveOfferId() && tier->Tier == offer->SuggestedTier)
                    suggested = _offers.size();
                _offers.push_back({offer, group, tier->Tier});
            }
        }
    // The player may have turned to another offer, which stays chosen although each purchase sets up the store anew.
    const auto isSame = [](const OfferData& a, const OfferData& b) {
        return a.OfferGroupEntity->Id == b.OfferGroupEntity->Id && a.OfferTier == b.OfferTier;
    };
    if (!std::ranges::equal(before, _offers, isSame) || suggested != std::exchange(_suggestedTierIndex, suggested))
        _selectedTierIndex = suggested;
    if (_isOfferCellShowed)
        UpdateForSelectedTier();
}

void ShopSpecialOfferCell::UpdateForSelectedTier()
{
    if (_offers.empty())
        return;
    const bool hasPrevious = _selectedTierIndex > 0;
    const bool hasNext = _selectedTierIndex + 1 < _offers.size();
    _btnToPreviousTier->SetAvailable(hasPrevious);
    _btnToNextTier->SetAvailable(hasNext);
    _lblOfferTitle->SetText(Engine::Format("{0} ({1}/{2})", Client::Localization::GetTranslation("ShopOffer"),
                                           _selectedTierIndex + 1, _offers.size()));
    const auto& [offer, group, tier] = _offers[_selectedTierIndex];
    _offerBody->UpdateVisual(offer, group, tier, /*patternEnable=*/true);
    _offerBody->SetShowSource("shop");
}

void ShopSpecialOfferCell::SelectTier(size_t index)
{
    _selectedTierIndex = index;
    UpdateForSelectedTier();
}

void ShopSpecialOfferCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    _subscriptions.Clear();
    _subscriptions.Add(_btnToPreviousTier->Command().OnClick,
                       [this](UIButton&) { SelectTier(_selectedTierIndex - 1); });
    _subscriptions.Add(_btnToNextTier->Command().OnClick, [this](UIButton&) { SelectTier(_selectedTierIndex + 1); });
    _isOfferCellShowed = _services != nullptr;
    if (!_services)
        return;
    _offerBody->Init(*_services);
    _offerBody->Activate();
    UpdateForSelectedTier();
}

void ShopSpecialOfferCell::HideView()
{
    _isOfferCellShowed = false;
    if (_offerBody)
        _offerBody->Deactivate();
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

} // namespace UISystem

#pragma once

#include "core/services/Forward.h"
#include "model/ads/Placements.h"
#include "ui/windows/NoticeWindow.h"

namespace Shared::Messages {
struct OneTimeAdOffer;
}

namespace UISystem {

/// Offers an item for watching an advertisement.
class TutorialAdOfferController final : public NoticeWindow {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    explicit TutorialAdOfferController(Client::CoreLoop::CoreServices& /*services*/)
        : NoticeWindow("An item for an advertisement")
    {
    }

    void SetupForPlacement(PlacementId /*placementId*/) { }
    void SetupForOffer(const Shared::Messages::OneTimeAdOffer& /*offer*/, PlacementId /*placementId*/) { }
};

} // namespace UISystem

#pragma once

#include <memory>
#include <string_view>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"

namespace Shared::Messages {
namespace Configs {
struct SponsorsConfig;
}
namespace Fame {
struct SelectSponsorResponse;
}
namespace Sponsors {
struct SponsorTemplate;
}
} // namespace Shared::Messages

namespace UISystem {

/// The card of a sponsor on offer, with the bonuses of the contract.
class SponsorSelectButton final : public UIButton {
public:
    Engine::Text SponsorID;

    /// Sets the card. The bonuses are fractions: 0.25 is a quarter more.
    void Setup(const Engine::Text& sponsorId, std::string_view sponsorName, std::shared_ptr<Engine::Sprite> logo,
               float cardMultiplier, float newCardChance);

    FIELDS(FIELDS_OF(UIButton), FIELD(_imgLogo), FIELD(_lblTitle), OPTIONAL(_lblCardMultiplier),
           OPTIONAL(_lblNewCardChance))

private:
    Engine::Ref<Engine::Image> _imgLogo;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblCardMultiplier;
    Engine::Ref<Engine::Label> _lblNewCardChance;
};

class SponsorSelectWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnRules;
    Engine::Ref<UIButton> _btnSign;
    /// The button is only shown when a signing has failed, or when there is no sponsor.
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<Engine::Rectangle> _rectSelection; ///< The frame around the chosen card.
    Engine::Ref<SponsorSelectButton> _btnCard1;
    Engine::Ref<SponsorSelectButton> _btnCard2;
    Engine::Ref<SponsorSelectButton> _btnCardPremium;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnRules), FIELD(_btnSign), FIELD(_btnClose), FIELD(_rectSelection),
           FIELD(_btnCard1), FIELD(_btnCard2), FIELD(_btnCardPremium))
};

/// The window in which the player signs one of the sponsors of their fame level, for as long as they are on it. The
/// premium sponsor comes with the season pass only.
class SponsorSelectWindowController final : public WindowController<SponsorSelectWindowView> {
public:
    Engine::Event<> OnSigneed; ///< The server has agreed.
    Engine::Event<> OnPutOff; ///< The server has not agreed, and the player goes on without a sponsor.

    explicit SponsorSelectWindowController(Client::CoreLoop::CoreServices& services);

protected:
    void OnWindowDidShow() override;

private:
    static constexpr float SelectionPositionX = -50.0f;

    void Setup();
    void SetupCard(const Shared::Messages::Sponsors::SponsorTemplate& sponsor);
    void Select(const SponsorSelectButton& card);
    bool IsPremiumUnlocked() const;

    void OnSignClick(UIButton&);
    void OnRulesClick(UIButton&);
    void AskWhetherSure();
    void SignSponsor();
    void ShowWayOut();
    void SponsorSigned(const std::shared_ptr<Shared::Messages::Fame::SelectSponsorResponse>& response);

    Client::CoreLoop::CoreServices& _services;
    Client::PendingRequest<Shared::Messages::Fame::SelectSponsorResponse> _signing;
    /// The config of the sponsors, which is null when there is none.
    const std::shared_ptr<Shared::Messages::Configs::SponsorsConfig> _sponsorsConfig;
    Engine::Text _selectedSponsorID = "";
    Engine::Text _signedSponsorId = "";
};

} // namespace UISystem

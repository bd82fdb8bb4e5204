#include "screens/events/sponsors/SponsorSelectWindow.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/base/Utf.h"
#include "engine/ui/Layout.h"
#include "foundation/Logger.h"
#include "integrations/ClientAnalytic.h"
#include "model/fame/FameLevels.h"
#include "model/fame/FameMessages.h"
#include "model/fame/FameProgress.h"
#include "model/fame/Sponsors.h"
#include "model/season/SeasonPass.h"
#include "network/NetworkLayer.h"
#include "screens/events/towers/TowerChooseScreenController.h"
#include "screens/progress/QuestModule.h"
#include "screens/shop/RealMoneyPopups.h"
#include "screens/system/BaseAlertWindowController.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/WindowsPool.h"

using Client::ConfigLocator;
using Client::Localization;
using Shared::Messages::Fame::SelectSponsorRequest;
using Shared::Messages::Fame::SelectSponsorResponse;
using Shared::Messages::Sponsors::SponsorBonusType;
using Shared::Messages::Sponsors::SponsorTemplate;

namespace UISystem {

namespace {

void ShowPercent(const Engine::Ref<Engine::Label>& label, float fraction)
{
    if (label)
        label->SetText(Engine::Format("+{0}%", fraction * 100.0f));
}

/// Gives a bonus of a contract, or 0 where the contract has none.
float BonusOf(const SponsorTemplate& sponsor, SponsorBonusType type)
{
    float value = 0.0f;
    for (const auto& bonus : sponsor.Bonuses)
        if (bonus.SponsorBonusType == type)
            value = bonus.Value;
    return value;
}

} // namespace

void SponsorSelectButton::Setup(const Engine::Text& sponsorId, std::string_view sponsorName,
                                std::shared_ptr<Engine::Sprite> logo, float cardMultiplier, float newCardChance)
{
    SponsorID = sponsorId;
    _imgLogo->SetSprite(std::move(logo));
    _lblTitle->SetText(sponsorName);
    ShowPercent(_lblCardMultiplier, cardMultiplier);
    ShowPercent(_lblNewCardChance, newCardChance);
    Owner()->SetActive(true);
}

SponsorSelectWindowController::SponsorSelectWindowController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _signing(services.NetworkLayer(), {*this, &SponsorSelectWindowController::SponsorSigned})
    , _sponsorsConfig(ConfigLocator::GetTypedConfig<Shared::Messages::Configs::SponsorsConfig>())
{
    _signing.OnLate.Add({*this, &SponsorSelectWindowController::ShowWayOut});
}

void SponsorSelectWindowController::OnWindowDidShow()
{
    SponsorSelectWindowView& view = *LocalView();
    _subscriptions.Add(view._btnRules->Command().OnClick, {*this, &SponsorSelectWindowController::OnRulesClick});
    _subscriptions.Add(view._btnSign->Command().OnClick, {*this, &SponsorSelectWindowController::OnSignClick});
    for (const auto& card : {view._btnCard1, view._btnCard2, view._btnCardPremium})
        _subscriptions.Add(card->Command().OnClick, [this, card](UIButton&) { Select(*card); });
    _subscriptions.Add(view._btnClose->Command().OnClick, [this](UIButton&) { OnPutOff.Raise(); });
    Setup();
    // When there is no sponsor to sign with, the player can only go on.
    view._btnClose->Owner()->SetActive(_selectedSponsorID.empty());
    _services.ClientAnalytic().TrackEvent("pve_sponsorchoosing_show");
}

// --- The cards

bool SponsorSelectWindowController::IsPremiumUnlocked() const
{
    const auto& season = _services.QuestModule().CurrentSeason();
    return season && season->PaidRewardLineUnlocked;
}

void SponsorSelectWindowController::Setup()
{
    SponsorSelectWindowView& view = *LocalView();
    for (const auto& card : {view._btnCard1, view._btnCard2, view._btnCardPremium}) {
        card->SponsorID = "";
        card->Owner()->SetActive(false);
    }
    const auto levels = ConfigLocator::GetTypedConfig<Shared::Messages::Configs::FameLevelConfig>();
    const auto& fame = _services.PlayerData().FameInfo().Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    const auto level = levels && progress ? levels->GetFameLevelById(progress->FameLevel) : nullptr;
    if (level && _sponsorsConfig)
        for (const Engine::Text& id : level->GetAvailableSponsors())
            if (const auto sponsor = _sponsorsConfig->GetSponsor(id))
                SetupCard(*sponsor);

    Engine::Layout::RebuildNow(*view._btnCard1->Owner()->Parent()); // The frame goes where the chosen card is.
    // A level may lack some of the cards.
    const auto& best = IsPremiumUnlocked() ? view._btnCardPremium : view._btnCard1;
    const auto cards = {best, view._btnCard1, view._btnCard2, view._btnCardPremium};
    const auto* first = std::ranges::find_if(cards, [](const auto& card) { return !card->SponsorID.empty(); });
    Select(first == cards.end() ? *best : **first);
}

void SponsorSelectWindowController::SetupCard(const SponsorTemplate& sponsor)
{
    if (sponsor.Bonuses.empty()) {
        Logger::Global().LogError("SPONSOR {0} do not have bonuses", sponsor.Id);
        return;
    }
    const auto* visual = Client::LocalConfigHolder::Default().VisualSponsorConfig->GetSponsorData(sponsor.Id);
    const Engine::Text name = visual ? Localization::GetTranslation(visual->Name) : sponsor.Name;
    const auto logo = visual ? visual->Texture : nullptr;
    const SponsorSelectWindowView& view = *LocalView();
    const auto& first = sponsor.Bonuses.front();
    if (sponsor.IsPremium)
        view._btnCardPremium->Setup(sponsor.Id, name, logo, BonusOf(sponsor, SponsorBonusType::CardMultiplier),
                                    BonusOf(sponsor, SponsorBonusType::NewCardChance));
    else if (first.SponsorBonusType == SponsorBonusType::NewCardChance)
        view._btnCard1->Setup(sponsor.Id, name, logo, 0.0f, first.Value);
    else
        view._btnCard2->Setup(sponsor.Id, name, logo, first.Value, 0.0f);
}

void SponsorSelectWindowController::Select(const SponsorSelectButton& card)
{
    _selectedSponsorID = card.SponsorID;
    const float y = Engine::Rectangle::Of(*card.Owner()).AnchoredY();
    LocalView()->_rectSelection->SetAnchoredPosition({SelectionPositionX, y});
    LocalView()->_rectSelection->Owner()->SetActive(!card.SponsorID.empty());
    LocalView()->_btnSign->SetAvailable(!card.SponsorID.empty() && !_signing.IsWaiting());
}

// --- Signing

void SponsorSelectWindowController::OnSignClick(UIButton& /*button*/)
{
    const auto sponsor = _sponsorsConfig ? _sponsorsConfig->GetSponsor(_selectedSponsorID) : nullptr;
    if (!sponsor)
        return;
    if (!sponsor->IsPremium) {
        AskWhetherSure();
    } else if (IsPremiumUnlocked()) {
        SignSponsor();
    } else {
        const auto popup = std::make_shared<SeasonPassBuyPopupController>(_services);
        popup->ShowSource = "sponsors";
        WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    }
}

void SponsorSelectWindowController::AskWhetherSure()
{
    using namespace Client::Vocabulary;
    using Color = BaseAlertWindowController::HSVButtonType;
    const auto capitals = [](const char* key) { return Engine::ToUpper(Localization::GetTranslation(key)); };
    const auto alert = std::make_shared<BaseAlertWindowController>(
        capitals(SPONSOR_CONFIRMATION_TITLE_LOC_KEY),
        Localization::GetTranslation(SPONSOR_CONFIRMATION_MESSAGE_LOC_KEY).Str());
    const auto close = [window = Engine::Ref(alert.get())] {
        if (window)
            window->HideWindow();
    };
    alert->SwitchWarningSign(true);
    alert->AddButton(Color::Red, capitals(BUTTON_NO_LOC_KEY), close);
    alert->AddButton(Color::Green, capitals(BUTTON_YES_IM_SURE_LOC_KEY), [close, choice = Engine::Ref(this)] {
        close();
        if (choice)
            choice->SignSponsor();
    });
    WindowsPool::Instance().ShowWindow(alert, WindowLayer::High);
}

void SponsorSelectWindowController::SignSponsor()
{
    if (_signing.IsWaiting())
        return;
    _signedSponsorId = _selectedSponsorID;
    const auto request = std::make_shared<SelectSponsorRequest>();
    request->SponsorId = _signedSponsorId;
    _signing.Send(request);
    LocalView()->_btnSign->SetAvailable(false); // The button stays off until the answer.
}

void SponsorSelectWindowController::ShowWayOut()
{
    if (IsActive())
        LocalView()->_btnClose->Owner()->SetActive(true);
}

void SponsorSelectWindowController::SponsorSigned(const std::shared_ptr<SelectSponsorResponse>& response)
{
    if (!IsActive())
        return;
    LocalView()->_btnSign->SetAvailable(true);
    if (!response || response->Error) {
        // The player may try again, sign another sponsor, or do it another time.
        LocalView()->_btnClose->Owner()->SetActive(true);
        return;
    }
    _services.ClientAnalytic().TrackEvent("pve_sponsorchoosing_choose", {{"sponsor_id", _signedSponsorId.Str()}});
    OnSigneed.Raise();
}

void SponsorSelectWindowController::OnRulesClick(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("pve_sponsorchoosing_rules");
    WindowsPool::Instance().ShowWindow(std::make_shared<PVERulesWindowController>(), WindowLayer::High);
}

} // namespace UISystem

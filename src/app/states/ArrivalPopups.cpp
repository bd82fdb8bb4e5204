#include "app/states/ArrivalPopups.h"

#include "app/states/MenuTutorial.h"
#include "core/data/ConfigLocator.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/ShortStat.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Player.h"
#include "core/services/CoreServices.h"
#include "core/services/SetPlayerAttribute.h"
#include "core/tutorial/ContextLessons.h"
#include "core/tutorial/TutorialModule.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/RemoteConfigHelper.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/events/WheelOfFortune.h"
#include "model/fame/FameLevels.h"
#include "model/fame/FameProgress.h"
#include "model/match/MatchMessages.h"
#include "model/session/SessionMessages.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/events/activities/NewStepUnlockedPopup.h"
#include "screens/menu/DiscordJoinHelper.h"
#include "screens/menu/MenuPopups.h"
#include "screens/menu/MetaMenuHolder.h"
#include "screens/menu/NewFameLevelHelper.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "screens/progress/leagues/LeaguePromotionModule.h"
#include "screens/shop/ShopModule.h"
#include "screens/system/ServicePopups.h"
#include "tutorial/ContextTutorialHelper.h"
#include "ui/windows/WindowsPool.h"

using namespace Game::Constants;
using namespace Shared::Messages;
using namespace UISystem;
using Engine::EnumName;
using Shared::Messages::Models::Attributes::BooleanAttribute;
using Shared::Messages::Models::Attributes::NumericAttribute;
using Shared::Messages::Placements::Configs::PlacementId;
using Tutorial::ContextTutorialHelper;

namespace Client::CoreLoop {

namespace {

const std::string_view RECOVERED_SHOWED_ATTRIBUTE = EnumName(PlayerAttributsName::UserRecoveredPopupShowed);
const std::string_view SPONSORS_POINTED_AT_ATTRIBUTE = EnumName(PlayerAttributsName::FirstSponsorLevelAquired);

} // namespace

ArrivalPopups::ArrivalPopups(CoreServices& services, MetaMenuHolder& menu, UnitMainMenuAnimator* bowler)
    : _services(services)
    , _menu(menu)
    , _menuTutorial(std::make_unique<MenuTutorial>(services, menu, bowler))
    , _newFameLevelHelper(std::make_unique<NewFameLevelHelper>(services))
    , _contextTutorialHelper(std::make_unique<ContextTutorialHelper>(services, menu))
    , _leaguePromotionModule(std::make_unique<LeaguePromotionModule>(services))
{
    _contextTutorialHelper->OnContextTutorialStageEnded.Add({*this, &ArrivalPopups::HandleContextTutorialStageEnded});
    _subscriptions.Add(services.PlayerData().OneTimeOfferData().OnOneTimeOfferUpdated,
                       {*this, &ArrivalPopups::OnOneTimeOfferUpdated});
}

ArrivalPopups::~ArrivalPopups()
{
    _services.PlayerData().OneTimeOfferData().CanShowOneTimeOffer.Detach(
        ValueChangedDelegate<bool>(*this, &ArrivalPopups::OnCanShowOneTimeOffer));
}

void ArrivalPopups::Start()
{
    if (TryShowNewActivityUnlock())
        return;
    TryShowApologyPopup();
    PrepareWindowsToShowList();
    CheckForWindowsToShow();
}

void ArrivalPopups::PrepareWindowsToShowList()
{
    _windowsToShow.Clear();
    for (const auto candidate :
         {&ArrivalPopups::TryShowTutorial, &ArrivalPopups::TryShowNewFameLevel, &ArrivalPopups::TryShowLeagues,
          &ArrivalPopups::TryShowWheelOfFortuneOrCalendar, &ArrivalPopups::TryShowOneTimeOffer,
          &ArrivalPopups::TryShowSpecialOffer, &ArrivalPopups::TryShowContextTutorial,
          &ArrivalPopups::TryShowSponsorActivitiesHand, &ArrivalPopups::TryShowAdSpetionOffer,
          &ArrivalPopups::TryShowRateUsPopup, &ArrivalPopups::TryShowDiscordJoinPopup})
        _windowsToShow.Add({*this, candidate});
}

void ArrivalPopups::CheckForWindowsToShow()
{
    if (!WindowsPool::Instance().GetUIRootPanel())
        return; // The game ends, and its windows end with it.
    if (_windowsToShow.IsEmpty())
        _services.PlayerData().OneTimeOfferData().CanShowOneTimeOffer.Set(true);
    _windowsToShow.Run();
}

void ArrivalPopups::ContinueAfter(BaseController& window)
{
    _subscriptions.Add(window.OnWindowWasHidden, {*this, &ArrivalPopups::OnWindowHidden});
}

void ArrivalPopups::OnWindowHidden(BaseController& window)
{
    window.OnWindowWasHidden.Remove({*this, &ArrivalPopups::OnWindowHidden});
    CheckForWindowsToShow();
}

bool ArrivalPopups::TryShowNewActivityUnlock()
{
    const IPlayerData& player = _services.PlayerData();
    const auto& before = player.Stats().GetPrev();
    const auto& now = player.Stats().Get();
    const auto progress = player.FameInfo().Get() ? player.FameInfo().Get()->GetCurrent() : nullptr;
    // After the first login there is nothing to compare with.
    if (!before || !now || !before->ShortStat || !now->ShortStat || !progress || progress->SelectedSponsor.empty())
        return false;
    const int64_t followersBefore = before->ShortStat->Followers;
    const int64_t followers = now->ShortStat->Followers;
    if (followersBefore == followers)
        return false;

    const auto config = ConfigLocator::GetTypedConfig<Configs::FameLevelConfig>();
    const auto stepAt = [&](int64_t count) {
        const auto level = config ? config->GetFameLevel(count) : nullptr;
        return level ? level->GetFameStep(static_cast<int32_t>(count)) : nullptr;
    };
    const auto step = stepAt(followers);
    if (!step || step == stepAt(followersBefore)
        || step->FameStepId == PlayerStorage::GetString(Vocabulary::LAST_SHOWED_FAME_STEP_GUID))
        return false;
    const FameLevelVisualData* visual =
        LocalConfigHolder::Default().VisualFameLevelConfig->GetFameLvlData(config->GetFameLevel(followers)->Id);
    if (!visual)
        return true;

    _services.ClientAnalytic().TrackEvent("pve_step_unlock_popup_show", {{"pve_step_id", step->FameStepId.Str()}});
    const FameStepVisualData* stepVisual = visual->GetStepData(step->FameStepId);
    const auto popup = std::make_shared<NewStepUnlockedPopupController>(
        stepVisual ? Localization::GetTranslation(stepVisual->Title).Str() : std::string());
    popup->OkBtnClicked = [menu = Engine::Ref(_menu)] {
        if (menu)
            menu->SwitchToActivities(/*hideOtherWindows=*/true);
    };
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
    PlayerStorage::SetString(Vocabulary::LAST_SHOWED_FAME_STEP_GUID, step->FameStepId);
    return true;
}

void ArrivalPopups::TryShowApologyPopup()
{
    const IPlayerData& player = _services.PlayerData();
    const auto recovered =
        std::dynamic_pointer_cast<NumericAttribute>(player.GetAttribute(DefaultPlayerAttributes::USER_RECOVERED));
    if (!recovered || recovered->Value != 1 || player.GetAttribute(RECOVERED_SHOWED_ATTRIBUTE))
        return;
    SetPlayerAttribute<BooleanAttribute>(_services.NetworkLayer(), RECOVERED_SHOWED_ATTRIBUTE, true);
    WindowsPool::Instance().ShowWindow(std::make_shared<UpdateInfoPopupController>(_services), WindowLayer::System);
}

bool ArrivalPopups::TryShowTutorial() { return _menuTutorial->TryShow(); }

bool ArrivalPopups::TryShowNewFameLevel()
{
    if (!_newFameLevelHelper->CanShowNewFameLevelPopups(Followers()))
        return false;
    _newFameLevelHelper->OnNewFameLevelPopupShowed.Add({*this, &ArrivalPopups::OnNewFameLevelPopupShowed});
    _newFameLevelHelper->ShowNewFameLevelPopups(Followers());
    return true;
}

void ArrivalPopups::OnNewFameLevelPopupShowed()
{
    _newFameLevelHelper->OnNewFameLevelPopupShowed.Clear();
    CheckForWindowsToShow();
}

bool ArrivalPopups::TryShowLeagues()
{
    if (!_services.LeagueModule().IsUnlocked())
        return false;
    if (_leaguePromotionModule->ShouldShowLeaguePromotion()) {
        _leaguePromotionModule->OnLeaguePromotionEnded.Add({*this, &ArrivalPopups::OnLeaguePromotionEnded});
        _leaguePromotionModule->ShowLeaguePromotion();
        return true;
    }
    if (!_services.IsFirstLoad || !_services.PlayerData().Leagues().Get())
        return false;
    _services.ClientAnalytic().TrackEvent("leagues_show_status_popup", {{"leagues_show_status_popup_source", "login"}});
    const auto popup = std::make_shared<LeagueInfoPopupController>(_services);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    ContinueAfter(*popup);
    return true;
}

void ArrivalPopups::OnLeaguePromotionEnded()
{
    _leaguePromotionModule->OnLeaguePromotionEnded.Clear();
    CheckForWindowsToShow();
}

bool ArrivalPopups::TryShowWheelOfFortuneOrCalendar()
{
    if (!Tutorial::ContextLessons::AreOver() || !_services.TutorialModule().IsEnded())
        return false;
    const IPlayerData& player = _services.PlayerData();
    const auto& wheel = player.WheelOfFortuneRewards().Get();
    std::shared_ptr<BaseController> window;
    if (wheel && wheel->SpinnerType == WheelOfFortune::SpinnerType::Free)
        window = _menu.ShowWheelOfFortune();
    else if (player.FreeCalendarData().HasRewardReadyToCollect())
        window = _menu.ShowFreeCalendar();
    else
        return false;
    if (window)
        ContinueAfter(*window);
    return true;
}

bool ArrivalPopups::TryShowOneTimeOffer()
{
    if (!ShopModule::SellsForMoney() || !_services.PlayerData().OneTimeOfferData().Offer())
        return false;
    _menu.ShowSpecialOffer({*this, &ArrivalPopups::OnOneTimeOfferClosed});
    return true;
}

void ArrivalPopups::OnOneTimeOfferClosed()
{
    _services.PlayerData().OneTimeOfferData().ExpireLastOffer();
    CheckForWindowsToShow();
    _services.NetworkLayer().Ask<GetCurrentOneTimeOfferRequest>();
}

bool ArrivalPopups::TryShowSpecialOffer()
{
    const SpecialOffersData& offers = _services.PlayerData().SpecialOffersData();
    const int64_t frequency =
        Client::RemoteConfigHelper::GetLongValue(Client::Vocabulary::REMOTE_CONFIG_SPECIAL_OFFER_SHOW_FREQUENCY_KEY)
            .value_or(SpecialOffersData::MAIN_MENU_ENTER_COUNT_DIVIDER);
    if (!ShopModule::SellsForMoney() || !offers.HasAnyOfferToShow() || offers.ActiveOfferId().empty()
        || !offers.ShouldShowActiveOfferOnMMEnter(_services.MainMenuEnterCount, frequency))
        return false;
    offers.MarkOfferAsSeen(offers.ActiveOfferId());
    _menu.ShowSpecialOffer({*this, &ArrivalPopups::CheckForWindowsToShow});
    return true;
}

bool ArrivalPopups::TryShowContextTutorial() { return _contextTutorialHelper->TryShowContextTutorial(); }

void ArrivalPopups::HandleContextTutorialStageEnded() { _menu.ShowMainMenuHand(); }

bool ArrivalPopups::TryShowSponsorActivitiesHand()
{
    const IPlayerData& player = _services.PlayerData();
    const auto pointed =
        std::dynamic_pointer_cast<BooleanAttribute>(player.GetAttribute(SPONSORS_POINTED_AT_ATTRIBUTE));
    const auto progress = player.FameInfo().Get() ? player.FameInfo().Get()->GetCurrent() : nullptr;
    if ((pointed && pointed->Value) || !progress || progress->FameLevel < 1)
        return false;
    SetPlayerAttribute<BooleanAttribute>(_services.NetworkLayer(), SPONSORS_POINTED_AT_ATTRIBUTE, true);
    _menu.ShowSponsorActivitiesHand();
    return true;
}

bool ArrivalPopups::TryShowAdSpetionOffer()
{
    const IPlayerData& player = _services.PlayerData();
    const auto& offers = player.PlayerOneTimeAdOffers().Get();
    if (_services.IsFirstLoad || !offers || !offers->CurrentOffer
        || !_services.AdIntegration().CanOfferReward(PlacementId::OneTimeOffer))
        return false;
    _menu.ShowAdSpecialOffer({*this, &ArrivalPopups::OnAdSpecialOfferClosed});
    return true;
}

void ArrivalPopups::OnAdSpecialOfferClosed()
{
    CheckForWindowsToShow();
    _services.NetworkLayer().Send(std::make_shared<OneTimeAdOffers::Requests::DiscardOneTimeAdOfferRequest>());
}

bool ArrivalPopups::TryShowRateUsPopup()
{
    const IPlayerData& player = _services.PlayerData();
    const BuildStore store = ProjectConfiguration::Instance().StaticData().BuildStore;
    const auto& lastMatch = player.LastMatchData().LastMatchCompleted().Get();
    const uint32_t matches = ShortStatOf(player).TotalMatches;
    const bool isWon = lastMatch && lastMatch->State == MatchCompleted::CompletedState::Win;
    if (store == BuildStore::China || store == BuildStore::EGS || !isWon || matches < 5 || matches > 7
        || PlayerStorage::GetBool(Vocabulary::RATE_US_POPUP_SHOWED_VALUE))
        return false;
    _services.ClientAnalytic().TrackEvent("rate_us_popup_show");
    const auto popup = std::make_shared<RateUsPopupController>(_services);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    PlayerStorage::SetBool(Vocabulary::RATE_US_POPUP_SHOWED_VALUE, true);
    ContinueAfter(*popup);
    return true;
}

bool ArrivalPopups::TryShowDiscordJoinPopup()
{
    _discordJoinHelper = std::make_unique<DiscordJoinHelper>(_services);
    if (!_discordJoinHelper->CanShowPopupOrReward())
        return false;
    _discordJoinHelper->StartDiscordFlow({*this, &ArrivalPopups::CheckForWindowsToShow});
    return true;
}

// --- An offer that arrives while the player is in the menu

void ArrivalPopups::OnOneTimeOfferUpdated()
{
    const OneTimeOfferData& offers = _services.PlayerData().OneTimeOfferData();
    if (!offers.Offer())
        return;
    if (offers.CanShowOneTimeOffer.Get()) {
        ShowOneTimeOfferFirst();
        return;
    }
    const ValueChangedDelegate<bool> onCanShow(*this, &ArrivalPopups::OnCanShowOneTimeOffer);
    offers.CanShowOneTimeOffer.Detach(onCanShow);
    offers.CanShowOneTimeOffer.Bind(onCanShow);
}

void ArrivalPopups::OnCanShowOneTimeOffer(const bool& canShow)
{
    if (!canShow)
        return;
    const OneTimeOfferData& offers = _services.PlayerData().OneTimeOfferData();
    offers.CanShowOneTimeOffer.Detach(ValueChangedDelegate<bool>(*this, &ArrivalPopups::OnCanShowOneTimeOffer));
    if (offers.Offer())
        ShowOneTimeOfferFirst();
}

void ArrivalPopups::ShowOneTimeOfferFirst()
{
    const PopupChain::Candidate offer(*this, &ArrivalPopups::TryShowOneTimeOffer);
    if (_windowsToShow.Contains(offer))
        return;
    _windowsToShow.AddFirst(offer);
    CheckForWindowsToShow();
}

int64_t ArrivalPopups::Followers() const { return ShortStatOf(_services.PlayerData()).Followers; }

} // namespace Client::CoreLoop

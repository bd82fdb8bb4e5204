#include "screens/menu/MainMenuController.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/ShortStat.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Progress.h"
#include "core/data/constants/Tutorial.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/ContextLessons.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Format.h"
#include "engine/base/Utf.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/ClientAnalytic.h"
#include "model/ads/Cinema.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/entities/TemplateConfigs.h"
#include "model/events/Calendar.h"
#include "model/fame/FameLevels.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/events/EventModule.h"
#include "screens/events/calendar/FreeCalendarWindow.h"
#include "screens/events/wheel/WheelOfFortuneWindow.h"
#include "screens/match/result/MatchResultFlowController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/menu/FameWay.h"
#include "screens/profile/PlayerVisualManager.h"
#include "screens/profile/ProfileMenuController.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/quests/QuestWindowController.h"
#include "screens/shop/AdCinemaWindow.h"
#include "screens/shop/RealMoneyPopups.h"
#include "screens/shop/TutorialAdOfferController.h"
#include "screens/system/BaseAlertWindowController.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/UIUtils.h"

using Client::ConfigLocator;
using Client::LocalConfigHolder;
using Client::Localization;
using Orvel::Vesk::Serializer::Prototypes::Messages::Calendar::RefreshCalendarRequest;
using Shared::Messages::CurrencyType;
using Shared::Messages::Configs::ConsumableBoostersConfig;
using Shared::Messages::Configs::FameLevelConfig;

namespace UISystem {

namespace {

constexpr float FAME_BAR_DELAY = 0.5f; ///< The seconds until the last match's followers are added.
constexpr float FAME_BAR_SECONDS = 0.2f;

/// Gives the title of what is reached next, as a key of the texts.
Engine::Text TitleOf(const FameWay& way)
{
    const auto& visuals = *LocalConfigHolder::Default().VisualFameLevelConfig;
    const bool isNextLevels = way.NextStep && way.NextLevel->ContainStep(way.NextStep->FameStepId);
    const int32_t level = way.NextStep && !isNextLevels ? way.Level->Id : way.NextLevel->Id;
    const Client::FameLevelVisualData* data = visuals.GetFameLvlData(level);
    if (!data || !way.NextStep)
        return data ? data->Title : Engine::Text();
    const Client::FameStepVisualData* step = data->GetStepData(way.NextStep->FameStepId);
    return step ? step->Title : Engine::Text();
}

} // namespace

MainMenuController::MainMenuController(Client::CoreLoop::CoreServices& services, MetaMenuObjectProvider& objectProvider)
    : _services(services)
    , _objectProvider(objectProvider)
    , _questWindowController(std::make_shared<QuestWindowController>(services))
    , _roomMenuController(std::make_shared<RoomMenuController>(services))
    , _wheelOfFortuneController(std::make_shared<WheelOfFortuneController>(services))
    , _freeCalendarController(std::make_shared<FreeCalendarWindowController>(services))
    , _adCinemaWindowController(std::make_shared<AdCinemaWindowController>(services))
    , _profileWindow(std::make_shared<ProfileMenuController>(services))
    , _journalMessageQueue(services.ClientAnalytic())
{
}

MainMenuController::~MainMenuController() = default;

void MainMenuController::OnWindowDidShow()
{
    MainMenuView& view = *LocalView();
    _subscriptions.Add(view.BtnPlay->Command().OnClick, {*this, &MainMenuController::OnPlay});
    _subscriptions.Add(view.BtnFameRoadmap->Command().OnClick, [this](UIButton&) { OnFameBarClicked.Raise(); });
    _subscriptions.Add(_roomMenuController->OnPlay, [this] { OnMatchStart.Raise(); });
    _subscriptions.Add(_roomMenuController->OnPlayPractice,
                       [this](int32_t room, const Engine::Text& pinLayout) { OnPracticeStart.Raise(room, pinLayout); });
    _subscriptions.Add(_roomMenuController->OnNotEnoughSilverToPlayRoom,
                       [this](uint64_t missing) { OnNotEnoughSilverToPlayRoom.Raise(missing); });

    const Client::IPlayerData& player = _services.PlayerData();
    Bind(_subscriptions, player.AvatarID(), {*this, &MainMenuController::ShowAvatar});
    Bind(_subscriptions, player.AdsDisabled(), [this](const bool&) { UpdateWidgets(); });
    _subscriptions.Add(view.BtnNoAds->Command().OnClick, {*this, &MainMenuController::OnNoAds});
    view.BtnLavaEvent->Setup(_services);
    BindQuests();
    BindWheelAndCalendar();
    BindOffersAndCinema();
    BindProfile();
    view.ChestPanel->Setup(_services, _objectProvider);
    _subscriptions.Add(view.ChestPanel->OnNotEnoughCurrency, [this](CurrencyType currency, uint64_t missing) {
        OnNotEnoughCurrency.Raise(currency, missing);
    });
    view.FreeChest->Show(_services);
    ShowFameProgress();

    _subscriptions.Add(view.BtnAdStat->Button().Command().OnClick, {*this, &MainMenuController::OnConsumableClick});
    _subscriptions.Add(player.ConsumablesData().OnConsumablesUpdated, {*this, &MainMenuController::UpdateConsumable});
    _subscriptions.Add(_services.AdIntegration().AdForPlacementLoaded, {*this, &MainMenuController::OnAdLoaded});
    _subscriptions.Add(_services.AdIntegration().AdRewardForPlacementReceived,
                       {*this, &MainMenuController::OnAdReward});
    UpdateConsumable();
}

void MainMenuController::OnWindowWillHide()
{
    _journalMessageQueue.Stop(/*clear=*/true);
    if (const MainMenuView* view = LocalView()) {
        view->ChestPanel->Destroy();
        view->FreeChest->Hide();
        view->BtnLavaEvent->Hide();
    }
    _roomMenuController->StopWaitingForMatch();
    WindowsPool::Instance().HideWindow(_roomMenuController);
}

// --- The profile and its news

void MainMenuController::BindProfile()
{
    MainMenuView& view = *LocalView();
    _journalMessageQueue.Setup(*view.JournalPopup);
    _subscriptions.Add(view.ProfileBtn->Command().OnClick, {*this, &MainMenuController::OnProfile});
    _subscriptions.Add(_profileWindow->OnWindowWasHidden, [this](BaseController&) { UpdateProfileBadge(); });
    Bind(_subscriptions, _services.JournalModule().HasUnviewedNews(), [this](const bool&) { ShowNews(); });
}

void MainMenuController::OnProfile(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackFirstSteps("mm_profile");
    WindowsPool::Instance().ShowWindow(_profileWindow, WindowLayer::High);
    _profileWindow->ShowProfile(_services.PlayerData().PlayerId().Get(), ProfileMenuController::ProfileShowSource::mm,
                                ProfileViewType::Changeable);
}

void MainMenuController::OnPageFocus()
{
    _isFocused = true;
    _journalMessageQueue.Start();
    _services.JournalModule().StartListeningNews();
    MenuPage::OnPageFocus();
}

void MainMenuController::OnPageFocusLost()
{
    _isFocused = false;
    _journalMessageQueue.Stop(/*clear=*/true);
    _services.JournalModule().StopListeningNews();
}

void MainMenuController::ShowNews()
{
    if (_isFocused && WindowsPool::Instance().FocusedWindow().Get().get() == this)
        for (const Client::JournalNews& news : _services.JournalModule().ClaimUnviewedMessages())
            _journalMessageQueue.Push(news);
    UpdateProfileBadge();
}

void MainMenuController::UpdateProfileBadge()
{
    LocalView()->AvatarDot->Owner()->SetActive(!_services.PlayerVisualManager().IsAvatarWindowShowed()
                                               || _services.JournalModule().HasUnviewedNews().Get());
}

// --- The wheel of fortune and the calendar

void MainMenuController::BindWheelAndCalendar()
{
    using Shared::Messages::WheelOfFortune::SpinnerType;
    const Client::IPlayerData& player = _services.PlayerData();
    const Client::FreeCalendarData& calendar = player.FreeCalendarData();
    MainMenuView& view = *LocalView();
    const auto wheelType = [&player] {
        const auto contents = player.WheelOfFortuneRewards().Get();
        return contents ? contents->SpinnerType : SpinnerType::None;
    };
    Bind(_subscriptions, player.WheelOfFortuneRewards(),
         [&view, wheelType](const auto&) { view.BtnWheel->Setup(wheelType()); });
    _subscriptions.Add(view.BtnWheel->OnWheelOfFortuneClicked, [this, wheelType] {
        _services.ClientAnalytic().TrackEvent("mm_spin", {{"spin_type", static_cast<int32_t>(wheelType())}});
        ShowWheelOfFortuneWindow();
    });
    _subscriptions.Add(_wheelOfFortuneController->OnNotEnoughGoldToSpin,
                       [this](uint64_t missing) { OnNotEnoughGoldToSpin.Raise(missing); });

    const auto updateCalendar = [&view, &calendar] { view.BtnFreeCalendar->Setup(calendar.HasRewardReadyToCollect()); };
    updateCalendar();
    _subscriptions.Add(calendar.OnRewardCalendarUpdated, updateCalendar);
    _subscriptions.Add(calendar.OnRewardCalendarUpdateRequired,
                       [this] { _services.NetworkLayer().Ask<RefreshCalendarRequest>(); });
    _subscriptions.Add(view.BtnFreeCalendar->OnFreeCalendarButtonClick, [this] { ShowFreeCalendarWindow("mm"); });
}

// --- Special offers and the cinema

void MainMenuController::BindOffersAndCinema()
{
    const Client::IPlayerData& player = _services.PlayerData();
    MainMenuView& view = *LocalView();
    view.SpecialOffer->Setup(_services);
    const auto updateOffer = [this](auto&&...) {
        const bool isShown = _services.PlayerData().SpecialOffersData().HasAnyOfferToShow();
        LocalView()->SpecialOffer->Owner()->SetActive(isShown);
        if (isShown)
            LocalView()->SpecialOffer->UpdateBtnVisual();
    };
    updateOffer();
    _subscriptions.Add(player.SpecialOffersData().OnSpecialOffersUpdated, updateOffer);

    UpdateCinema();
    _subscriptions.Add(player.AdCinemaData().OnPlayerSharedCinemaUpdated, {*this, &MainMenuController::UpdateCinema});
    _subscriptions.Add(player.AdCinemaData().OnPlayerSharedCinemaUpdateRequired,
                       [this] { _services.NetworkLayer().Ask<Shared::Messages::Cinema::CheckCinemaRequest>(); });
    _subscriptions.Add(view.BtnAdCinema->OnAdCinemaButtonClick,
                       [this] { WindowsPool::Instance().ShowWindow(_adCinemaWindowController, WindowLayer::High); });
}

void MainMenuController::UpdateCinema()
{
    LocalView()->BtnAdCinema->Setup(_services.AdIntegration().CanOfferReward(PlacementId::Cinema)
                                    && _services.PlayerData().AdCinemaData().HasAnyUncollectedRewards());
}

void MainMenuController::ShowOfferWindow(Engine::Action<> onClose)
{
    if (const MainMenuView* view = LocalView())
        view->SpecialOffer->TryShowOfferWindow(std::move(onClose));
}

void MainMenuController::ShowAdOfferWindow(Engine::Action<> onClose)
{
    const auto& offers = _services.PlayerData().PlayerOneTimeAdOffers().Get();
    if (!offers || !offers->CurrentOffer)
        return;
    const auto window = std::make_shared<TutorialAdOfferController>(_services);
    window->OnCloseClicked.Add([onClose = std::move(onClose), isClosed = false](PlacementId) mutable {
        if (!std::exchange(isClosed, true) && onClose)
            onClose();
    });
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    window->SetupForOffer(*offers->CurrentOffer, PlacementId::OneTimeOffer);
    _services.ClientAnalytic().TrackEvent("ad_onetimeoffer_show",
                                          {{"ad_onetimeoffer_Id", offers->CurrentOffer->AdOfferId.Str()}});
}

// --- Windows that also open by themselves

std::shared_ptr<BaseController> MainMenuController::ShowWheelOfFortuneWindow()
{
    WindowsPool::Instance().ShowWindow(_wheelOfFortuneController, WindowLayer::High);
    return _wheelOfFortuneController;
}

std::shared_ptr<BaseController> MainMenuController::ShowFreeCalendarWindow(const char* source)
{
    _services.ClientAnalytic().TrackEvent("calendar_open", {{"calendar_open_source", source}});
    WindowsPool::Instance().ShowWindow(_freeCalendarController, WindowLayer::High);
    return _freeCalendarController;
}

void MainMenuController::UpdateWidgets()
{
    const MainMenuView& view = *LocalView();
    const Client::IPlayerData& player = _services.PlayerData();
    const Tutorial::TutorialModule& tutorial = _services.TutorialModule();
    const bool isLearning = tutorial.IsStageActive(Tutorial::TutorialStage::Third)
        || tutorial.IsStageActive(Tutorial::TutorialStage::Fifth);
    const bool isTutorialOver = !isLearning && tutorial.IsEnded() && Tutorial::ContextLessons::AreOver();
    const bool hasSeenAds = PlayerStorage::GetInt(Client::Vocabulary::AD_INTERSTITIAL_SHOW_COUNT) >= 1;
    const std::pair<const Engine::Behaviour*, bool> rules[] = {
        {view.SeasonPass.Get(), !isLearning && _services.QuestModule().CurrentSeason()},
        {view.Btn_Quest.Get(), !isLearning},
        {view.ChestPanel.Get(), !isLearning},
        {view.FreeChest.Get(), !isLearning},
        {view.BtnWheel.Get(), isTutorialOver},
        {view.BtnLavaEvent.Get(), _services.EventModule().IsLavaEventUnlocked()},
        {view.BtnFreeCalendar.Get(), isTutorialOver && player.FreeCalendarData().HasAnyRewards()},
        {view.BtnAdCinema.Get(),
         isTutorialOver && _services.AdIntegration().HasProvider()
             && ProjectConfiguration::Instance().StaticData().BuildStore != BuildStore::China},
        {view.BtnNoAds.Get(), !isLearning && hasSeenAds && !player.AdsDisabled().Get()},
    };
    for (const auto& [widget, isShown] : rules)
        widget->Owner()->SetActive(isShown);
}

// --- Quests and the season

void MainMenuController::BindQuests()
{
    Client::QuestModule& quests = _services.QuestModule();
    MainMenuView& view = *LocalView();
    const auto update = [this](auto&&...) { UpdateQuests(); };
    view.SeasonPass->Setup(quests, _services.TemplateHolder());
    _subscriptions.Add(view.SeasonPass->ClaimButton->Command().OnClick, {*this, &MainMenuController::OnSeasonPass});
    _subscriptions.Add(view.Btn_Quest->OnQuestButtonClicked, {*this, &MainMenuController::OnQuests});
    _subscriptions.Add(quests.OnQuestsUpdated, update);
    _subscriptions.Add(quests.OnSeasonPassUpdated, update);
    _subscriptions.Add(quests.OnQuestRewardClaimed, update);
    _subscriptions.Add(quests.OnSeasonPassRewardClaimed, update);
    _subscriptions.Add(quests.OnAdRewardLineItemClaimed, update);
    _subscriptions.Add(_questWindowController->OnWindowWasHidden, update);
    _subscriptions.Add(_questWindowController->OnNotEnoughGolToBuySeasonPassLevel,
                       [this](uint64_t missing) { OnNotEnoughGoldToBuySeasonPassLevel.Raise(missing); });
    Bind(_subscriptions, _services.PlayerData().AdRewardLine(), update);
}

void MainMenuController::UpdateQuests()
{
    LocalView()->SeasonPass->UpdateRewardButton();
    LocalView()->Btn_Quest->UpdateState(_services.QuestModule());
    UpdateWidgets();
}

void MainMenuController::OnSeasonPass(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackFirstSteps(
        "home_rewards", {{"button_state", std::string(Engine::EnumName(LocalView()->SeasonPass->QuestBtnState()))}});
    _questWindowController->InitialSection = QuestWindowController::SectionType::SeasonPass;
    WindowsPool::Instance().ShowWindow(_questWindowController, WindowLayer::High);
}

void MainMenuController::OnQuests()
{
    _services.ClientAnalytic().TrackFirstSteps("mm_quests");
    _questWindowController->InitialSection = QuestWindowController::SectionType::Quests;
    WindowsPool::Instance().ShowWindow(_questWindowController, WindowLayer::High);
}

UIScrollViewCell* MainMenuController::GetQuestCell(std::string_view questId) const
{
    return _questWindowController->GetQuestCell(questId);
}

// --- Other widgets

void MainMenuController::OnNoAds(UIButton& /*button*/)
{
    constexpr const char* SOURCE = "mm";
    _services.ClientAnalytic().TrackEvent("turnoffads_popup_show", {{"turnoffads_source", SOURCE}});
    const auto popup = std::make_shared<RemoveAdsPopupController>(_services);
    popup->Source = SOURCE;
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
}

void MainMenuController::ShowAvatar(const Engine::Text& avatarId)
{
    if (const auto* data = LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarData(avatarId))
        LocalView()->AvatarImg->SetSprite(data->AvatarTexture);
}

// --- The way into a match

void MainMenuController::OnPlay(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackFirstSteps("home_play");
    ShowRoomMenu();
}

void MainMenuController::ShowRoomMenu()
{
    if (LocalView()->ChestPanel->HasFreeSlot() || _services.IsNoSpaceForChestWasShowed.Get())
        ShowRooms();
    else
        ShowNoSpaceForChest();
}

void MainMenuController::ShowRooms() { WindowsPool::Instance().ShowWindow(_roomMenuController, WindowLayer::Normal); }

void MainMenuController::ShowNoSpaceForChest()
{
    using Color = BaseAlertWindowController::HSVButtonType;
    const auto text = [](const char* key) { return Localization::GetTranslation(key).Str(); };
    _noSpaceForWinChestController = std::make_shared<BaseAlertWindowController>(
        text("BoxSlotsFullPopUpOhNoBoxSlotsAreFull"), text("BoxSlotsFullPopUpEarnMoreBoxes"));
    BaseAlertWindowController& alert = *_noSpaceForWinChestController;
    alert.AddButton(Color::Red, text(Client::Vocabulary::DONT_PLAY_LABEL), [&alert] { alert.HideWindow(); });
    alert.AddButton(Color::Green, text(Client::Vocabulary::PLAY_ANYWAY_LABEL), [menu = Engine::Ref(this), &alert] {
        alert.HideWindow();
        if (menu)
            menu->ShowRooms();
    });
    alert.SwitchWarningSign(true);
    WindowsPool::Instance().ShowWindow(_noSpaceForWinChestController, WindowLayer::Blocker);
    _services.IsNoSpaceForChestWasShowed.Set(true);
    _services.ClientAnalytic().TrackEvent("chest_slots_full_popup_show");
}

void MainMenuController::ShowLastMatchReward(Engine::Action<> callback)
{
    const auto flow = std::make_shared<MatchResultFlowController>(_services.PlayerData(), _objectProvider);
    flow->Setup(*LocalView()->BtnPlay->Owner(), *LocalView()->ProgressBar_Followers->Owner(), std::move(callback));
    WindowsPool::Instance().ShowWindow(flow, WindowLayer::Blocker);
}

// --- Fame

void MainMenuController::ShowFameProgress()
{
    const Client::IPlayerData& player = _services.PlayerData();
    const int64_t followers = Client::ShortStatOf(player).Followers;
    const auto config = ConfigLocator::BorrowTypedConfig<FameLevelConfig>();
    const FameWay way = config ? FameWay::Find(*config, followers) : FameWay();
    LocalView()->BtnFameRoadmap->Owner()->SetActive(way.Level != nullptr);
    if (!way.Level)
        return;

    const auto& match = player.LastMatchData().LastMatchCompleted().Get();
    const bool isTutorialMatch = match && match->Rewards && match->RoomUid == Game::Constants::TUTORIAL_MATCH_ROOM_UID;
    const int64_t before =
        match && match->Rewards && !isTutorialMatch ? followers - match->Rewards->AddFollowers : followers;
    const auto levelBefore = FameWay::Find(*config, before).Level;
    const bool isNewLevel = levelBefore->Id != way.Level->Id;

    MainMenuView& view = *LocalView();
    const auto brief = [](int64_t count) { return UIUtils::KiloFormatWithoutSpace(static_cast<float>(count)); };
    view.LblFollowers->SetText(way.To > way.From
                                   ? Engine::Format("{0}/{1}", brief(followers - way.From), brief(way.To - way.From))
                                   : brief(followers));
    const Engine::Text title = Localization::GetTranslation(TitleOf(way));
    const bool isTop = !way.NextStep && way.NextLevel->Id == way.Level->Id;
    view.LblFameTitle->SetText(isTop ? Engine::ToUpper(Localization::GetTranslation("MainMenuYouAreThe"))
                                     : Localization::GetTranslation("HomeTo").Str() + " ");
    view.StatusLbl->SetText(way.NextStep ? title.Str() : Engine::ToUpper(title));

    UIProgressBarView& bar = *view.ProgressBar_Followers;
    bar.Extension().SetMaxValue(1.0f);
    if (!match || isTutorialMatch || isNewLevel) {
        bar.Extension().SetCurrentValue(way.ProgressOf(followers));
    } else {
        bar.Extension().SetCurrentValue(way.ProgressOf(before));
        _fameProgress = way.ProgressOf(followers);
        Director::Instance().StateScheduler().Schedule({*this, &MainMenuController::RunFameBar}, FAME_BAR_DELAY);
    }
    if (isNewLevel)
        _services.ClientAnalytic().TrackEvent("fame_lvlup");
}

void MainMenuController::RunFameBar()
{
    if (!IsActive())
        return;
    UIProgressBarExtention& bar = LocalView()->ProgressBar_Followers->Extension();
    bar.AnimationType = ProgressBarAnimationType::ConstantTime;
    bar.AnimationTime = FAME_BAR_SECONDS;
    bar.RunAnimatedProgress(_fameProgress);
}

// --- A booster for an advertisement

void MainMenuController::UpdateConsumable()
{
    const MainMenuView& view = *LocalView();
    view.OuterShineHolder->Owner()->SetActive(_services.PlayerData().ConsumablesData().HasAnyConsumable());
    const auto next = FindAdConsumable(_services);
    view.BtnAdStat->Owner()->SetActive(next.has_value());
    const auto* visual = next ? LocalConfigHolder::Default().VisualConsumablesConfig->GetDataForType(*next) : nullptr;
    if (visual)
        view.BtnAdStat->SetIcon(visual->SmallIcon);
}

void MainMenuController::OnConsumableClick(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("cons_watch", {{"cons_watch_source", "main_menu"}});
    _services.AdIntegration().TryShowRewardedVideo(PlacementId::Consumable);
}

void MainMenuController::OnAdLoaded(PlacementId placement)
{
    if (placement == PlacementId::Consumable)
        UpdateConsumable();
    else if (placement == PlacementId::Cinema)
        UpdateCinema();
}

void MainMenuController::OnAdReward(PlacementId placement, const Client::AdIntegration::Reward& /*reward*/)
{
    const auto type = _services.PlayerData().ConsumablesData().GetFirstThrowConsumable();
    const auto config = ConfigLocator::GetTypedConfig<ConsumableBoostersConfig>();
    if (placement != PlacementId::Consumable || !type || !config)
        return;
    const auto booster = std::ranges::find_if(
        config->ConsumableTemplates, [&](const auto& candidate) { return candidate->ConsumableType == *type; });
    if (booster != config->ConsumableTemplates.end())
        ChestOpenHelper(_services).OpenChest(ChestOpenHelper::CreateChest((*booster)->Id, 1), ChestOpenExtraData());
}

} // namespace UISystem

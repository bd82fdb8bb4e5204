#include "app/states/MetaMenuState.h"

#include "app/states/MenuTutorial.h"
#include "core/data/ConfigLocator.h"
#include "core/data/GameConstants.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/ShortStat.h"
#include "core/data/VocabularyKeys.h"
#include "core/local_match/PVENetworkRouter.h"
#include "core/local_match/PracticeNetworkRouter.h"
#include "core/services/SetPlayerAttribute.h"
#include "core/tutorial/ContextLessons.h"
#include "core/tutorial/TutorialModule.h"
#include "devtools/ConsoleHelper.h"
#include "engine/scene/World.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "foundation/sound/SoundManager.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/chests/ChestMessages.h"
#include "model/events/WheelOfFortune.h"
#include "model/fame/FameLevels.h"
#include "model/fame/FameProgress.h"
#include "model/session/SessionMessages.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "screens/events/activities/NewStepUnlockedPopup.h"
#include "screens/match/PracticeModule.h"
#include "screens/menu/DiscordJoinHelper.h"
#include "screens/menu/MenuPopups.h"
#include "screens/menu/MetaMenuHolder.h"
#include "screens/menu/NewFameLevelHelper.h"
#include "screens/menu/UnitMainMenuAnimator.h"
#include "screens/profile/JournalModule.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "screens/progress/leagues/LeaguePromotionModule.h"
#include "screens/shop/ShopModule.h"
#include "screens/system/ServicePopups.h"
#include "tutorial/ContextTutorialHelper.h"
#include "ui/windows/TransferUi.h"
#include "ui/windows/WindowsPool.h"

using namespace Game::Constants;
using namespace Shared::Messages;
using namespace UISystem;
using Engine::EnumName;
using Shared::Messages::Models::Attributes::BooleanAttribute;
using Shared::Messages::Models::Attributes::NumericAttribute;
using Shared::Messages::Placements::Configs::PlacementId;
using Tutorial::ContextTutorialHelper;
using Tutorial::TutorialStage;
using TimerType = TickTimer::TimerType;

namespace Client::CoreLoop {

namespace {

const std::string_view RECOVERED_SHOWED_ATTRIBUTE = EnumName(PlayerAttributsName::UserRecoveredPopupShowed);
const std::string_view SPONSORS_POINTED_AT_ATTRIBUTE = EnumName(PlayerAttributsName::FirstSponsorLevelAquired);

template <class Request>
void Send(Network::NetworkLayer& network)
{
    network.Send(std::make_shared<Request>());
}

} // namespace

MetaMenuState::MetaMenuState(CoreLoopStateMachine& context)
    : CoreState(context)
{
}
MetaMenuState::~MetaMenuState() = default;

// --- Coming and going

void MetaMenuState::OnEnter()
{
    using namespace Quality;
    ++_context.MainMenuEnterCount;
    QualityManagerSource::Instance().EnablePerformanceEvaluation(QualityManagerSource::MAIN_MENU_ENVIRONMENT, "");
    SoundManager::Instance()->PlayMusic(SoundTypes::MenuMusic);
    _metaMenuHolder = std::make_unique<MetaMenuHolder>(_context);
    _context.OnScenelWasLoaded.Add({*this, &MetaMenuState::SceneLoaded});
    _sceneToLoad.clear();
    _windowsToShow.Clear();
    for (const char* name : {MAIN_MENU_SCENE_NAME, MAIN_MENU_VISUAL_SCENE_NAME}) {
        const Engine::Scene* scene = Engine::World::Current().FindScene(name);
        if (scene && scene->IsLoaded())
            continue;
        _sceneToLoad.emplace_back(name);
        ResourceSystem::Instance()->LoadLevel(name, /*additive=*/name != std::string_view(MAIN_MENU_SCENE_NAME));
    }
    Network::NetworkLayer& network = _context.NetworkLayer();
    Send<RewardLine::GetWinChestsRequest>(network);
    Send<MainMenuChests::GetMainMenuChestRequest>(network);
    Send<GetCurrentOneTimeOfferRequest>(network);
    if (_sceneToLoad.empty())
        Init();
}

void MetaMenuState::SceneLoaded(const std::string& name)
{
    std::erase(_sceneToLoad, name);
    if (_sceneToLoad.empty())
        Init();
}

void MetaMenuState::Init()
{
    _context.TransferUi->Hide();
    _context.OnScenelWasLoaded.Remove({*this, &MetaMenuState::SceneLoaded});
    _subscriptions.Add(_context.PlayerData().OneTimeOfferData().OnOneTimeOfferUpdated,
                       {*this, &MetaMenuState::OnOneTimeOfferUpdated});
    _metaMenuHolder->CameraControl = _context.GetCastedRootObject<MainMenuCameraControl>();
    _subscriptions.Add(_metaMenuHolder->OnMatchStart, {*this, &MetaMenuState::OnPlayClick});
    _subscriptions.Add(_metaMenuHolder->OnPracticeStart, {*this, &MetaMenuState::OnPracticePlayClick});
    _subscriptions.Add(_metaMenuHolder->OnPVELevelStart, {*this, &MetaMenuState::OnPVELevelPlayClick});
    _metaMenuHolder->Show();
    auto* bowler = _context.GetCastedRootObject<UnitMainMenuAnimator>();
    if (bowler)
        bowler->Setup(_context.PlayerData().PlayerInventory());
    _menuTutorial = std::make_unique<MenuTutorial>(_context, *_metaMenuHolder, bowler);
    RefreshData();

    _newFameLevelHelper = std::make_unique<NewFameLevelHelper>(_context);
    _contextTutorialHelper = std::make_unique<ContextTutorialHelper>(_context, *_metaMenuHolder);
    _contextTutorialHelper->OnContextTutorialStageEnded.Add({*this, &MetaMenuState::HandleContextTutorialStageEnded});
    _leaguePromotionModule = std::make_unique<LeaguePromotionModule>(_context);

    using enum LeagueModule::LeagueAppearanceState;
    LeagueModule& leagues = _context.LeagueModule();
    if (_context.PlayerData().LastUnlockerRoomId().Get() > 1 && leagues.LeagueAppearance() == Closed)
        leagues.SetLeagueAppearance(Unlocked);
    if (_context.TutorialModule().IsEnded())
        _context.ClientAnalytic().TrackEvent("mm");
    if (_context.IsFirstLoad)
        TrackLoadingTime();
    ConsoleHelper::AddMetaMenuCommands(_context, *_leaguePromotionModule);
    ChooseReturnFlow();
    _context.PlayerData().OneTimeOfferData().CanShowOneTimeOffer.Set(false);
}

void MetaMenuState::RefreshData()
{
    _context.QuestModule().CheckQuests();
    _context.QuestModule().CheckSeasonPass();
    _context.ShopModule().CheckShop();
    _context.LeagueModule().CheckLeagues();
    _context.JournalModule().CheckNews();
    _context.QuestModule().StartShowQuestPopups();
    _context.PlayerData().SpecialOffersData().UpdateActiveOfferId();
}

void MetaMenuState::TrackLoadingTime()
{
    TickTimer& timer = Director::Instance().SimpleTimer();
    timer.StopTimer(TimerType::MMLoading);
    _context.ClientAnalytic().TrackEvent("mm_loading_time",
                                         {{"mm_loading_time", timer.GetTimeSec(TimerType::MMLoading)},
                                          {"bundle_loading_time", timer.GetTimeSec(TimerType::BundleLoading)}});
}

void MetaMenuState::Update(float deltaTime)
{
    _metaMenuHolder->Update(deltaTime);
    WatchBackKey();
}

void MetaMenuState::OnExit()
{
    _context.IsFirstLoad = false;
    ConsoleHelper::RemoveMetaMenuCommands();
    _context.OnScenelWasLoaded.Remove({*this, &MetaMenuState::SceneLoaded});
    // First: windows that the menu closes now open no others.
    _subscriptions.Clear();
    _menuTutorial.reset();
    _metaMenuHolder->Hide();
    _context.PlayerData().OneTimeOfferData().CanShowOneTimeOffer.Detach(
        ValueChangedDelegate<bool>(*this, &MetaMenuState::OnCanShowOneTimeOffer));
    if (_contextTutorialHelper)
        _contextTutorialHelper->Clear();
    // What belongs to the visit hears of nothing any more.
    _discordJoinHelper.reset();
    _leaguePromotionModule.reset();
    _contextTutorialHelper.reset();
    _newFameLevelHelper.reset();

    _context.TransferUi->Show();
    ResourceSystem::Instance()->UnloadLevel(MAIN_MENU_VISUAL_SCENE_NAME);
    _context.QuestModule().StopShowQuestPopup(/*clearQueue=*/true);
    _context.NetworkLayer().UnRegisterAllHandlers(this);
}

void MetaMenuState::OnPlayClick()
{
    ResourceSystem::Instance()->LoadLevel(MATCH_LOADING_SCENE_NAME, /*additive=*/false);
    _context.SwitchState(CoreLoopState::MatchLoading);
}

void MetaMenuState::OnPracticePlayClick(int32_t roomId, const Engine::Text& pinLayoutId)
{
    _context.PracticeModule().PlayPracticeInRoom(roomId);
    const auto router = std::make_shared<Network::PracticeNetworkRouter>(_context.PlayerData(), roomId);
    router->PinLayoutId = pinLayoutId;
    _context.NetworkLayer().SetRouter(router);
    OnPlayClick();
}

void MetaMenuState::OnPVELevelPlayClick(int32_t fameLevel, const Engine::Text& fameStep, const Engine::Text& pveLevel)
{
    const auto config = ConfigLocator::GetTypedConfig<Configs::PVELevelConfig>();
    const auto level = config ? config->GetPveLevel(pveLevel) : nullptr;
    if (!level) {
        Logger::Global().LogError("There is no tower level {0}", pveLevel);
        return;
    }
    _context.NetworkLayer().SetRouter(
        std::make_shared<Network::PVENetworkRouter>(_context.PlayerData(), fameLevel, fameStep, level));
    OnPlayClick();
}

// --- What opens by itself

void MetaMenuState::ChooseReturnFlow()
{
    LastPVEMatchData& lastTower = _context.PlayerData().LastPVEMatchData();
    if (!lastTower.IsEmpty()) {
        _metaMenuHolder->SwitchToActivities(/*hideOtherWindows=*/false);
        lastTower.Clear();
    } else if (_context.PracticeModule().HasPracticeInfo()) {
        _metaMenuHolder->ShowRoomMenu();
    } else if (_context.TutorialModule().IsStageActive(TutorialStage::Six)) {
        OnLastMatchRewardShowed();
    } else {
        _metaMenuHolder->ShowLastMatchReward({*this, &MetaMenuState::OnLastMatchRewardShowed});
    }
}

void MetaMenuState::OnLastMatchRewardShowed()
{
    if (TryShowNewActivityUnlock())
        return;
    TryShowApologyPopup();
    PrepareWindowsToShowList();
    CheckForWindowsToShow();
}

void MetaMenuState::PrepareWindowsToShowList()
{
    _windowsToShow.Clear();
    for (const auto candidate :
         {&MetaMenuState::TryShowTutorial, &MetaMenuState::TryShowNewFameLevel, &MetaMenuState::TryShowLeagues,
          &MetaMenuState::TryShowWheelOfFortuneOrCalendar, &MetaMenuState::TryShowOneTimeOffer,
          &MetaMenuState::TryShowSpecialOffer, &MetaMenuState::TryShowContextTutorial,
          &MetaMenuState::TryShowSponsorActivitiesHand, &MetaMenuState::TryShowAdSpetionOffer,
          &MetaMenuState::TryShowRateUsPopup, &MetaMenuState::TryShowDiscordJoinPopup})
        _windowsToShow.Add({*this, candidate});
}

void MetaMenuState::CheckForWindowsToShow()
{
    if (_windowsToShow.IsEmpty())
        _context.PlayerData().OneTimeOfferData().CanShowOneTimeOffer.Set(true);
    _windowsToShow.Run();
}

void MetaMenuState::ContinueAfter(BaseController& window)
{
    _subscriptions.Add(window.OnWindowWasHidden, {*this, &MetaMenuState::OnWindowHidden});
}

void MetaMenuState::OnWindowHidden(BaseController& window)
{
    window.OnWindowWasHidden.Remove({*this, &MetaMenuState::OnWindowHidden});
    CheckForWindowsToShow();
}

bool MetaMenuState::TryShowNewActivityUnlock()
{
    const IPlayerData& player = _context.PlayerData();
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

    _context.ClientAnalytic().TrackEvent("pve_step_unlock_popup_show", {{"pve_step_id", step->FameStepId.Str()}});
    const FameStepVisualData* stepVisual = visual->GetStepData(step->FameStepId);
    const auto popup = std::make_shared<NewStepUnlockedPopupController>(
        stepVisual ? Localization::GetTranslation(stepVisual->Title).Str() : std::string());
    popup->OkBtnClicked = [menu = Engine::Ref(_metaMenuHolder.get())] {
        if (menu)
            menu->SwitchToActivities(/*hideOtherWindows=*/true);
    };
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
    PlayerStorage::SetString(Vocabulary::LAST_SHOWED_FAME_STEP_GUID, step->FameStepId);
    return true;
}

void MetaMenuState::TryShowApologyPopup()
{
    const IPlayerData& player = _context.PlayerData();
    const auto recovered =
        std::dynamic_pointer_cast<NumericAttribute>(player.GetAttribute(DefaultPlayerAttributes::USER_RECOVERED));
    if (!recovered || recovered->Value != 1 || player.GetAttribute(RECOVERED_SHOWED_ATTRIBUTE))
        return;
    SetPlayerAttribute<BooleanAttribute>(_context.NetworkLayer(), RECOVERED_SHOWED_ATTRIBUTE, true);
    WindowsPool::Instance().ShowWindow(std::make_shared<UpdateInfoPopupController>(_context), WindowLayer::System);
}

bool MetaMenuState::TryShowTutorial() { return _menuTutorial->TryShow(); }

bool MetaMenuState::TryShowNewFameLevel()
{
    if (!_newFameLevelHelper->CanShowNewFameLevelPopups(Followers()))
        return false;
    _newFameLevelHelper->OnNewFameLevelPopupShowed.Add({*this, &MetaMenuState::OnNewFameLevelPopupShowed});
    _newFameLevelHelper->ShowNewFameLevelPopups(Followers());
    return true;
}

void MetaMenuState::OnNewFameLevelPopupShowed()
{
    _newFameLevelHelper->OnNewFameLevelPopupShowed.Clear();
    CheckForWindowsToShow();
}

bool MetaMenuState::TryShowLeagues()
{
    const IPlayerData& player = _context.PlayerData();
    if (player.LastUnlockerRoomId().Get() <= 1)
        return false;
    if (_leaguePromotionModule->ShouldShowLeaguePromotion()) {
        _leaguePromotionModule->OnLeaguePromotionEnded.Add({*this, &MetaMenuState::OnLeaguePromotionEnded});
        _leaguePromotionModule->ShowLeaguePromotion();
        return true;
    }
    if (!_context.IsFirstLoad || !player.Leagues().Get())
        return false;
    _context.ClientAnalytic().TrackEvent("leagues_show_status_popup", {{"leagues_show_status_popup_source", "login"}});
    const auto popup = std::make_shared<LeagueInfoPopupController>(_context);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    ContinueAfter(*popup);
    return true;
}

void MetaMenuState::OnLeaguePromotionEnded()
{
    _leaguePromotionModule->OnLeaguePromotionEnded.Clear();
    CheckForWindowsToShow();
}

bool MetaMenuState::TryShowWheelOfFortuneOrCalendar()
{
    if (!Tutorial::ContextLessons::AreOver() || !_context.TutorialModule().IsEnded())
        return false;
    const IPlayerData& player = _context.PlayerData();
    const auto& wheel = player.WheelOfFortuneRewards().Get();
    std::shared_ptr<BaseController> window;
    if (wheel && wheel->SpinnerType == WheelOfFortune::SpinnerType::Free)
        window = _metaMenuHolder->ShowWheelOfFortune();
    else if (player.FreeCalendarData().HasRewardReadyToCollect())
        window = _metaMenuHolder->ShowFreeCalendar();
    else
        return false;
    if (window)
        ContinueAfter(*window);
    return true;
}

bool MetaMenuState::TryShowOneTimeOffer()
{
    if (!_context.PlayerData().OneTimeOfferData().Offer())
        return false;
    _metaMenuHolder->ShowSpecialOffer([this, visit = Engine::Ref(_menuTutorial.get())] {
        if (!visit)
            return;
        _context.PlayerData().OneTimeOfferData().ExpireLastOffer();
        CheckForWindowsToShow();
        Send<GetCurrentOneTimeOfferRequest>(_context.NetworkLayer());
    });
    return true;
}

bool MetaMenuState::TryShowSpecialOffer()
{
    SpecialOffersData& offers = _context.PlayerData().SpecialOffersData();
    if (!offers.HasAnyOfferToShow() || offers.ActiveOfferId().empty()
        || !offers.ShouldShowActiveOfferOnMMEnter(_context.MainMenuEnterCount))
        return false;
    offers.MarkOfferAsSeen(offers.ActiveOfferId());
    _metaMenuHolder->ShowSpecialOffer([this, visit = Engine::Ref(_menuTutorial.get())] {
        if (visit)
            CheckForWindowsToShow();
    });
    return true;
}

bool MetaMenuState::TryShowContextTutorial() { return _contextTutorialHelper->TryShowContextTutorial(); }

void MetaMenuState::HandleContextTutorialStageEnded() { _metaMenuHolder->ShowMainMenuHand(); }

bool MetaMenuState::TryShowSponsorActivitiesHand()
{
    const IPlayerData& player = _context.PlayerData();
    const auto pointed =
        std::dynamic_pointer_cast<BooleanAttribute>(player.GetAttribute(SPONSORS_POINTED_AT_ATTRIBUTE));
    const auto progress = player.FameInfo().Get() ? player.FameInfo().Get()->GetCurrent() : nullptr;
    if ((pointed && pointed->Value) || !progress || progress->FameLevel < 1)
        return false;
    SetPlayerAttribute<BooleanAttribute>(_context.NetworkLayer(), SPONSORS_POINTED_AT_ATTRIBUTE, true);
    _metaMenuHolder->ShowSponsorActivitiesHand();
    return true;
}

bool MetaMenuState::TryShowAdSpetionOffer()
{
    const IPlayerData& player = _context.PlayerData();
    const auto& offers = player.PlayerOneTimeAdOffers().Get();
    if (_context.IsFirstLoad || !offers || !offers->CurrentOffer
        || !_context.AdIntegration().CanOfferReward(PlacementId::OneTimeOffer))
        return false;
    _metaMenuHolder->ShowAdSpecialOffer([this, visit = Engine::Ref(_menuTutorial.get())] {
        if (!visit)
            return;
        CheckForWindowsToShow();
        Send<OneTimeAdOffers::Requests::DiscardOneTimeAdOfferRequest>(_context.NetworkLayer());
    });
    return true;
}

bool MetaMenuState::TryShowRateUsPopup()
{
    const IPlayerData& player = _context.PlayerData();
    const BuildStore store = ProjectConfiguration::Instance().StaticData().BuildStore;
    const auto& lastMatch = player.LastMatchData().LastMatchCompleted().Get();
    const uint32_t matches = ShortStatOf(player).TotalMatches;
    const bool isWon = lastMatch && lastMatch->State == MatchCompleted::CompletedState::Win;
    if (store == BuildStore::China || store == BuildStore::EGS || !isWon || matches < 5 || matches > 7
        || PlayerStorage::GetBool(Vocabulary::RATE_US_POPUP_SHOWED_VALUE))
        return false;
    _context.ClientAnalytic().TrackEvent("rate_us_popup_show");
    const auto popup = std::make_shared<RateUsPopupController>(_context);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    PlayerStorage::SetBool(Vocabulary::RATE_US_POPUP_SHOWED_VALUE, true);
    ContinueAfter(*popup);
    return true;
}

bool MetaMenuState::TryShowDiscordJoinPopup()
{
    _discordJoinHelper = std::make_unique<DiscordJoinHelper>(_context);
    if (!_discordJoinHelper->CanShowPopupOrReward())
        return false;
    _discordJoinHelper->StartDiscordFlow({*this, &MetaMenuState::CheckForWindowsToShow});
    return true;
}

// --- An offer that arrives while the player is in the menu

void MetaMenuState::OnOneTimeOfferUpdated()
{
    const OneTimeOfferData& offers = _context.PlayerData().OneTimeOfferData();
    if (!offers.Offer())
        return;
    if (offers.CanShowOneTimeOffer.Get()) {
        ShowOneTimeOfferFirst();
        return;
    }
    const ValueChangedDelegate<bool> onCanShow(*this, &MetaMenuState::OnCanShowOneTimeOffer);
    offers.CanShowOneTimeOffer.Detach(onCanShow);
    offers.CanShowOneTimeOffer.Bind(onCanShow);
}

void MetaMenuState::OnCanShowOneTimeOffer(const bool& canShow)
{
    if (!canShow)
        return;
    const OneTimeOfferData& offers = _context.PlayerData().OneTimeOfferData();
    offers.CanShowOneTimeOffer.Detach(ValueChangedDelegate<bool>(*this, &MetaMenuState::OnCanShowOneTimeOffer));
    if (offers.Offer())
        ShowOneTimeOfferFirst();
}

void MetaMenuState::ShowOneTimeOfferFirst()
{
    const PopupChain::Candidate offer(*this, &MetaMenuState::TryShowOneTimeOffer);
    if (_windowsToShow.Contains(offer))
        return;
    _windowsToShow.AddFirst(offer);
    CheckForWindowsToShow();
}

int64_t MetaMenuState::Followers() const { return ShortStatOf(_context.PlayerData()).Followers; }

} // namespace Client::CoreLoop

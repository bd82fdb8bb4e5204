#include "app/states/MetaMenuState.h"

#include "app/states/ArrivalPopups.h"
#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Scenes.h"
#include "core/local_match/PVENetworkRouter.h"
#include "core/local_match/PracticeNetworkRouter.h"
#include "core/tutorial/TutorialModule.h"
#include "devtools/ConsoleHelper.h"
#include "engine/scene/World.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundManager.h"
#include "integrations/ClientAnalytic.h"
#include "model/chests/ChestMessages.h"
#include "model/fame/Towers.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "screens/events/EventModule.h"
#include "screens/match/PracticeModule.h"
#include "screens/menu/MetaMenuHolder.h"
#include "screens/menu/UnitMainMenuAnimator.h"
#include "screens/profile/JournalModule.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/QuestModule.h"
#include "screens/shop/ShopModule.h"
#include "ui/windows/TransferUi.h"

using namespace Game::Constants;
using namespace Shared::Messages;
using namespace UISystem;
using Tutorial::TutorialStage;
using TimerType = TickTimer::TimerType;

namespace Client::CoreLoop {

MetaMenuState::MetaMenuState(CoreLoopStateMachine& context)
    : CoreState(context)
{
}
MetaMenuState::~MetaMenuState() = default;

void MetaMenuState::OnEnter()
{
    using namespace Quality;
    ++_context.MainMenuEnterCount;
    QualityManagerSource::Instance().EnablePerformanceEvaluation(QualityManagerSource::MAIN_MENU_ENVIRONMENT, "");
    SoundManager::Instance()->PlayMusic(SoundTypes::MenuMusic);
    _metaMenuHolder = std::make_unique<MetaMenuHolder>(_context);
    _context.OnScenelWasLoaded.Add({*this, &MetaMenuState::SceneLoaded});
    _sceneToLoad.clear();
    for (const char* name : {MAIN_MENU_SCENE_NAME, MAIN_MENU_VISUAL_SCENE_NAME}) {
        const Engine::Scene* scene = Engine::World::Current().FindScene(name);
        if (scene && scene->IsLoaded())
            continue;
        _sceneToLoad.emplace_back(name);
        ResourceSystem::Instance()->LoadLevel(name, /*additive=*/name != std::string_view(MAIN_MENU_SCENE_NAME));
    }
    Network::NetworkLayer& network = _context.NetworkLayer();
    network.Ask<RewardLine::GetWinChestsRequest>();
    network.Ask<MainMenuChests::GetMainMenuChestRequest>();
    network.Ask<GetCurrentOneTimeOfferRequest>();
    if (!_context.IsFirstLoad)
        _context.EventModule().CheckEvents(); // At the first visit the sign-in has told of the events already.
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
    _metaMenuHolder->CameraControl = _context.GetCastedRootObject<MainMenuCameraControl>();
    _subscriptions.Add(_metaMenuHolder->OnMatchStart, {*this, &MetaMenuState::OnPlayClick});
    _subscriptions.Add(_metaMenuHolder->OnPracticeStart, {*this, &MetaMenuState::OnPracticePlayClick});
    _subscriptions.Add(_metaMenuHolder->OnPVELevelStart, {*this, &MetaMenuState::OnPVELevelPlayClick});
    _metaMenuHolder->Show();
    auto* bowler = _context.GetCastedRootObject<UnitMainMenuAnimator>();
    if (bowler)
        bowler->Setup(_context.PlayerData().PlayerInventory());
    RefreshData();
    _arrivalPopups = std::make_unique<ArrivalPopups>(_context, *_metaMenuHolder, bowler);

    using enum LeagueModule::LeagueAppearanceState;
    LeagueModule& leagues = _context.LeagueModule();
    if (leagues.IsUnlocked() && leagues.LeagueAppearance() == Closed)
        leagues.SetLeagueAppearance(Unlocked);
    if (_context.TutorialModule().IsEnded())
        _context.ClientAnalytic().TrackEvent("mm");
    if (_context.IsFirstLoad)
        TrackLoadingTime();
    ConsoleHelper::AddMetaMenuCommands(_context, _arrivalPopups->LeaguePromotion());
    ChooseReturnFlow();
    _context.PlayerData().OneTimeOfferData().CanShowOneTimeOffer.Set(false);
}

void MetaMenuState::RefreshData()
{
    _context.ShopModule().CheckShop(); // The shop is empty until its answer comes.
    _context.QuestModule().CheckQuests();
    _context.QuestModule().CheckSeasonPass();
    _context.LeagueModule().CheckOldLeagues(); // The end of a match has asked already.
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
    // The subscriptions end first, so that windows that the menu closes now open no others.
    _subscriptions.Clear();
    _arrivalPopups.reset();
    _metaMenuHolder->Hide();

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

void MetaMenuState::ChooseReturnFlow()
{
    LastPVEMatchData& lastTower = _context.PlayerData().LastPVEMatchData();
    if (!lastTower.IsEmpty()) {
        _metaMenuHolder->SwitchToActivities(/*hideOtherWindows=*/false);
        lastTower.Clear();
    } else if (_context.PracticeModule().HasPracticeInfo()) {
        _metaMenuHolder->ShowRoomMenu();
    } else if (_context.TutorialModule().IsStageActive(TutorialStage::Six)) {
        _arrivalPopups->Start();
    } else {
        _metaMenuHolder->ShowLastMatchReward({*_arrivalPopups, &ArrivalPopups::Start});
    }
}

} // namespace Client::CoreLoop

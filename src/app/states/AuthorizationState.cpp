#include "app/states/AuthorizationState.h"

#include <algorithm>

#include "app/Migration.h"
#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/GameParameters.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Player.h"
#include "core/data/constants/Scenes.h"
#include "core/data/constants/ServerCodes.h"
#include "core/services/SetPlayerAttribute.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Utf.h"
#include "engine/device/Device.h"
#include "engine/scene/World.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "foundation/Settings.h"
#include "foundation/reporting/CrashlyticIntegration.h"
#include "foundation/sound/SoundManager.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/CrashReporter.h"
#include "integrations/FBIntegration.h"
#include "integrations/GameIntegrationManagerBase.h"
#include "integrations/NotificationIntegration.h"
#include "integrations/RemoteConfigHelper.h"
#include "model/chests/ChestMessages.h"
#include "model/events/WheelOfFortune.h"
#include "model/match/MatchTuning.h"
#include "model/session/SessionMessages.h"
#include "network/ConnectionModule.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "screens/profile/JournalModule.h"
#include "screens/profile/PlayerVisualManager.h"
#include "screens/system/AuthorizationWindowController.h"
#include "screens/system/ServicePopups.h"
#include "ui/windows/TransferUi.h"
#include "ui/windows/UILabelMaterials.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using namespace Game::Constants;
using namespace Shared::Messages;
using namespace UISystem;
using Shared::Messages::Models::PlayerSharedState;
using Shared::Messages::Models::Attributes::NumericAttribute;
using Shared::Messages::Models::Attributes::StringAttribute;
using Tutorial::TutorialStage;

namespace Client::CoreLoop {

namespace {

constexpr const char* DEVICE_TOKEN_KEY = "deviceToken";
const std::string_view IS_NEW_PLAYER_ATTRIBUTE = EnumName(PlayerAttributsName::IsNewPlayer);
const std::string_view GEO_LOCATION_ATTRIBUTE = EnumName(PlayerAttributsName::GeoLocation);

std::string PlatformName()
{
    switch (Device().Platform) {
    case Platform::Android:
        return "android";
    case Platform::IPhone:
        return "ios";
    default:
        return "-";
    }
}

std::shared_ptr<AuthToken> MakeToken(TokenType type, std::string_view id)
{
    const auto token = std::make_shared<AuthToken>();
    token->Platform = EnumName(Network::NetworkLayer::GetAuthPlatform());
    token->AuthTokenId = id;
    token->AuthTokenType = type;
    return token;
}

/// Answers whether no other scene is loaded. The way back to the menu may have broken when the menu was there already.
bool IsOnlySceneLoaded(std::string_view name)
{
    const World& world = World::Current();
    return std::ranges::all_of(world.Scenes(),
                               [&](const auto& scene) { return !scene->IsLoaded() || scene->Name() == name; })
        && world.ActiveScene().Name() == name;
}

} // namespace

void AuthorizationState::OnEnter()
{
    DropLocalMatch();
    _context.PlayerVisualManager()._visualPlayerConfig = LocalConfigHolder::Default().VisualPlayerConfig;
    _authorizationWindowController = std::make_shared<AuthorizationWindowController>(_context.LoadingProgress);
    _context.OnScenelWasLoaded.Add({*this, &AuthorizationState::SceneLoaded});
    _context.NetworkLayer().RegisterHandler<AuthMessageResponse>({*this, &AuthorizationState::AuthorisationCompleted});
    _context.ConfigSystem().OnConfigSystemInited.Add({*this, &AuthorizationState::OnConfigSystemInited});
    if (IsOnlySceneLoaded(AUTHORIZATION_SCENE_NAME))
        SceneLoaded(AUTHORIZATION_SCENE_NAME);
    else
        ResourceSystem::Instance()->LoadLevel(AUTHORIZATION_SCENE_NAME, /*additive=*/false);
}

void AuthorizationState::SceneLoaded(const std::string& name)
{
    if (name != AUTHORIZATION_SCENE_NAME || World::Current().ActiveScene().Name() != name)
        return;
    SoundManager::Instance()->PlayMusic(SoundTypes::MenuMusic);
    WindowsPool::Instance().ShowWindow(_authorizationWindowController, WindowLayer::High);
    _authorizationWindowController->UpdateProgress(0.1f, 0.3f);
    _context.TransferUi->Hide();
    LogIn();
}

void AuthorizationState::LogIn()
{
    _context.GameServices().Login({*this, &AuthorizationState::GameServiceLoginCallback});
}

void AuthorizationState::GameServiceLoginCallback(bool isSuccess)
{
    if (isSuccess)
        _versionLoading = Director::Instance().StartCoroutine(
            _context.ConnectionModule().LoadVersion({*this, &AuthorizationState::OnVersionLoaded}));
    else
        ScheduleNextFrame({*this, &AuthorizationState::LogIn});
}

void AuthorizationState::OnVersionLoaded(int32_t responseCode)
{
    const Network::ConnectionModule& connection = _context.ConnectionModule();
    if (responseCode == RESPONSE_CODE_SERVER_BUSY_ON_SERVER_URL
        || responseCode == RESPONSE_CODE_SERVER_BUSY_ON_BEST_VERSION) {
        _context.NetworkLayer().Disconnect(responseCode);
        return;
    }
    if (!connection.MaintenanceMessage().empty()) {
        _context.HideReconnectWindow();
        const auto popup = std::make_shared<MaintenancePopupController>(connection.MaintenanceMessage());
        WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
        return;
    }
    _context.ClientAnalytic().InitAmplitude(IsAmplitudeAnalitycEnable());
    _authorizationWindowController->UpdateProgress(0.2f, 0.3f);
    ScheduleNextFrame({*this, &AuthorizationState::ConnectToServer});
}

void AuthorizationState::ConnectToServer()
{
    const Network::ConnectionModule& connection = _context.ConnectionModule();
    const std::string deviceToken = PlayerStorage::GetString(DEVICE_TOKEN_KEY, Device().UniqueId);

    Network::AuthTokens tokens{MakeToken(TokenType::Device, deviceToken)};
    if (const std::string token = _context.FBIntegration().FBToken(); !token.empty())
        tokens.push_back(MakeToken(TokenType::Facebook, token));
    tokens.push_back(MakeToken(TokenType::China, _context.GameServices().IntegrationToken()));

    CrashReporter::SetUserMetadata("serverURL", connection.ServerAddress());
    _authorizationWindowController->UpdateProgress(0.75f, 0.9f);

    const std::string store = UIUtils::GetStoreNameForServer();
    const std::string letter =
        RemoteConfigHelper::GetStringValue(Vocabulary::REMOTE_CONFIG_DEFAULT_P_LETTER_KEY).value_or("");
    const Network::AuthParameters parameters{{"Platform", PlatformName()},
                                             {"Store", store},
                                             {"PLetter", letter},
                                             {"ClientVersion", ProjectConfiguration::Instance().StaticData().Version}};
    Logger::Global().LogInfo("Logic param: platform: {0}, store: {1}, pLetter: {2}", PlatformName(), store, letter);
    _context.NetworkLayer().Connect(connection.ServerAddress(), connection.Version(), tokens, parameters);
    PlayerStorage::SetString(DEVICE_TOKEN_KEY, deviceToken);
}

void AuthorizationState::AuthorisationCompleted(const std::shared_ptr<AuthMessageResponse>& authMessageResponse)
{
    Logger::Global().LogInfo("AuthorizationState {0}", authMessageResponse->ToString());
    if (!authMessageResponse->Player) {
        Logger::Global().LogError("The server signed the player in without a player model");
        _context.NetworkLayer().Disconnect(-1);
        return;
    }
    if (std::exchange(_authMessageResponse, authMessageResponse))
        return; // The line broke on the way, and a new one has taken over the requests.
    CrashReporter::SetUserMetadata("player_id", authMessageResponse->Player->PlayerId);
    _context.CrashlyticIntegration().InitScope(_context.PlayerData().PlayerId());
    Settings::ControlType().Set(ControlType::Slingshot);

    Network::NetworkLayer& network = _context.NetworkLayer();
    if (_context.FBIntegration().FBToken().empty()) {
        const auto request = std::make_shared<GetPlayerTokensRequest>();
        request->Version = _context.ConnectionModule().Version();
        network.Send(request);
    }
    const bool isNewPlayer = IsNewPlayer();
    _context.GameServices().GetDeviceAdID({*this, &AuthorizationState::OnDeviceADidReceived});
    network.Ask<WheelOfFortune::Requests::GetSpinnerItemsRequest>();
    _context.NotificationIntegration().Start(_context.PlayerData(), isNewPlayer);

    // The stored settings of older versions come first, as the tutorial reads them.
    Migration(isNewPlayer).TryMakeMigration();
    _context.TutorialModule().CheckAndStart();
    _context.TutorialModule().OnAuthorisationCompleted();
    TrackLogin(isNewPlayer); // Events tell the number of games only once it is known that the tutorial is over.
    if (isNewPlayer)
        _context.ClientAnalytic().StartSessionRecord(IsAmplitudeAnalitycEnable(),
                                                     _context.ConnectionModule().IsSessionRecordEnable());
    InitConfigSystem();
}

void AuthorizationState::TrackLogin(bool isNewPlayer)
{
    ClientAnalytic& analytic = _context.ClientAnalytic();
    if (isNewPlayer) {
        analytic.TrackEvent("1st_launch",
                            {{"ab_test_group", AbTestGroup()},
                             {"device_model", Device().Model},
                             {"iso", GeoLocationHelper::GetLanguageIso()}});
        const BuildStore store = ProjectConfiguration::Instance().StaticData().BuildStore;
        const Map<std::string, std::string> parameters{{"store_name", ToLower(EnumName(store))}};
        analytic.TrackAdjustEvent("register", parameters);
        if (store == BuildStore::EGS)
            analytic.TrackAdjustEvent("register_egs", parameters);
    }
    CheckLocation();
    analytic.TrackEvent("loading_screen", {{"ab_test_group", AbTestGroup()}});
}

void AuthorizationState::InitConfigSystem()
{
    _authorizationWindowController->UpdateProgress(0.98f, 0.48f);
    const auto request = std::make_shared<SetPlayerSourceRequest>();
    request->Source = _context.GameServices().InstallSource;
    _context.NetworkLayer().Send(request);
    _context.ConfigSystem().Init(_context.NetworkLayer());
}

void AuthorizationState::OnConfigSystemInited()
{
    _context.ClientAnalytic().TrackEvent("all_configs_received", {{"ab_test_group", AbTestGroup()}});
    _context.TemplateHolder().Setup();
    _context.JournalModule().Setup();
    const auto parameters = ConfigLocator::GetTypedConfig<Configs::GameParametersConfig>();
    GameParameters::Default().ApplyConfig(parameters.get());
    _context.AdIntegration().Start(_context.PlayerData().PlayerId().Get());
    _authorizationWindowController->UpdateProgress(1.0f, 0.2f, {*this, &AuthorizationState::ReadyPlayGame});
}

void AuthorizationState::ReadyPlayGame()
{
    LabelFont::ApplyDebugFont();
    const Tutorial::TutorialModule& tutorial = _context.TutorialModule();
    const auto state = _authMessageResponse->Player->GetComponent<PlayerSharedState>();
    const bool isInMatch = state && state->LogicState != PlayerLogicState::InMetaGame;
    if (isInMatch || tutorial.IsStageActive(TutorialStage::First) || tutorial.IsStageActive(TutorialStage::Second))
        SwitchBehindCover(CoreLoopState::MatchLoading,
                          [] { ResourceSystem::Instance()->LoadLevel(MATCH_LOADING_SCENE_NAME, /*additive=*/false); });
    else if (tutorial.IsStageActive(TutorialStage::Third))
        // This state brings the comic along, which would otherwise come after the menu was seen.
        SwitchBehindCover(CoreLoopState::Loading);
    else
        LoadBowler();
}

/// Nobody sees the menu without its bowler. One that cannot be had keeps nobody waiting.
void AuthorizationState::LoadBowler()
{
    ResourceSystem& resources = *ResourceSystem::Instance();
    const auto* bowler =
        LocalConfigHolder::Default().VisualCharacterConfig->GetDataFor(_context.PlayerData().PlayerInventory());
    if (!bowler || resources.IsBundleBallAvailable(bowler->Id))
        return SwitchBehindCover(CoreLoopState::MainMenu);
    resources.LoadBundleBall(bowler->Id, [this, switchCount = _context.SwitchCount()] {
        if (switchCount == _context.SwitchCount())
            SwitchBehindCover(CoreLoopState::MainMenu);
    });
}

void AuthorizationState::OnExit()
{
    Network::NetworkLayer& network = _context.NetworkLayer();
    if (_context.PlayerData().LogicState().Get() == PlayerLogicState::InMetaGame) {
        if (IsNewPlayer())
            SetPlayerAttribute<NumericAttribute>(network, IS_NEW_PLAYER_ATTRIBUTE, 1);
        network.Ask<RewardLine::GetWinChestsRequest>();
        network.Ask<MainMenuChests::GetMainMenuChestRequest>();
    }
    GeoLocationHelper::OnLocationReceived().Remove({*this, &AuthorizationState::OnInitialGeoLocationReceived});
    _context.OnScenelWasLoaded.Remove({*this, &AuthorizationState::SceneLoaded});
    _context.ConfigSystem().OnConfigSystemInited.Remove({*this, &AuthorizationState::OnConfigSystemInited});
    network.UnRegisterAllHandlers(this);
    // An answer that is still on its way belongs to this visit, and the next visit asks anew.
    _versionLoading.Stop();
    _authMessageResponse.reset();
    WindowsPool::Instance().HideWindow(_authorizationWindowController);
}

// --- The player's place and device

void AuthorizationState::CheckLocation()
{
    const auto attribute = _context.PlayerData().GetAttribute(GEO_LOCATION_ATTRIBUTE);
    if (const auto location = std::dynamic_pointer_cast<StringAttribute>(attribute)) {
        _context.GameServices().ShowCCPAButton =
            GeoLocationHelper::IsCCPAOrVDPL(GeoLocationHelper::LocationData::CreateFromString(location->Value));
        return;
    }
    GeoLocationHelper::OnLocationReceived().Add({*this, &AuthorizationState::OnInitialGeoLocationReceived});
    GeoLocationHelper::GetOrRequstLocation(); // The answer may come at once.
}

void AuthorizationState::OnInitialGeoLocationReceived(const GeoLocationHelper::LocationData& data)
{
    GeoLocationHelper::OnLocationReceived().Remove({*this, &AuthorizationState::OnInitialGeoLocationReceived});
    SetPlayerAttribute<StringAttribute>(_context.NetworkLayer(), GEO_LOCATION_ATTRIBUTE, data.ToString());
    _context.GameServices().ShowCCPAButton = GeoLocationHelper::IsCCPAOrVDPL(data);
}

void AuthorizationState::OnDeviceADidReceived(const std::string& adid)
{
    Text adSet = _context.GameServices().AdSet;
    const auto attribute = _context.PlayerData().GetAttribute(DefaultPlayerAttributes::USER_AD_SET);
    if (const auto known = std::dynamic_pointer_cast<StringAttribute>(attribute))
        adSet = known->Value;
    else
        _context.PlayerData().SetAdSet(adSet);

    const auto request = std::make_shared<SendClientInfoRequest>();
    request->CurrentQuality = ToLower(EnumName(Quality::QualityManagerSource::Instance().Quality()));
    request->Platform = PlatformName();
    request->Country = GeoLocationHelper::GetLanguageIso();
    request->Adset = adSet;
    request->AdId = adid;
    request->Store = UIUtils::GetStoreNameForServer();
    _context.NetworkLayer().Send(request);
}

int32_t AuthorizationState::AbTestGroup() const
{
    const auto group = std::dynamic_pointer_cast<NumericAttribute>(
        _context.PlayerData().GetAttribute(DefaultPlayerAttributes::AB_TEST_GROUP));
    return group ? group->Value : 0;
}

bool AuthorizationState::IsNewPlayer() const { return !_context.PlayerData().GetAttribute(IS_NEW_PLAYER_ATTRIBUTE); }

bool AuthorizationState::IsAmplitudeAnalitycEnable() const
{
    const std::string& countries = _context.ConnectionModule().AnalitycEnableCountryCodes();
    if (countries.empty())
        return false;
    return countries.find(GeoLocationHelper::GetLanguageIso()) != std::string::npos
        || countries.find("all") != std::string::npos;
}

} // namespace Client::CoreLoop

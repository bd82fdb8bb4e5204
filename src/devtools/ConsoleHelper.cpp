/*
 * Builds the developers' commands and holds them in two groups, one for the whole game and one for
 * the main menu. Each Add call pairs a name and a description with an action, and some also with a
 * function that gives a value to show. The actions run long after the setup and reach the player,
 * the network and the services through captured references, so those objects must outlive the
 * groups. Most account commands only send a request, and the window commands build a window and
 * hand it to WindowsPool. A group takes effect once AddToConsole is called on it, after it has
 * been filled.
 */
#include "devtools/ConsoleHelper.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <string>
#include <system_error>

#include "core/data/ConfigLocator.h"
#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/GameParameters.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/ContextLessons.h"
#include "core/tutorial/TutorialModule.h"
#include "devtools/AWSFileManager.h"
#include "devtools/ServerCheats.h"
#include "devtools/TestReplayController.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "foundation/ConsoleCommands.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/AdIntegration.h"
#include "integrations/RemoteConfigHelper.h"
#include "lane/ExtraEffectHelper.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/cheats/CheatMessages.h"
#include "model/leagues/LeaguesConfig.h"
#include "model/match/MatchTuning.h"
#include "model/match/Rooms.h"
#include "model/session/SessionMessages.h"
#include "model/session/TestingMessages.h"
#include "network/NetworkLayer.h"
#include "screens/events/sponsors/SponsorSelectedWindow.h"
#include "screens/match/rooms/NewRoomPopupController.h"
#include "screens/progress/leagues/LeaguePromotionModule.h"
#include "screens/progress/leagues/NewLeaguePopup.h"
#include "screens/system/BaseAlertWindowController.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages;
using namespace Shared::Messages::SpecialOffer;
using namespace Shared::Messages::Testing;
using namespace UISystem;
using Engine::Action;
using Engine::Format;

namespace Client {
namespace {

// The upper end of the range for both PlayerSpeed and Toss.
constexpr int MAX_STAT = 100;

// --- How a throw feels

struct AimCommand {
    // One row describes a command that reads and writes a single float of GameParameters. A new
    // aim setting needs just a new row in the table, as AddThrowCommands makes the commands in a
    // loop.
    const char* Id;
    const char* Description;
    // A pointer to a member, which is applied to GameParameters::Default() whenever the command
    // runs or its value is shown.
    float GameParameters::* Value;
    // Rows that leave this out have in effect no upper limit.
    float Max = std::numeric_limits<float>::max();
};
// The table must keep static storage, because the commands hold references to its rows.
constexpr AimCommand AIM_COMMANDS[] = {
    {"AimNSA", "Aim arrow normal speed snap angle", &GameParameters::AimNormalSpeedSnapAngle},
    {"AimOSA", "Aim arrow over power speed snap angle", &GameParameters::AimOverpowerSpeedSnapAngle},
    {"AimCA", "Aim arrow change angle", &GameParameters::AimThrowDirectionChangeAngle},
    {"AimMinS", "Aim arrow min angle speed", &GameParameters::AimMinAngleSpeed},
    {"AimMaxS", "Aim arrow max angle speed (before overpower)", &GameParameters::AimMaxNormalAngleSpeed},
    {"AimMaxOS", "Aim arrow max angle speed (on overpower)", &GameParameters::AimMaxOverpowerAngleSpeed},
    {"AimOPS", "Aim over power start progress (0.0 - 1.0)", &GameParameters::AimProgressToOverpower, 1.0f},
    {"AimOPSM", "Aim over power max multiplier (% of power on max overpower)",
     &GameParameters::AimOverpowerMaxMultiplier},
};

// Changes the stat and also the speed that the current match uses, so that the two agree.
void SetPlayerSpeed(PlayerData& player, int stat)
{
    // Values outside the range are moved to its nearest end: 150 becomes 100 and -5 becomes 0.
    stat = std::clamp(stat, 0, MAX_STAT);
    player.SetPlayerSpeed(stat);
    // The conversion from stat to speed needs this config. Without it only the stat changes and
    // the speed in the match stays as it was.
    if (const auto config = ConfigLocator::BorrowTypedConfig<Configs::StatConversionConfig>()) {
        player.PlayerIngameModel().Speed.Set(StatsConversionHelper::SpeedStatToSpeed(stat, *config));
    }
}

void AddThrowCommands(ConsoleCommands& commands, PlayerData& player)
{
    commands.Add("PlayerSpeed", "Change player speed (0 - 100)",
                 Action<int>([&player](int stat) { SetPlayerSpeed(player, stat); }),
                 [&player] { return Format("{0}", player.PlayerItemStats().SpeedStat().Get()); });
    // The action is empty, as this command exists only for its value, which can be watched.
    commands.Add("Spin", "Spin", Action<>(), [&player] { return Format("{0}", player.BallModel().Spin.Get()); });
    // This writes straight to the model of the match and leaves the stats of the player's items
    // alone.
    commands.Add("Toss", "Change current ball toss stat (0 - 100)", Action<int>([&player](int stat) {
                     player.PlayerIngameModel().Loft.Set(std::clamp(stat, 0, MAX_STAT));
                 }),
                 [&player] { return Format("{0}", player.PlayerIngameModel().Loft.Get()); });
    for (const AimCommand& row : AIM_COMMANDS)
        commands.Add(row.Id, row.Description, Action<float>([&row](float value) {
                         // Only the upper end is limited: for AimOPS, whose Max is 1, an input of
                         // 1.5 is stored as 1. The change goes to the shared default parameters,
                         // not to one player.
                         GameParameters::Default().*row.Value = std::min(value, row.Max);
                     }),
                     [&row] { return Format("{0}", GameParameters::Default().*row.Value); });
    // The model holds a fraction and the command speaks in percent, so 50 is stored as 0.5 and
    // shown as 50 again.
    commands.Add("Trajectory", "Rendered trajectory progress (0-100)", Action<int>([&player](int percent) {
                     player.BallModel().Trajectory.Set(static_cast<float>(percent) / 100.0f);
                 }),
                 [&player] { return Format("{0}", player.BallModel().Trajectory.Get() * 100.0f); });
    // A static variable can be used in a lambda without a capture, which keeps both lambdas below
    // free of captures.
    static BindType<bool>& areEffectsOff = Gameplay::ExtraEffectHelper::IsExtraEffectsDisabled;
    // The flag says that the effects are off, so the shown value is its opposite.
    commands.Add("SwitchExtraEffect", "", Action<>([] { areEffectsOff.Set(!areEffectsOff.Get()); }),
                 [] { return Format("Is Enabled: {0}", !areEffectsOff.Get()); });
}

// --- The account and the line to the server

void SendDateOfJoin(Network::NetworkLayer& network, int64_t unixSeconds)
{
    const auto request = std::make_shared<CheatDateOfJoinRequest>();
    // The field of the message has 32 bits, so the 64-bit seconds are narrowed here.
    request->Timestamp = static_cast<int32_t>(unixSeconds);
    network.Send(request);
}

void SetDateOfJoin(Network::NetworkLayer& network, const std::string& word)
{
    // A word that doesn't fit the format is no error: the present time is taken in its place.
    const Engine::DateTime date = Engine::DateTime::Parse(word, "dd.MM.yyyy").value_or(Engine::Clock::UtcNow());
    SendDateOfJoin(network, date.UnixSeconds());
    // The log names the date that was really sent, which tells the developer whether the typed
    // word was understood.
    Engine::Log::Plain("Date of join set as {0}", date.ToString());
}

void SkipTutorial(Tutorial::TutorialModule& tutorial)
{
    // The context lessons are ended one by one, apart from the tutorial module, which is skipped
    // afterwards.
    for (const int lesson : Tutorial::ContextLessons::ALL)
        Tutorial::ContextLessons::End(lesson);
    tutorial.Skip();
}

template <class Request>
Action<> Sends(Network::NetworkLayer& network)
{
    // A new request is made at each run, so no message object is shared between two sends.
    return [&network] { network.Send(std::make_shared<Request>()); };
}

/// Makes a command that sends a request. The command's word becomes the member's value.
template <class Request>
Action<std::string> Sends(Network::NetworkLayer& network, Text Request::* member)
{
    // The pointer to the member is copied into the lambda, and the network is held by reference.
    // The type of the request follows from the member, so callers needn't name it.
    return [&network, member](const std::string& word) {
        // The word goes into the request as it was typed, without a check on this side.
        const auto request = std::make_shared<Request>();
        (*request).*member = word;
        network.Send(request);
    };
}

void AddAccountCommands(ConsoleCommands& commands, CoreLoop::CoreServices& services)
{
    Network::NetworkLayer& network = services.NetworkLayer();
    // The content of the answer doesn't matter. Its arrival shows that the server has handled the
    // request, and the connection is then dropped.
    const Action<const std::shared_ptr<WipePlayerResponse>&> onWiped = [&network](const auto&) {
        network.Disconnect();
    };
    commands.Add("ClearAccount", "Clears server account data", Action<>([&network, onWiped] {
                     // The local data is deleted first, whether or not the server ever answers.
                     PlayerStorage::DeleteAll();
                     // The handler is registered before the request goes out, so the answer can't
                     // arrive while nobody listens for it.
                     network.RegisterHandler<WipePlayerResponse>(onWiped);
                     network.Send(std::make_shared<WipePlayerRequest>());
                 }));
    commands.Add("SkipTutorial", "Just skip tutorial",
                 Action<>([&services] { SkipTutorial(services.TutorialModule()); }));

    // The server counts these changes from the next sign-in on.
    const auto onAnswered = [](const auto&) { Engine::Log::Plain("Relogin to get effect"); };
    // The lambda takes a parameter of any type, so one function serves both kinds of response. The
    // handlers are registered once with the commands and not at each run.
    network.RegisterHandler<CheatDateOfJoinResponse>(onAnswered);
    network.RegisterHandler<CheatLastOfferTimerResponse>(onAnswered);
    // Uses the clock directly, while SetDateOfJoin reads a typed word. Both end in SendDateOfJoin.
    commands.Add("SetDateOfJoinToday", "Set date of join as today",
                 Action<>([&network] { SendDateOfJoin(network, Engine::Clock::UnixSeconds()); }));
    commands.Add("SetDateOfJoin", "Set date of join in format \n day.month.year (14.04.2024)",
                 Action<std::string>([&network](const std::string& word) { SetDateOfJoin(network, word); }));
    commands.Add("ResetLastOfferTimer", "Simulate DaysWithoutOffers is passed",
                 Sends<CheatLastOfferTimerRequest>(network));

    commands.Add("SetCustomLeague", "Change current league to custom",
                 Sends(network, &Leagues::SetLeagueCheatRequest::LeagueId));
    // The time span travels as text. A leading minus sign stands for a shift into the past, and
    // the days are set off by a dot.
    commands.Add("WarpServerTime", "warp server time, need string in format: (-)d.hh:mm:ss",
                 Sends(network, &WarpTimeRequest::TimeSpanString));
    commands.Add("ResetWarpedServerTime", "Reset warped server time", Sends<ResetWarpTimeRequest>(network));
    commands.Add("silentReconnect", "silentReconnect",
                 Sends<Orvel::Vesk::Serializer::Prototypes::Messages::CheatFailResponseRequest>(network));
    commands.Add("UploadReplaysToS3", "Upload recorded replays to S3",
                 Action<>(&S3REplaysUploader::UploadReplaysToAws));
    commands.Add("reconnect", "reconnect", Action<>([&network] { network.Disconnect(); }));
    // The environment is checked once, while the commands are added. In other builds the command
    // is not in the list at all.
    if (ProjectConfiguration::Instance().StaticData().Environment == BuildEnvironment::Development)
        commands.Add("TestWebSocketException", "", Action<>([] {
                         // The exception is thrown on purpose out of the action, to see how the
                         // caller copes with a lost connection.
                         throw std::system_error(std::make_error_code(std::errc::not_connected),
                                                 "connection closed prematurely");
                     }));
}

// --- Windows

void ShowNewRoom()
{
    const auto config = ConfigLocator::BorrowTypedConfig<Configs::RoomsConfig>();
    // Without the config or with an empty list there is nothing to pick from, and the command ends
    // without a window.
    if (!config || config->RoomsGame.empty())
        return;
    // The room is random, so running the command again may show another one.
    const auto room = Engine::Random::Shared().Pick(config->RoomsGame);
    if (!room)
        return;
    WindowsPool::Instance().ShowWindow(std::make_shared<NewRoomPopupController>(room->RoomId), WindowLayer::Blocker);
}

void ShowNewLeague(const EntityTemplatesHolder& templates)
{
    const auto config = ConfigLocator::BorrowTypedConfig<Configs::LeaguesConfig>();
    if (!config || config->LeagueDescriptions.empty())
        return;
    const auto league = Engine::Random::Shared().Pick(config->LeagueDescriptions);
    // The visual data is looked up only for a league that was really picked. If either is missing,
    // the pointer is null and no window appears.
    if (const LeagueVisualConfigData* visual = league ? templates.GetVisualLeagueData(league->Id) : nullptr)
        WindowsPool::Instance().ShowWindow(LeaguePromotionModule::MakeNewLeaguePopup(*visual), WindowLayer::High);
}

void ShowSponsor(IPlayerData& player, int number)
{
    const auto window = std::make_shared<SponsorSelectedWindowController>(player);
    // Replaces the sponsor that the window would show: number 3 gives "sponsor_3". It is set
    // before the window is shown.
    window->OverridedSponsor = Format("sponsor_{0}", number);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
}

void ShowStoreLink()
{
    const auto alert =
        std::make_shared<BaseAlertWindowController>(Localization::GetTranslation("UpdatePopUpANewUpdateIsOnTh"),
                                                    Localization::GetTranslation("UpdatePopUpUpdateAppCheck"));
    // The button leads to the store through the same UIUtils function that is passed here, so the
    // command tries out the link as well as the look of the alert.
    alert->AddButton(BaseAlertWindowController::HSVButtonType::Green, Localization::GetTranslation("ButtonUpdate"),
                     &UIUtils::OpenStore);
    WindowsPool::Instance().ShowWindow(alert, WindowLayer::System);
}

void ShowRemoteConfig()
{
    // A missing value is shown as "No value", so that it can be told from an empty one.
    const std::string environment =
        RemoteConfigHelper::GetStringValue(Vocabulary::REMOTE_CONFIG_ENVIRONMENT_KEY).value_or("No value");
    // The optional keeps a missing count apart from a count of 0, which is shown as "0".
    const std::optional<int64_t> count = RemoteConfigHelper::GetLongValue(Vocabulary::REMOTE_CONFIG_INTER_COUNT_KEY);
    const auto alert = std::make_shared<BaseAlertWindowController>(
        "Remote config message",
        Format("Environment: {0}<br>Inter count: {1}", environment, count ? std::to_string(*count) : "No value"));
    // The alert gets no button of its own here, so the closing button is turned on.
    alert->IsCloseBtnEnable = true;
    WindowsPool::Instance().ShowWindow(alert, WindowLayer::System);
}

void AddWindowCommands(ConsoleCommands& commands, CoreLoop::CoreServices& services)
{
    commands.Add("TestNewRoomPopup", "test new room popup", Action<>(&ShowNewRoom));
    // The template holder is fetched when the command runs, not when it is added.
    commands.Add("TestNewLeaguePopup", "test new league popup",
                 Action<>([&services] { ShowNewLeague(services.TemplateHolder()); }));
    commands.Add("ShowSponsorFX", "Show sponsow fx for selected sponsor",
                 Action<int>([&services](int number) { ShowSponsor(services.PlayerData(), number); }));
    commands.Add("TestStoreRef", "", Action<>(&ShowStoreLink));
    commands.Add("CheckRemoteConfigEnv", "Show popup with remote config environment", Action<>(&ShowRemoteConfig));
    commands.Add("ShowRewardedVideo", "Test rewarded video", Action<>([&services] {
                     // Asks for the video of the practice placement, so that is the placement to
                     // set up for a test.
                     services.AdIntegration().TryShowRewardedVideo(AdIntegration::PlacementId::Practice);
                 }));
    // These commands belong to services that this build has no part of.
    for (const auto& [id, description] : {std::pair("AdDebugger", "Show AppLovin debugger"),
                                          {"GoogleUMP", "Show google ump"},
                                          {"GetFCMToken", "Get token for Firebase message testing"},
                                          {"GetFAToken", "Get firebase auth token for tests"}})
        commands.Add(id, description, Action<>([id = id] { Engine::Log::Plain("{0}: not available", id); }));
}

} // namespace

// These two own the groups. Giving one a new group or resetting it destroys the old group.
std::unique_ptr<ConsoleCommands> ConsoleHelper::_globalCommands;
std::unique_ptr<ConsoleCommands> ConsoleHelper::_metaMenuCommands;

void ConsoleHelper::SetupConsoleGlobalCommmand(CoreLoop::CoreServices& services, PlayerData& playerData)
{
    // The console is set up before the group is added to it at the end, since the group needs a
    // console to go into.
    Director::Instance().SetupConsole(ProjectConfiguration::Instance().UserDebugUIEnable);
    // The previous group is destroyed here, before the new one is added, so the two are never held
    // side by side.
    _globalCommands = std::make_unique<ConsoleCommands>();
    AddThrowCommands(*_globalCommands, playerData);
    AddServerCheats(*_globalCommands, services.NetworkLayer(), playerData);
    AddAccountCommands(*_globalCommands, services);
    AddWindowCommands(*_globalCommands, services);
    // The groups of commands above only fill the object, and this call hands them over together.
    _globalCommands->AddToConsole();
}

void ConsoleHelper::AddMetaMenuCommands(CoreLoop::CoreServices& services, LeaguePromotionModule& leaguePromotion)
{
    // Calling this again without a removal in between replaces the old menu group in the same way
    // as the global one.
    _metaMenuCommands = std::make_unique<ConsoleCommands>();
    // Each run makes a new controller, so no state is left over from the last window.
    _metaMenuCommands->Add("ShowTestReplayWindow", "Show Test Replay Window", Action<>([&services] {
                               WindowsPool::Instance().ShowWindow(std::make_shared<TestReplayController>(services),
                                                                  WindowLayer::Blocker);
                           }));
    // The command calls a method of this very module, so RemoveMetaMenuCommands should run before
    // the module goes away.
    _metaMenuCommands->Add("LeaguePromotion", "Test faked league promotion",
                           Action<>(leaguePromotion, &LeaguePromotionModule::TestShowLeaguePromotion));
    _metaMenuCommands->AddToConsole();
}

// Dropping the group is all there is to the removal. With no group present it does nothing.
void ConsoleHelper::RemoveMetaMenuCommands() { _metaMenuCommands.reset(); }

} // namespace Client

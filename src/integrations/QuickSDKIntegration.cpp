/*
 * Answers the calls of the publisher's SDK on the spot: a call writes its line to the log and runs
 * its callback before it returns. `Init`, `Login` and `ShowPrivacy` take their answer from
 * `Succeeds`, which counts down `FailuresToCome`, while `Logout` succeeds whatever the count.
 * `Setup` comes before the role reports, because `ReportRole` reads the player that it keeps. The
 * console commands run the same methods on the same object, so they share its state.
 */
#include "integrations/QuickSDKIntegration.h"

#include "core/data/PlayerData.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"

namespace Client {

namespace {

/// A call of the SDK that developers can make by hand.
struct SdkCommand {
    const char* Id;
    const char* Call; ///< The name of the SDK's call in the log.
};
// These calls do nothing but write their text to the log; the commands that run real methods are
// added one by one in `AddConsoleCommands`.
constexpr SdkCommand SDK_COMMANDS[] = {
    {"Quick_enteryunKeFu", "cloud customer service"},
    {"Quick_share", "share 这是标题: 这是描述"},
    {"Qiuck_testRoleCreate", "role created, with profession 法师"},
    {"Quick_showToolbar", "toolbar at place 5"},
    {"Quick_hideToolbar", "no toolbar"},
    {"Quick_enterUserCenter", "function 102"},
    {"Quick_openFloatUserCenter", "floating user centre"},
    {"Quick_enterBBS", "function 101"},
    {"Quick_enterCustomer", "function 108"},
    {"Quick_getGoodsInfo", "function 109"},
};

} // namespace

QuickSDKIntegration& QuickSDKIntegration::Instance()
{
    static QuickSDKIntegration instance;
    return instance;
}

void QuickSDKIntegration::Setup(IPlayerData& playerData)
{
    _playerData = &playerData;
    AddConsoleCommands();
}

// Uses up one planned failure with each no. With `FailuresToCome` at 2, `Init` and then `Login`
// fail, and a `ShowPrivacy` after them succeeds.
bool QuickSDKIntegration::Succeeds()
{
    if (FailuresToCome == 0)
        return true;
    --FailuresToCome;
    return false;
}

void QuickSDKIntegration::Init(const Engine::Action<bool>& callback)
{
    const bool isSuccess = Succeeds();
    if (isSuccess)
        Logger::Global().LogInfo("QuickSDK: onInitSuccess");
    else
        Logger::Global().LogWarning("QuickSDK: onInitFailed, msg: {0}", "no network");
    callback(isSuccess);
}

void QuickSDKIntegration::Login(const Engine::Action<bool, const PublisherAccount&>& callback)
{
    // The return keeps the callback to one answer; the failed one carries an empty account.
    if (!Succeeds()) {
        Logger::Global().LogWarning("QuickSDK: onLoginFailed: {0}", "no network");
        callback(false, {});
        return;
    }
    Logger::Global().LogInfo("QuickSDK: onLoginSuccess, uid: {0}, username: {0}", UserId);
    // The one id serves as both the uid and the user name.
    callback(true, {UserId, UserId});
}

void QuickSDKIntegration::Logout(const Engine::Action<>& callback)
{
    Logger::Global().LogInfo("QuickSDK: onLogoutSuccess");
    callback();
}

void QuickSDKIntegration::ShowPrivacy(const Engine::Action<bool>& callback)
{
    const bool isAgreed = Succeeds();
    if (isAgreed)
        Logger::Global().LogInfo("QuickSDK: onPrivaceAgree");
    else
        Logger::Global().LogWarning("QuickSDK: onPrivaceRefuse");
    callback(isAgreed);
}

void QuickSDKIntegration::ReportRole(std::string_view occasion) const
{
    // Before `Setup` there is no player to report, so the call passes in silence.
    if (_playerData)
        Logger::Global().LogInfo("QuickSDK: role {0} {1}, gold {2}", _playerData->Nick().Get(), occasion,
                                 _playerData->CurrenryGold().Get());
}

void QuickSDKIntegration::Exit() const
{
    Logger::Global().LogInfo("QuickSDK: onExitSuccess");
    Engine::App().Quit();
}

void QuickSDKIntegration::AddConsoleCommands()
{
    Console& console = Director::Instance().Console();
    const auto add = [&](const char* id, Engine::Action<> command) {
        console.AddCommand(std::make_shared<ConsoleCommand>(id, "", std::move(command)));
    };
    // The lambda copies the pointer, not the loop's reference. The text is a literal, so it stays
    // valid for as long as the command exists.
    for (const auto& [id, call] : SDK_COMMANDS)
        add(id, [call = call] { Logger::Global().LogInfo("QuickSDK: {0}", call); });
    // The id is read when the command runs, so a `UserId` set after `Setup` shows up here.
    add("Quick_getInfo", [this] {
        const std::string info =
            Engine::Format("QuickSDK: userId: {0}, deviceId: {1}, channelType: {2}", UserId, Engine::Device().Model, 0);
        Logger::Global().LogInfo(info);
        Director::Instance().Console().ShowMessage(info);
    });
    // These commands run with an empty callback, so their result shows in the log. All but the
    // logout also use up a planned failure: with `FailuresToCome` at 1, `Quick_testLogin` fails
    // and the next real login succeeds.
    add("Quick_showPrivacy", [this] { ShowPrivacy({}); });
    add("Quick_testLogin", [this] { Login({}); });
    add("Quick_testLogout", [this] { Logout({}); });
    add("Quick_testInit", [this] { Init({}); });
}

} // namespace Client

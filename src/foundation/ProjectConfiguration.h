#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Text.h"
#include "engine/device/Application.h"
#include "foundation/ClassTransformer.h"
#include "foundation/Logger.h"
#include "model/ControlType.h"
#include "model/Members.h"

enum class DebugMode : int32_t { user = 1, developer = 2 };
enum class BuildEnvironment : int32_t { Development, Release };
/// The store that a build is made for.
enum class BuildStore : int32_t { Ios, Android, Amazon, China, EGS };

/// What was decided when the application was built. In its file each member is an attribute of the same name, except
/// that `VersionToURLAdress` is spelled "VersiontoURLAddress".
struct ConfigurationData {
    ::DebugMode DebugMode = ::DebugMode::developer;
    bool DebugUIEnable = true;
    Logger::LoggingLevel DefaultLoggingLevel = Logger::LoggingLevel::All;
    Logger::StackTraceLevel DefaultStackTraceLevel = Logger::StackTraceLevel::All;
    Engine::Text ServerAdress = "ws://127.0.0.1:7777/ws"; ///< unless the version file names one
    bool UseVersiontoURLAddress = true;
    Engine::Text VersionToURLAdress = "https://localhost/version.json";
    Engine::Text Version = Engine::App().Version; ///< of the client, as the server's lists know it
    Shared::Messages::ControlType ControlType{}; ///< until the player picks one
    Engine::Text QuorIosAppID = "-";
    Engine::Text QuorIosKey = "-";
    Engine::Text QuorIosSecret = "-";
    Engine::Text QuorAndroidAppID = "-";
    Engine::Text QuorAndroidKey = "-";
    Engine::Text QuorAndroidSecret = "-";
    Engine::Text AppsFlayerIOSKey;
    Engine::Text AppsFlayerAndroidKey;
    bool AdjustDevMode = false;
    Engine::Text AdjustIOSKey;
    Engine::Text AdjustAmazonKey;
    Engine::Text AdjustAndroidKey;
    Engine::Text IosAppID;
    Engine::Text AppmetricaKey;
    Engine::Text StoreAdress = "https://localhost/store?id={0}"; ///< the game's page there; {0} is its identifier
    Engine::Text ChatServerAdress = "https://localhost/chat"; ///< invites to the players' own
    Engine::Text SupportAdress = "support@localhost"; ///< takes players' mails
    Engine::Text CloudReporterAdress = "https://localhost/api/records/default.logs"; ///< takes the error reports
    Engine::Text GeoLocationAdress = ""; ///< of the service that knows where the player is; empty for none
    Engine::Text GeoLocationKey = "";
    bool IsTutorialOn = true; ///< off: it counts as finished
    BuildEnvironment Environment = BuildEnvironment::Development;
    ::BuildStore BuildStore = ::BuildStore::Ios;

    MEMBERS(MEMBER(DebugMode), MEMBER(DebugUIEnable), MEMBER(DefaultLoggingLevel), MEMBER(DefaultStackTraceLevel),
            MEMBER(ServerAdress), MEMBER(UseVersiontoURLAddress), MEMBER(VersionToURLAdress), MEMBER(Version),
            MEMBER(ControlType), MEMBER(QuorIosAppID), MEMBER(QuorIosKey), MEMBER(QuorIosSecret),
            MEMBER(QuorAndroidAppID), MEMBER(QuorAndroidKey), MEMBER(QuorAndroidSecret), MEMBER(AppsFlayerIOSKey),
            MEMBER(AppsFlayerAndroidKey), MEMBER(AdjustDevMode), MEMBER(AdjustIOSKey), MEMBER(AdjustAmazonKey),
            MEMBER(AdjustAndroidKey), MEMBER(IosAppID), MEMBER(AppmetricaKey), MEMBER(StoreAdress),
            MEMBER(ChatServerAdress), MEMBER(SupportAdress), MEMBER(CloudReporterAdress), MEMBER(GeoLocationAdress),
            MEMBER(GeoLocationKey), MEMBER(IsTutorialOn), MEMBER(Environment), MEMBER(BuildStore))

    /// Nothing, and an error line, when the file or text cannot be read.
    static std::optional<ConfigurationData> LoadData(const std::string& pathWithFileName);
    static std::optional<ConfigurationData> LoadFromText(std::string_view text);
    static void SaveData(const std::string& path, const ConfigurationData& data);

    static ClassTransformer::Dictionary ToDictionary(const ConfigurationData& data);
    static void ApplyDictionary(const ClassTransformer::Dictionary& dict, ConfigurationData& data);

    friend bool operator==(const ConfigurationData&, const ConfigurationData&) = default;
};

/// The configuration of this run: from "config.xml" in the persistent folder, else from "config" in the built-in
/// content, which must be there at the first use.
class ProjectConfiguration final {
public:
    static constexpr const char* FILE_NAME = "config";
    static constexpr const char* FILE_NAME_WITH_EXTENSION = "config.xml";

    DebugMode UserDebugMode{}; ///< set by the start of the application, later by the player's profile
    bool UserDebugUIEnable = false;
    bool ReviewMode = false; ///< the version file says so

    static ProjectConfiguration& Instance();
    ProjectConfiguration();

    const ConfigurationData& StaticData() const { return _staticData; }

    // For this run, whatever the configuration says.
    void SwitchDeveloperToolsOn();
    void PlayOn(std::string_view serverAddress) { _staticData.ServerAdress = serverAddress; }

    void SaveConfig() const;
    /// Goes back to what was built in, and writes it to the persistent folder.
    void ResaveLocalConfigFromResources();

    /// A service's own logger: errors only for a user, everything for a developer.
    Logger CreateLogger(LogSender sender) const;

private:
    ConfigurationData _staticData;
};

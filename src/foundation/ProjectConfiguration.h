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

/// The settings of a build. In their file each member is an attribute of the same name, except that
/// `VersionToURLAdress` is spelled "VersiontoURLAddress".
struct ConfigurationData {
    ::DebugMode DebugMode = ::DebugMode::developer;
    bool DebugUIEnable = true;
    Logger::LoggingLevel DefaultLoggingLevel = Logger::LoggingLevel::All;
    Logger::StackTraceLevel DefaultStackTraceLevel = Logger::StackTraceLevel::All;
    Engine::Text ServerAdress = "ws://127.0.0.1:7777/ws"; ///< The address counts unless the version file names one.
    bool UseVersiontoURLAddress = true;
    Engine::Text VersionToURLAdress = "https://localhost/version.json";
    Engine::Text Version = Engine::App().Version; ///< The client's version, as the server's lists know it.
    Shared::Messages::ControlType ControlType{}; ///< The choice counts until the player makes one.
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
    /// The game's page in the store, in which {0} stands for the game's identifier.
    Engine::Text StoreAdress = "https://localhost/store?id={0}";
    Engine::Text ChatServerAdress = "https://localhost/chat"; ///< The address that invites to the players' chat.
    /// The game's other pages, which open outside of it.
    Engine::Text FacebookAdress = "https://localhost/facebook";
    Engine::Text InstagramAdress = "https://localhost/instagram";
    Engine::Text GiphyAdress = "https://localhost/giphy";
    Engine::Text FilingRegistryAdress = "https://localhost/registry";
    /// The pages that players agree to. A path without a host leads to the game server.
    Engine::Text PrivacyAdress = "/publisher/privacy";
    Engine::Text AgreementAdress = "/publisher/agreement";
    Engine::Text SupportAdress = "support@localhost"; ///< Players write their mails to this address.
    /// Error reports go to this address.
    Engine::Text CloudReporterAdress = "https://localhost/api/records/default.logs";
    Engine::Text GeoLocationAdress = ""; ///< The service that knows where the player is; empty for none.
    Engine::Text GeoLocationKey = "";
    bool IsTutorialOn = true; ///< A tutorial that is switched off counts as finished.
    BuildEnvironment Environment = BuildEnvironment::Development;
    ::BuildStore BuildStore = ::BuildStore::Ios;

    MEMBERS(MEMBER(DebugMode), MEMBER(DebugUIEnable), MEMBER(DefaultLoggingLevel), MEMBER(DefaultStackTraceLevel),
            MEMBER(ServerAdress), MEMBER(UseVersiontoURLAddress), MEMBER(VersionToURLAdress), MEMBER(Version),
            MEMBER(ControlType), MEMBER(QuorIosAppID), MEMBER(QuorIosKey), MEMBER(QuorIosSecret),
            MEMBER(QuorAndroidAppID), MEMBER(QuorAndroidKey), MEMBER(QuorAndroidSecret), MEMBER(AppsFlayerIOSKey),
            MEMBER(AppsFlayerAndroidKey), MEMBER(AdjustDevMode), MEMBER(AdjustIOSKey), MEMBER(AdjustAmazonKey),
            MEMBER(AdjustAndroidKey), MEMBER(IosAppID), MEMBER(AppmetricaKey), MEMBER(StoreAdress),
            MEMBER(ChatServerAdress), MEMBER(FacebookAdress), MEMBER(InstagramAdress), MEMBER(GiphyAdress),
            MEMBER(FilingRegistryAdress), MEMBER(PrivacyAdress), MEMBER(AgreementAdress), MEMBER(SupportAdress),
            MEMBER(CloudReporterAdress), MEMBER(GeoLocationAdress), MEMBER(GeoLocationKey), MEMBER(IsTutorialOn),
            MEMBER(Environment), MEMBER(BuildStore))

    /// The answer is empty, with an error line, when the file or text cannot be read.
    static std::optional<ConfigurationData> LoadData(const std::string& pathWithFileName);
    static std::optional<ConfigurationData> LoadFromText(std::string_view text);
    static void SaveData(const std::string& path, const ConfigurationData& data);

    static ClassTransformer::Dictionary ToDictionary(const ConfigurationData& data);
    static void ApplyDictionary(const ClassTransformer::Dictionary& dict, ConfigurationData& data);

    friend bool operator==(const ConfigurationData&, const ConfigurationData&) = default;
};

/// The configuration of this run. It comes from "config.xml" in the persistent folder, or else from "config" in the
/// built-in content, which must be there at the first use.
class ProjectConfiguration final {
public:
    static constexpr const char* FILE_NAME = "config";
    static constexpr const char* FILE_NAME_WITH_EXTENSION = "config.xml";

    DebugMode UserDebugMode{}; ///< The start of the application sets the mode, and later the player's profile.
    bool UserDebugUIEnable = false;
    bool ReviewMode = false; ///< The version file sets this.

    static ProjectConfiguration& Instance();
    ProjectConfiguration();

    const ConfigurationData& StaticData() const { return _staticData; }

    // Holds for this run, whatever the configuration says.
    void SwitchDeveloperToolsOn();
    void PlayOn(std::string_view serverAddress) { _staticData.ServerAdress = serverAddress; }

    void SaveConfig() const;
    /// Goes back to what was built in, and writes it to the persistent folder.
    void ResaveLocalConfigFromResources();

    /// Makes a service's own logger, which tells users errors only, and developers everything.
    Logger CreateLogger(LogSender sender) const;

private:
    ConfigurationData _staticData;
};

#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Map.h"
#include "engine/base/TypeName.h"
#include "model/BaseConfig.h"

namespace Network {
class NetworkLayer;
}
namespace Shared::Messages {
struct BaseError;
struct BaseMessage;
struct ConfigAnnounceResponse;
struct ConfigListResponse;
struct ErrorResponse;
} // namespace Shared::Messages

namespace Client {

using Engine::Text;
using Shared::Messages::Configs::BaseConfig;

/// Keeps the server's configs on the phone. After each login it asks which there are, and fetches those whose hash it
/// does not have, or whose file is no longer as it was written. A config is decoded when it is first needed.
class ConfigSystem final : public Engine::Object {
public:
    /// Reads the index of what is on disk. A damaged one counts as none.
    ConfigSystem();

    /// Raised each time when an exchange with the server is complete.
    Engine::Event<> OnConfigSystemInited;
    /// Answers whether the connection may end now, as it does for configs of another major version.
    std::function<bool()> MayDisconnect = [] { return true; };

    /// Starts the exchange anew. Until it is complete there are no configs.
    void Init(Network::NetworkLayer& network);
    bool IsInited() const { return _isInited; }
    /// Answers whether the server has newer configs, which wait for the end of the match.
    bool NeedConfigReload() const { return _needConfigReload; }

    /// Gives any loaded config that is a T, or else the one on disk under T's name, or null.
    template <std::derived_from<BaseConfig> T>
    std::shared_ptr<T> GetOrLoadTypedConfig()
    {
        for (const auto& [name, config] : _configMap)
            if (auto wanted = std::dynamic_pointer_cast<T>(config))
                return wanted;
        return GetOrLoadConfig<T>(Text(Engine::TypeName<T>()));
    }
    template <std::derived_from<BaseConfig> T>
    std::shared_ptr<T> GetOrLoadConfig(const Text& configName)
    {
        const auto config = GetOrLoad(configName);
        auto wanted = std::dynamic_pointer_cast<T>(config);
        if (config && !wanted)
            Forget(configName, "is of another kind");
        return wanted;
    }

    /// Unloads this very object. Whoever holds it may keep it.
    void UnloadConfig(const BaseConfig* config);
    void UnloadAllConfigs() { _configMap.clear(); }

private:
    void HandleConfigAnnounceResponce(const std::shared_ptr<Shared::Messages::ConfigAnnounceResponse>& response);
    void HandleConfigListResponce(const std::shared_ptr<Shared::Messages::ConfigListResponse>& response);
    void HandleErrorResponse(const std::shared_ptr<Shared::Messages::ErrorResponse>& response);
    void HandleConfigVersionChanged(bool isMajorVersionChanged);
    void Send(const std::shared_ptr<Shared::Messages::BaseMessage>& request);
    bool IsUsable(const std::shared_ptr<Shared::Messages::BaseError>& error, bool hasList, const char* what);
    /// Ends the connection: the next login starts over.
    void GiveUp(const std::shared_ptr<Shared::Messages::BaseError>& error, const char* what);
    void ConfigSystemInited();

    std::shared_ptr<BaseConfig> GetOrLoad(const Text& configName);
    /// Drops a config that cannot be read, so that it is fetched again at the next exchange.
    void Forget(const Text& configName, std::string_view reason);
    std::string PathOf(std::string_view configName) const;
    void LoadConfigData();
    /// Writes the index, which names what is on disk.
    void SaveConfigData() const;

    struct ConfigInfo {
        Text Hash; ///< The server's hash. Only the server knows what it is made of.
        std::string Check; ///< A checksum of the bytes on the disk.
    };
    /// Answers whether the file on the disk is still as it was written, and keeps what was read for its first use.
    bool IsStored(const Text& configName, const ConfigInfo& info);
    std::optional<std::string> TakeBytes(const Text& configName);

    const std::string _folder;
    Engine::Map<Text, ConfigInfo> _configData; ///< What is known of each stored config, by its name.
    /// The bytes of configs that the disk did not take. They serve until the game ends.
    Engine::Map<Text, std::string> _unstored;
    /// The bytes that the latest exchange has read or received, until they are decoded.
    Engine::Map<Text, std::string> _undecoded;
    /// The configs that were already decoded since the game began.
    Engine::Map<Text, std::shared_ptr<BaseConfig>> _configMap;
    Engine::Ref<Network::NetworkLayer> _networkLayer;
    int32_t _requestId = 0; ///< The id of the exchange's last request.
    bool _isInited = false;
    bool _needConfigReload = false;
};

} // namespace Client

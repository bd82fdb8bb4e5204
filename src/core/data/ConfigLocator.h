#pragma once

#include <memory>

#include "core/data/ConfigSystem.h"
#include "foundation/Logger.h"

namespace Client {

/// Where everybody gets the game's configs. Give a config back when you are done with it: it then leaves the memory
/// with its last holder.
class ConfigLocator final {
public:
    static void ProvideConfig(ConfigSystem* configSystem) { _configSystem = configSystem; }

    /// Null before the first exchange with the server is complete, and for a config that it did not send.
    template <class T>
    static std::shared_ptr<T> GetTypedConfig()
    {
        if (!IsInited())
            return nullptr;
        auto config = _configSystem->GetOrLoadTypedConfig<T>();
        if (!config)
            Logger::Global().LogError("Coud not find config with type {0}!", Engine::FullTypeName<T>());
        return config;
    }
    template <class T>
    static std::shared_ptr<T> GetConfig(const Text& configName)
    {
        return IsInited() ? _configSystem->GetOrLoadConfig<T>(configName) : nullptr;
    }

    static void UnloadConfig(const Text& configName);
    template <class T>
    static void UnloadConfig(const std::shared_ptr<T>& config)
    {
        if (config && IsProvided())
            _configSystem->UnloadConfig(config.get());
    }

private:
    static bool IsInited();
    static bool IsProvided();

    static ConfigSystem* _configSystem;
};

} // namespace Client

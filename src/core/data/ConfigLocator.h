#pragma once

#include <memory>

#include "core/data/ConfigSystem.h"
#include "foundation/Logger.h"

namespace Client {

/// Everybody gets the game's configs here. A borrowed one leaves the memory with its last holder; the others stay,
/// decoded, for whoever asks next.
class ConfigLocator final {
public:
    static void ProvideConfig(ConfigSystem* configSystem) { _configSystem = configSystem; }

    /// Since the first exchange with the server is complete.
    static bool HasConfigs() { return _configSystem && _configSystem->IsInited(); }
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
    /// Does the same for those who need the config seldom: it gives itself back.
    template <class T>
    static std::shared_ptr<T> BorrowTypedConfig()
    {
        struct Loan {
            std::shared_ptr<T> Config;
            ~Loan()
            {
                if (IsProvided())
                    _configSystem->UnloadConfig(Config.get());
            }
        };
        auto config = GetTypedConfig<T>();
        if (!config)
            return nullptr;
        const std::shared_ptr<Loan> loan(new Loan{config});
        return {loan, config.get()};
    }
    template <class T>
    static std::shared_ptr<T> GetConfig(const Text& configName)
    {
        return IsInited() ? _configSystem->GetOrLoadConfig<T>(configName) : nullptr;
    }

private:
    static bool IsInited();
    static bool IsProvided();

    static ConfigSystem* _configSystem;
};

} // namespace Client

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

    /// Answers whether the first exchange with the server is complete.
    static bool HasConfigs() { return _configSystem && _configSystem->IsInited(); }
    /// Gives a config. It is null when the server did not send it, and before the first exchange is complete.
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
    /// Finds a config like `Get`, for users who need it seldom: it gives itself back when the last of them lets go.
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

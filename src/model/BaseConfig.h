#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <typeinfo>

#include "model/Lookups.h"
#include "model/Members.h"

namespace Shared::Messages::Configs {

/// The side that a config is meant for.
enum class ConfigTarget : int32_t { Shared, ServerOnly, ClientOnly };

struct IConfig {
protected:
    IConfig() = default;
    virtual ~IConfig() = default;
};

/// Game configuration from the server: every config derives straight from here and travels with a code of its own. What
/// a config is made of (rooms, levels, entries) are plain records. Indexes that a config builds from its lists do not
/// travel; whoever loads the config builds them.
struct BaseConfig : IConfig {
    Text PackHash; ///< Never sent to anybody.
    Text Hash = "test"; ///< The hash of the config's content.
    Configs::ConfigTarget ConfigTarget = Configs::ConfigTarget::Shared;

    virtual ~BaseConfig() = default;

    /// Gives "[Type: {full class name}]".
    virtual std::string ToString() const;
    /// Answers whether the config's data are sound.
    virtual bool Validate() const { return true; }

    MEMBERS(MEMBER(Hash), MEMBER(ConfigTarget))
};

/// A config that checks its own consistency, also against other configs.
struct IValidableConfig {
    class IConfigProvider {
    public:
        template <class T>
        std::shared_ptr<const T> GetConfig()
        {
            return std::dynamic_pointer_cast<const T>(Find(typeid(T)));
        }

    protected:
        ~IConfigProvider() = default;
        virtual std::shared_ptr<const BaseConfig> Find(const std::type_info& type) = 0;
    };

    /// Empties the message, then appends a readable text for each problem found.
    virtual bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) = 0;

protected:
    IValidableConfig() = default;
    virtual ~IValidableConfig() = default;
};

/// The version of the whole configuration.
struct ConfigInfo {
    static constexpr const char* CONFIG_INFO_FILE_NAME = "ConfigInfo.txt";

    Text Version;

    MEMBERS(MEMBER(Version))
};

} // namespace Shared::Messages::Configs

// Some features have their configs here.
namespace Orvel::Vesk::Serializer::Prototypes::Messages {

using Shared::Messages::Configs::BaseConfig;

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages

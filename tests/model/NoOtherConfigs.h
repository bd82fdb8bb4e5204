#pragma once

#include "model/BaseConfig.h"

/// Gives no configs. It is for configs whose check looks at nothing but themselves.
struct NoOtherConfigs final : Shared::Messages::Configs::IValidableConfig::IConfigProvider {
    std::shared_ptr<const Shared::Messages::Configs::BaseConfig> Find(const std::type_info&) override
    {
        return nullptr;
    }
};

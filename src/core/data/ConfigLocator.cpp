#include "core/data/ConfigLocator.h"

namespace Client {

ConfigSystem* ConfigLocator::_configSystem = nullptr;

bool ConfigLocator::IsInited()
{
    if (HasConfigs())
        return true;
    Logger::Global().LogWarning("Config system is not inited!");
    return false;
}

bool ConfigLocator::IsProvided()
{
    if (!_configSystem)
        Logger::Global().LogError("Config system is not provided!");
    return _configSystem != nullptr;
}

} // namespace Client

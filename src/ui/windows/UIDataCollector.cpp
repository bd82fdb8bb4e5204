#include "ui/windows/UIDataCollector.h"

#include "engine/device/Files.h"
#include "resources/LoadedAsset.h"

namespace UISystem {

std::shared_ptr<UIDataCollector> UIDataCollector::Default() { return LoadFromContent<UIDataCollector>(DATA_NAME); }

std::string UIDataCollector::GetViewPathForType(std::string_view controllerType) const
{
    for (const PathData& data : _pathes)
        if (data.Type == controllerType)
            return data.Path;
    return {};
}

std::string UIDataCollector::GetViewNameForType(std::string_view controllerType) const
{
    return Engine::FileNameWithoutExtension(GetViewPathForType(controllerType));
}

} // namespace UISystem

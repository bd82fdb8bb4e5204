#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/List.h"
#include "engine/scene/Fields.h"

namespace UISystem {

class BaseController;

/// Which view belongs to which window. The content builder makes the table.
class UIDataCollector final : public Engine::Asset {
public:
    static constexpr const char* DATA_NAME = "UIDataCollector";

    struct PathData {
        std::string Type; ///< of the controller, without its namespace
        std::string Path; ///< of the view's template, whose file is named after the view's class
        FIELDS(FIELD(Type), FIELD(Path))
    };

    /// Null, and a line in the log, when there is none.
    static std::shared_ptr<UIDataCollector> Default();

    // Empty for a window that it does not know.
    std::string GetViewPathForType(std::string_view controllerType) const;
    std::string GetViewNameForType(std::string_view controllerType) const;

    FIELDS(FIELD(_pathes))

private:
    Engine::List<PathData> _pathes;
};

} // namespace UISystem

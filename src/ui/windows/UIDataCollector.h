#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/List.h"
#include "engine/scene/Fields.h"

namespace UISystem {

class BaseController;

/// The table of the views that belong to the windows. The content builder makes it.
class UIDataCollector final : public Engine::Asset {
public:
    static constexpr const char* DATA_NAME = "UIDataCollector";

    struct PathData {
        std::string Type; ///< The type of the controller, without its namespace.
        std::string Path; ///< The path of the view's template, whose file is named after the view's class.
        FIELDS(FIELD(Type), FIELD(Path))
    };

    /// Gives the game's table. When there is none, the answer is null, and the log has a line about it.
    static std::shared_ptr<UIDataCollector> Default();

    // Gives the path of a window's view. The answer is empty for a window that the table does not know.
    std::string GetViewPathForType(std::string_view controllerType) const;
    std::string GetViewNameForType(std::string_view controllerType) const;

    FIELDS(FIELD(_pathes))

private:
    Engine::List<PathData> _pathes;
};

} // namespace UISystem

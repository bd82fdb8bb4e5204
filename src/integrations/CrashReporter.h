#pragma once

#include <string_view>

#include "engine/base/Log.h"
#include "foundation/Logger.h"

namespace Client {

/// What a service that collects crashes is told about the run. There is none: it stands in the log.
class CrashReporter final {
public:
    /// A report ends with so many of the latest lines. Comes before the logger is configured.
    static void KeepLogLines(int count) { Engine::Log::Plain("CrashReporter: keeps {0} log lines", count); }
    static void SetUserMetadata(std::string_view key, std::string_view value)
    {
        Logger::Global().LogInfo("CrashReporter: {0} = {1}", key, value);
    }
};

} // namespace Client

#pragma once

#include <string_view>

#include "engine/base/Log.h"
#include "foundation/Logger.h"

namespace Client {

/// Takes the facts about the run that a service for crashes would want. There is no such service, so they stand in the
/// log.
class CrashReporter final {
public:
    /// Sets how many of the latest lines end a report. It is called before the logger is configured.
    static void KeepLogLines(int count) { Engine::Log::Plain("CrashReporter: keeps {0} log lines", count); }
    static void SetUserMetadata(std::string_view key, std::string_view value)
    {
        Logger::Global().LogInfo("CrashReporter: {0} = {1}", key, value);
    }
};

} // namespace Client

#pragma once

#include <string>
#include <string_view>

#include "engine/base/Format.h"
#include "foundation/Logger.h"

namespace Network {

/// Writes to the game's logger, which belongs to the main thread, from any thread.
class ThreadSafeLogger final {
public:
    template <class... Args>
    static void Log(std::string_view format, const Args&... args)
    {
        Post(&Logger::Log, Engine::Format(format, args...));
    }
    template <class... Args>
    static void LogWarning(std::string_view format, const Args&... args)
    {
        Post(&Logger::LogWarning, Engine::Format(format, args...));
    }

private:
    static void Post(void (Logger::*log)(std::string_view) const, std::string line);
};

} // namespace Network

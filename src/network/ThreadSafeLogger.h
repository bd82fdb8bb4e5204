#pragma once

#include <string>
#include <string_view>

#include "engine/base/Format.h"

namespace Network {

/// Writes to the game's logger, which belongs to the main thread, from any thread.
class ThreadSafeLogger final {
public:
    template <class... Args>
    static void Log(std::string_view format, const Args&... args)
    {
        Post(Engine::Format(format, args...));
    }

private:
    static void Post(std::string line);
};

} // namespace Network

#pragma once

#include <exception>

#include "engine/base/Log.h"

namespace Engine {

/// Runs somebody's callback. An exception is logged and goes no further, so that one broken view stops no other.
template <class Callback>
void Guarded(Callback&& callback)
{
    try {
        callback();
    } catch (const std::exception& exception) {
        Log::Exception(exception);
    } catch (...) {
        Log::Write(LogType::Exception, "Something that is no exception was thrown");
    }
}

} // namespace Engine

#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "engine/base/Action.h"
#include "engine/base/Format.h"

namespace Engine {

/// The kinds of messages, the least severe first.
enum class LogType { Plain, Warning, Assert, Error, Exception };

enum class StackTrace { None, Script };

/// The engine's log. Any thread may write; its settings belong to the main thread.
class Log final {
public:
    /// A listener takes the message, its stack trace (empty unless switched on for the type) and its type.
    using Listener = Action<const std::string&, const std::string&, LogType>;

    template <class... Args>
    static void Plain(std::string_view format, const Args&... arguments)
    {
        Compose(LogType::Plain, format, arguments...);
    }
    template <class... Args>
    static void Warning(std::string_view format, const Args&... arguments)
    {
        Compose(LogType::Warning, format, arguments...);
    }
    template <class... Args>
    static void Error(std::string_view format, const Args&... arguments)
    {
        Compose(LogType::Error, format, arguments...);
    }
    /// Logs the type and the text of an exception that was caught where outside trouble arises.
    static void Exception(const std::exception& exception);
    /// Logs a message as it stands, whatever braces it holds.
    static void Write(LogType type, std::string_view message);

    /// Tells whether messages of a type carry a stack trace.
    static StackTrace StackTraceOf(LogType type);
    static void SetStackTraceOf(LogType type, StackTrace setting);

    /// Gives the least severe type that is let through. Exceptions always are.
    static LogType Filter();
    static void SetFilter(LogType leastSevere);
    static bool LetsThrough(LogType type);

    /// A listener is called on the thread that logged, also for what a listener logs itself.
    static void AddListener(const Listener& listener);
    static void RemoveListener(const Listener& listener);

    /// Sends lines to the sink in place of the console; an empty sink gives the console back. One thread at a time may
    /// call it.
    static void SetSink(Listener sink);

private:
    template <class... Args>
    static void Compose(LogType type, std::string_view format, const Args&... arguments)
    {
        if (!LetsThrough(type))
            return;
        if constexpr (sizeof...(Args) == 0)
            Write(type, format);
        else
            Write(type, Format(format, arguments...));
    }
};

} // namespace Engine

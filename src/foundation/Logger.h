#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Map.h"
#include "engine/base/TypeName.h"

/// The part of a logger that the rules of the game know.
class ILogger {
public:
    virtual void Log(std::string_view message) const = 0;
    virtual void LogError(std::string_view message) const = 0;
    virtual void LogWarning(std::string_view message) const = 0;
    virtual void LogException(const std::exception& exception) const = 0;

protected:
    ~ILogger() = default;
};

/// The name that tags a line: a text, or an object, which is named by its class and outlives the logger.
class LogSender final {
public:
    LogSender() = default;
    LogSender(std::string name)
        : _text(std::move(name))
    {
    }
    LogSender(const char* name)
        : _text(name)
    {
    }
    template <class T>
        requires std::is_class_v<T> && (!std::convertible_to<const T&, std::string_view>)
    LogSender(const T& object)
        : _object(&object)
        , _className([](const void* sender) { return Engine::FullTypeNameOf(*static_cast<const T*>(sender)); })
    {
    }

    bool IsNone() const { return !_object && _text.empty(); }
    /// Gives the text, or the class without its namespaces.
    std::string Name() const;

private:
    std::string _text;
    const void* _object = nullptr;
    std::string (*_className)(const void*) = nullptr;
};

/// Logs by level, tagged with its sender. Main thread only. A level lets through itself and all above it; None is like
/// All.
class Logger final : public ILogger {
public:
    enum class LoggingLevel : int32_t { None = -1, All = 0, Info = 1, Warning = 2, Error = 3 };
    enum class StackTraceLevel : int32_t { None = -1, All = 0, Info = 1, Warning = 2, Error = 3 };
    using TrackedData = Engine::Map<std::string, std::string>;

    /// Gives the logger without a sender, which lets everything through until the start of the application sets it up.
    static Logger& Global();
    static void CreateGlobalLogger(LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel);
    static Logger CreateLocalLogger(LogSender sender, LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel);

    /// These limits hold for all loggers together.
    static void SetCommonMaxLoggingLevel(LoggingLevel level);
    static void SetCommonMaxStackTraceLevel(StackTraceLevel level);

    void UpdateLoggingLevel(LoggingLevel logLevel) { _loggingLevel = logLevel; }
    void UpdateStackTraceLevel(StackTraceLevel level) { _stackTraceLevel = level; }
    bool CanLog(LoggingLevel messageLoggingLevel) const;

    // A bare message is shown in bold, and one with arguments as it is formatted.
    void Log(std::string_view message) const override;
    void LogWarning(std::string_view message) const override;
    void LogError(std::string_view message) const override;
    void LogException(const std::exception& exception) const override;

    template <class... Args>
    void LogInfo(std::string_view message, const Args&... args) const
    {
        LogFormatted(LoggingLevel::Info, message, args...);
    }
    template <class Arg, class... Args>
    void LogWarning(std::string_view message, const Arg& arg, const Args&... args) const
    {
        LogFormatted(LoggingLevel::Warning, message, arg, args...);
    }
    template <class Arg, class... Args>
    void LogError(std::string_view message, const Arg& arg, const Args&... args) const
    {
        LogFormatted(LoggingLevel::Error, message, arg, args...);
    }

    /// Logs an error that is to be followed across many devices.
    void LogAndReportError(std::string_view message, const TrackedData& additionalData = {}) const;

private:
    Logger(LogSender sender, LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel)
        : _sender(std::move(sender))
        , _loggingLevel(loggingLevel)
        , _stackTraceLevel(stackTraceLevel)
    {
    }

    template <class... Args>
    void LogFormatted(LoggingLevel level, std::string_view message, const Args&... args) const
    {
        if (CanLog(level))
            Write(level, Engine::Format(message, args...));
    }
    void LogBold(LoggingLevel level, std::string_view message) const;
    void Write(LoggingLevel level, std::string text) const;

    LogSender _sender;
    LoggingLevel _loggingLevel;
    StackTraceLevel _stackTraceLevel;

    static LoggingLevel CommonMaxLoggingLevel;
    static StackTraceLevel CommonMaxStacktraceLevel;
};

/// Makes the tag of errors that are followed across devices, with data: "[TRACKED][player>7|room>2]: Bad state".
class LoggerSentryExtention final {
public:
    static std::string PrepareMessageForTrackedLog(const Logger::TrackedData& data);
    static bool IsMessageTracked(std::string_view message);
    static std::string GetCleanedUpMessageFromData(std::string_view message);
    static Logger::TrackedData TryGetDataFromMessage(std::string_view message);
};

namespace Debugging {

/// Writes tagged lines for small tools, whatever the levels.
class Logger final {
public:
    static void Log(const LogSender& sender, const Engine::FormatArgument& message)
    {
        Write(Engine::LogType::Plain, sender, message);
    }
    static void LogWarning(const LogSender& sender, const Engine::FormatArgument& message)
    {
        Write(Engine::LogType::Warning, sender, message);
    }
    static void LogError(const LogSender& sender, const Engine::FormatArgument& message)
    {
        Write(Engine::LogType::Error, sender, message);
    }

private:
    static void Write(Engine::LogType type, const LogSender& sender, const Engine::FormatArgument& message);
};

} // namespace Debugging

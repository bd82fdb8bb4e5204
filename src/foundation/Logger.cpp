#include "foundation/Logger.h"

#include <utility>

#include "engine/device/Application.h"

using Engine::LogType;
using Engine::StackTrace;

Logger::LoggingLevel Logger::CommonMaxLoggingLevel = LoggingLevel::All;
Logger::StackTraceLevel Logger::CommonMaxStacktraceLevel = StackTraceLevel::All;

std::string LogSender::Name() const
{
    if (!_object)
        return _text;
    const std::string name = _className(_object);
    return name.substr(name.rfind('.') + 1);
}

Logger& Logger::Global()
{
    static Logger logger({}, LoggingLevel::All, StackTraceLevel::All);
    return logger;
}

void Logger::CreateGlobalLogger(LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel)
{
    Global() = Logger({}, loggingLevel, stackTraceLevel);
}

Logger Logger::CreateLocalLogger(LogSender sender, LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel)
{
    return Logger(std::move(sender), loggingLevel, stackTraceLevel);
}

void Logger::SetCommonMaxLoggingLevel(LoggingLevel level)
{
    Engine::Log::Plain("<i>CommonMaxLoggingLevel will be change from {0} to {1}</i>", CommonMaxLoggingLevel, level);
    CommonMaxLoggingLevel = level;

    const auto setStackTrace = [level](LogType type, LoggingLevel upTo) {
        Engine::Log::SetStackTraceOf(type, level <= upTo ? StackTrace::Script : StackTrace::None);
    };
    setStackTrace(LogType::Error, LoggingLevel::Error);
    setStackTrace(LogType::Warning, LoggingLevel::Warning);
    setStackTrace(LogType::Plain, LoggingLevel::Info);

    switch (level) {
    case LoggingLevel::None:
        break;
    case LoggingLevel::All:
    case LoggingLevel::Info:
        Engine::Log::SetFilter(LogType::Plain);
        break;
    case LoggingLevel::Warning:
        Engine::Log::SetFilter(LogType::Warning);
        break;
    case LoggingLevel::Error:
        Engine::Log::SetFilter(LogType::Assert);
        break;
    }
}

void Logger::SetCommonMaxStackTraceLevel(StackTraceLevel level)
{
    Engine::Log::Plain("<i>CommonMaxStackTraceLevel will be change from {0} to {1}</i>", CommonMaxStacktraceLevel,
                       level);
    CommonMaxStacktraceLevel = level;
}

bool Logger::CanLog(LoggingLevel messageLoggingLevel) const
{
    return messageLoggingLevel >= _loggingLevel && messageLoggingLevel >= CommonMaxLoggingLevel;
}

void Logger::Log(std::string_view message) const { LogBold(LoggingLevel::Info, message); }
void Logger::LogWarning(std::string_view message) const { LogBold(LoggingLevel::Warning, message); }
void Logger::LogError(std::string_view message) const { LogBold(LoggingLevel::Error, message); }

void Logger::LogException(const std::exception& exception) const
{
    LogBold(LoggingLevel::Error, Engine::FullTypeNameOf(exception) + ": " + exception.what());
}

void Logger::LogAndReportError(std::string_view message, const TrackedData& additionalData) const
{
    LogBold(LoggingLevel::Error,
            LoggerSentryExtention::PrepareMessageForTrackedLog(additionalData) + ": " + std::string(message));
}

void Logger::LogBold(LoggingLevel level, std::string_view message) const
{
    if (CanLog(level))
        Write(level, "<b>" + std::string(message) + "</b>");
}

void Logger::Write(LoggingLevel level, std::string text) const
{
    if (!_sender.IsNone())
        text = "<b>[" + _sender.Name() + "]</b><i>" + text + "</i>";
    text += "\nBuildVersion: " + Engine::App().Version;

    const auto stackTraceLevel = static_cast<StackTraceLevel>(level);
    const bool wantsStackTrace = stackTraceLevel >= _stackTraceLevel && stackTraceLevel >= CommonMaxStacktraceLevel;
    const LogType type = level == LoggingLevel::Error ? LogType::Error
        : level == LoggingLevel::Warning              ? LogType::Warning
                                                      : LogType::Plain;
    const StackTrace previous = Engine::Log::StackTraceOf(type);
    Engine::Log::SetStackTraceOf(type, wantsStackTrace ? StackTrace::Script : StackTrace::None);
    Engine::Log::Write(type, text);
    Engine::Log::SetStackTraceOf(type, previous);
}

namespace {

constexpr std::string_view TRACKED = "[TRACKED]";

/// The block of data in a message, by the places of its brackets.
struct DataBlock {
    size_t Open = 0;
    size_t Close = std::string_view::npos;

    explicit DataBlock(std::string_view message)
    {
        const size_t tag = message.find(TRACKED);
        if (tag == std::string_view::npos)
            return;
        Open = tag + TRACKED.size();
        if (Open < message.size() && message[Open] == '[')
            Close = message.find(']', Open + 1);
    }
    explicit operator bool() const { return Close != std::string_view::npos; }
};

} // namespace

std::string LoggerSentryExtention::PrepareMessageForTrackedLog(const Logger::TrackedData& data)
{
    std::string result(TRACKED);
    char separator = '[';
    for (const auto& [key, value] : data) {
        result += separator + key + '>' + value;
        separator = '|';
    }
    if (!data.empty())
        result += ']';
    return result;
}

bool LoggerSentryExtention::IsMessageTracked(std::string_view message)
{
    return message.find(TRACKED) != std::string_view::npos;
}

std::string LoggerSentryExtention::GetCleanedUpMessageFromData(std::string_view message)
{
    std::string result(message);
    const DataBlock block(message);
    if (!block || block.Close + 1 == message.size())
        return result;
    const std::string_view data = message.substr(block.Open, block.Close + 1 - block.Open);
    for (size_t place = 0; (place = result.find(data, place)) != std::string::npos;)
        result.erase(place, data.size());
    return result;
}

Logger::TrackedData LoggerSentryExtention::TryGetDataFromMessage(std::string_view message)
{
    Logger::TrackedData result = Engine::EMPTY;
    const DataBlock block(message);
    if (!block)
        return result;

    std::string key;
    size_t pieces = 0;
    for (size_t from = block.Open + 1; from < block.Close;) {
        const size_t to = std::min(message.find_first_of("|>", from), block.Close);
        const std::string piece(message.substr(from, to - from));
        from = to + 1;
        if (piece.empty())
            continue;
        if (++pieces % 2 == 1)
            key = piece;
        else
            result.Set(key, piece);
    }
    return result;
}

void Debugging::Logger::Write(LogType type, const LogSender& sender, const Engine::FormatArgument& message)
{
    Engine::Log::Write(type, "<b>[" + sender.Name() + "]</b> <i>" + Engine::FormatValue(message) + "</i>");
}

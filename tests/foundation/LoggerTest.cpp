#include "foundation/Logger.h"

#include <stdexcept>

#include <gtest/gtest.h>

#include "tests/foundation/TestLog.h"

using Engine::LogType;
using Engine::StackTrace;
using Level = Logger::LoggingLevel;
using TraceLevel = Logger::StackTraceLevel;

namespace Client {
struct NetworkLayer {
    virtual ~NetworkLayer() = default;
};
struct ThreadedNetworkLayer final : NetworkLayer { };
} // namespace Client

namespace {

class LoggerTest : public testing::Test {
protected:
    ~LoggerTest() override
    {
        Logger::SetCommonMaxLoggingLevel(Level::All);
        Logger::SetCommonMaxStackTraceLevel(TraceLevel::All);
        for (LogType type : {LogType::Plain, LogType::Warning, LogType::Error})
            Engine::Log::SetStackTraceOf(type, StackTrace::None);
    }

    /// Gives the last line up to the version.
    std::string Last() const { return log.Lines.back().Text.substr(0, log.Lines.back().Text.find("\nBuildVersion: ")); }

    TestLog log;
};

} // namespace

TEST_F(LoggerTest, WritesInTheCommonForms)
{
    const Client::ThreadedNetworkLayer layer;
    const Client::NetworkLayer& sender = layer;
    const Logger logger = Logger::CreateLocalLogger(sender, Level::All, TraceLevel::None);
    logger.Log("Connected {0}");
    EXPECT_EQ(Last(), "<b>[ThreadedNetworkLayer]</b><i><b>Connected {0}</b></i>");
    EXPECT_NE(log.Lines.back().Text.find("\nBuildVersion: "), std::string::npos);

    const Logger named = Logger::CreateLocalLogger("Matchmaking", Level::All, TraceLevel::None);
    named.LogInfo("Loaded {0} items", 3);
    EXPECT_EQ(Last(), "<b>[Matchmaking]</b><i>Loaded 3 items</i>");
    named.LogAndReportError("Bad state", {{"player", "7"}, {"room", "2"}});
    EXPECT_EQ(Last(), "<b>[Matchmaking]</b><i><b>[TRACKED][player>7|room>2]: Bad state</b></i>");
    EXPECT_EQ(log.Lines.back().Type, LogType::Error);

    Logger::Global().LogException(std::runtime_error("no line"));
    EXPECT_EQ(Last(), "<b>std.runtime_error: no line</b>");
    Debugging::Logger::LogWarning(layer, 5);
    EXPECT_EQ(log.Lines.back().Text, "<b>[ThreadedNetworkLayer]</b> <i>5</i>");
}

TEST_F(LoggerTest, LetsThroughWhatBothLevelsAllow)
{
    struct Case {
        Level Own, Common;
        const char* Written;
    };
    const Case cases[] = {
        {Level::All, Level::All, "iwe"},     {Level::None, Level::None, "iwe"}, {Level::All, Level::Warning, "we"},
        {Level::Warning, Level::Info, "we"}, {Level::Error, Level::All, "e"},   {Level::Info, Level::Error, "e"},
    };
    for (const Case& testCase : cases) {
        SCOPED_TRACE(Engine::Format("{0} under {1}", testCase.Own, testCase.Common));
        Logger::SetCommonMaxLoggingLevel(testCase.Common);
        const Logger logger = Logger::CreateLocalLogger({}, testCase.Own, TraceLevel::None);
        log.Lines.clear();
        logger.LogInfo("i");
        logger.LogWarning("{0}", "w");
        logger.LogError("{0}", "e");
        std::string written;
        for (const TestLog::Line& line : log.Lines)
            written += line.Text[0];
        EXPECT_EQ(written, testCase.Written);
    }
}

TEST_F(LoggerTest, AddsStackTracesFromTheirOwnLevelOn)
{
    const Logger logger = Logger::CreateLocalLogger({}, Level::All, TraceLevel::Error);
    Engine::Log::SetStackTraceOf(LogType::Warning, StackTrace::Script);
    logger.LogWarning("warning");
    EXPECT_EQ(log.Lines.back().StackTrace, "");
    EXPECT_EQ(Engine::Log::StackTraceOf(LogType::Warning), StackTrace::Script);
    logger.LogError("error");
    EXPECT_NE(log.Lines.back().StackTrace, "");
}

TEST(LoggerSentryExtention, ReadsTheDataOfATrackedMessage)
{
    using Extention = LoggerSentryExtention;
    struct Case {
        const char* Message;
        const char* CleanedUp;
        Logger::TrackedData Data;
    };
    const Case cases[] = {
        {"[TRACKED][a>1|b>2]: x", "[TRACKED]: x", {{"a", "1"}, {"b", "2"}}},
        {"[TRACKED][a>1]", "[TRACKED][a>1]", {{"a", "1"}}},
        {"[TRACKED][]x", "[TRACKED]x", Engine::EMPTY},
        {"[TRACKED][a>1|b]x[a>1|b]", "[TRACKED]x", {{"a", "1"}}},
        {"[TRACKED][a>1", "[TRACKED][a>1", Engine::EMPTY},
        {"[TRACKED]", "[TRACKED]", Engine::EMPTY},
        {"[a>1]x", "[a>1]x", Engine::EMPTY},
    };
    for (const Case& testCase : cases) {
        SCOPED_TRACE(testCase.Message);
        EXPECT_EQ(Extention::GetCleanedUpMessageFromData(testCase.Message), testCase.CleanedUp);
        EXPECT_EQ(Extention::TryGetDataFromMessage(testCase.Message), testCase.Data);
    }
    EXPECT_EQ(Extention::PrepareMessageForTrackedLog({}), "[TRACKED]");
    EXPECT_FALSE(Extention::IsMessageTracked("x"));
}

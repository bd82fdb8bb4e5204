#include "engine/base/Log.h"

#include <gtest/gtest.h>
#include <stdexcept>
#include <thread>
#include <vector>

using namespace Engine;

namespace {

struct LogTest : testing::Test, Object {
    LogTest()
    {
        Log::SetSink([this](const std::string& text, const std::string& trace, LogType type) {
            Lines.push_back({text, trace, type});
        });
    }
    ~LogTest() override
    {
        Log::SetSink(nullptr);
        Log::SetFilter(LogType::Plain);
        Log::SetStackTraceOf(LogType::Error, StackTrace::None);
    }

    struct Line {
        std::string Text;
        std::string Trace;
        LogType Type;
    };
    std::vector<Line> Lines;
};

} // namespace

__attribute__((noinline)) void LogFromHere()
{
    Log::Error("here");
    asm volatile(""); // Without this the call would stand at the very end, and leave no frame behind.
}

TEST_F(LogTest, LetsThroughWhatIsSevereEnough)
{
    constexpr LogType ALL[] = {LogType::Plain, LogType::Warning, LogType::Assert, LogType::Error, LogType::Exception};
    for (const auto& [filter, count] :
         {std::pair{LogType::Plain, 5}, {LogType::Warning, 4}, {LogType::Error, 3}, {LogType::Exception, 1}}) {
        Lines.clear();
        Log::SetFilter(filter);
        for (const LogType type : ALL)
            Log::Write(type, "text");
        EXPECT_EQ(Lines.size(), count) << FormatValue(filter);
    }
}

TEST_F(LogTest, TellsListenersOnTheThreadThatLoggedAlsoOfTheirOwnMessages)
{
    std::vector<std::string> heard;
    std::thread::id thread;
    const Log::Listener listener = [&](const std::string& text, const std::string&, LogType type) {
        heard.push_back(text);
        thread = std::this_thread::get_id();
        if (type == LogType::Error)
            Log::Warning("{0} heard", text);
    };
    Log::AddListener(listener);
    std::thread worker([] { Log::Error("lost {0}", 1); });
    const auto expected = worker.get_id();
    worker.join();
    Log::RemoveListener(listener);
    Log::Error("nobody listens");
    EXPECT_EQ(heard, (std::vector<std::string>{"lost 1", "lost 1 heard"}));
    EXPECT_EQ(thread, expected);
}

TEST_F(LogTest, AnswersToAnswersComeToAnEnd)
{
    int calls = 0;
    const Log::Listener listener = [&](const std::string&, const std::string&, LogType) {
        ++calls;
        Log::Error("again");
    };
    Log::AddListener(listener);
    Log::Error("once");
    Log::RemoveListener(listener);
    EXPECT_GT(calls, 1);
    EXPECT_LT(calls, 100);
}

TEST_F(LogTest, NamesTheCallersWhenAsked)
{
    LogFromHere();
    EXPECT_EQ(Lines.back().Trace, "");
    Log::SetStackTraceOf(LogType::Error, StackTrace::Script);
    LogFromHere();
    EXPECT_TRUE(Lines.back().Trace.starts_with("LogFromHere()\n")) << Lines.back().Trace;
}

TEST_F(LogTest, KeepsBracesAndNamesExceptions)
{
    Log::Error(R"({"a":{0}})");
    EXPECT_EQ(Lines.back().Text, R"({"a":{0}})");
    Log::Exception(std::runtime_error("no {0} lane"));
    EXPECT_EQ(Lines.back().Text, "std.runtime_error: no {0} lane");
}

TEST_F(LogTest, TheConsoleShowsNoMarkup)
{
    Log::SetSink(nullptr);
    testing::internal::CaptureStdout();
    Log::Plain("<b>[Pins]</b><i><color=red>10</color> of List<int></i>");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "[Pins]10 of List<int>\n");
    testing::internal::CaptureStdout();
    Log::Plain("<color=red has no end");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "<color=red has no end\n");
}

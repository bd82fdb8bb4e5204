#pragma once

#include <string>
#include <vector>

#include "engine/base/Log.h"

/// Takes the log away from the console for as long as it lives. The log's settings are those of the start.
class TestLog final {
public:
    struct Line {
        std::string Text;
        std::string StackTrace;
        Engine::LogType Type;
    };

    TestLog()
    {
        Engine::Log::SetFilter(Engine::LogType::Plain);
        Engine::Log::SetSink([this](const std::string& text, const std::string& stackTrace, Engine::LogType type) {
            Lines.push_back({text, stackTrace, type});
        });
    }
    ~TestLog() { Engine::Log::SetSink(nullptr); }

    /// Gives the lines one below the other.
    std::string Text() const
    {
        std::string text;
        for (const Line& line : Lines)
            text += line.Text + '\n';
        return text;
    }

    std::vector<Line> Lines;
};

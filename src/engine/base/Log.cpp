#include "engine/base/Log.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

namespace Engine {

namespace {

constexpr size_t TYPE_COUNT = static_cast<size_t>(LogType::Exception) + 1;
constexpr int MAX_FRAMES = 64;
/// A listener that logs is told of its own message too, and one that answers every message with another must come to an
/// end.
constexpr int MAX_NESTED_MESSAGES = 8;

struct LogState {
    std::array<std::atomic<StackTrace>, TYPE_COUNT> StackTraces{};
    std::atomic<LogType> Filter = LogType::Plain;

    std::mutex ListenersMutex;
    std::shared_ptr<const std::vector<Log::Listener>> Listeners = std::make_shared<std::vector<Log::Listener>>();

    std::recursive_mutex SinkMutex;
    Log::Listener Sink;

    std::mutex NamesMutex;
    std::unordered_map<void*, std::string> FrameNames;
};

/// The state is never destroyed, as objects that die after `main` still log.
LogState& State()
{
    static auto* state = new LogState;
    return *state;
}

size_t Place(LogType type) { return static_cast<size_t>(type); }

bool IsOfTheSystem(std::string_view library) { return library.starts_with("/lib") || library.starts_with("/usr/lib"); }

/// Names the function around a place in the game. The name is empty for the system's libraries beneath it.
const std::string& FrameName(void* frame)
{
    LogState& state = State();
    const std::lock_guard lock(state.NamesMutex);
    // A symbol's name is searched among all of the program's, so it is looked up once for each place that ever logged.
    const auto [found, isNew] = state.FrameNames.try_emplace(frame);
    std::string& name = found->second;
    Dl_info info{};
    if (!isNew || !dladdr(frame, &info) || IsOfTheSystem(info.dli_fname))
        return name;
    if (info.dli_sname) {
        const std::unique_ptr<char, decltype(&std::free)> readable(
            abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), &std::free);
        name = readable ? readable.get() : info.dli_sname;
    } else {
        name = Format("0x{0:x}", reinterpret_cast<uintptr_t>(frame) - reinterpret_cast<uintptr_t>(info.dli_fbase));
    }
    return name;
}

/// Lists the functions that led here, one a line, beginning with the one that logged.
std::string CurrentStackTrace()
{
    void* frames[MAX_FRAMES];
    const int count = backtrace(frames, MAX_FRAMES);
    std::string trace;
    for (int i = 0; i < count; ++i) {
        const std::string& name = FrameName(frames[i]);
        if (!name.empty() && !name.starts_with("Engine::Log::") && !name.starts_with("void Engine::Log::"))
            trace.append(name).append("\n");
    }
    return trace;
}

/// Bold, italic and coloured lines are for the log on the screen.
std::string WithoutMarkup(std::string text)
{
    for (const std::string_view tag : {"<b>", "</b>", "<i>", "</i>", "<color=", "</color>"})
        for (size_t place = 0, end = 0;
             (place = text.find(tag, place)) != text.npos && (end = text.find('>', place)) != text.npos;)
            text.erase(place, end - place + 1);
    return text;
}

void WriteToConsole(const std::string& message, const std::string& stackTrace, LogType type)
{
    const std::string text = WithoutMarkup(message);
    std::string line = type == LogType::Plain ? text : Format("{0}: {1}", type, text);
    line += '\n';
    line += stackTrace;
    // The line is written in one piece, so that lines of several threads stay whole.
    std::fwrite(line.data(), 1, line.size(), type == LogType::Plain ? stdout : stderr);
}

} // namespace

void Log::Exception(const std::exception& exception)
{
    Write(LogType::Exception, Format("{0}: {1}", FullTypeNameOf(exception), exception.what()));
}

void Log::Write(LogType type, std::string_view message)
{
    if (!LetsThrough(type))
        return;
    LogState& state = State();
    const std::string condition(message);
    const std::string stackTrace = StackTraceOf(type) == StackTrace::Script ? CurrentStackTrace() : std::string();
    {
        const std::lock_guard lock(state.SinkMutex);
        if (state.Sink)
            state.Sink(condition, stackTrace, type);
        else
            WriteToConsole(condition, stackTrace, type);
    }

    static thread_local int nested = 0;
    if (nested == MAX_NESTED_MESSAGES)
        return;
    struct Nesting {
        Nesting() { ++nested; }
        ~Nesting() { --nested; }
    } nesting;
    std::unique_lock lock(state.ListenersMutex);
    const auto listeners = state.Listeners;
    lock.unlock();
    for (const Listener& listener : *listeners)
        listener(condition, stackTrace, type);
}

StackTrace Log::StackTraceOf(LogType type) { return State().StackTraces[Place(type)]; }
void Log::SetStackTraceOf(LogType type, StackTrace setting) { State().StackTraces[Place(type)] = setting; }

LogType Log::Filter() { return State().Filter; }
void Log::SetFilter(LogType leastSevere) { State().Filter = leastSevere; }

bool Log::LetsThrough(LogType type)
{
    // A failed assertion is as good as an error, although it ranks below.
    const LogType filter = Filter();
    return type >= (filter == LogType::Error ? LogType::Assert : filter);
}

void Log::AddListener(const Listener& listener)
{
    LogState& state = State();
    const std::lock_guard lock(state.ListenersMutex);
    auto listeners = std::make_shared<std::vector<Listener>>(*state.Listeners);
    listeners->push_back(listener);
    state.Listeners = std::move(listeners);
}

void Log::RemoveListener(const Listener& listener)
{
    LogState& state = State();
    const std::lock_guard lock(state.ListenersMutex);
    auto listeners = std::make_shared<std::vector<Listener>>(*state.Listeners);
    const auto found = std::find(listeners->rbegin(), listeners->rend(), listener);
    if (found != listeners->rend())
        listeners->erase(std::next(found).base());
    state.Listeners = std::move(listeners);
}

void Log::SetSink(Listener sink)
{
    LogState& state = State();
    const std::lock_guard lock(state.SinkMutex);
    state.Sink = std::move(sink);
}

} // namespace Engine

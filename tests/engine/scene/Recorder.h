#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace Engine {

/// The events of the test in their order. Each test begins with none.
inline std::vector<std::string> Events;

/// Gives what happened since the last question, as one line.
inline std::string TakeEvents()
{
    std::string line;
    for (const std::string& event : std::exchange(Events, {}))
        line += (line.empty() ? "" : " ") + event;
    return line;
}

/// Writes down every callback under the name of its object, and lets a test act inside any of them.
class Recorder : public Behaviour {
public:
    std::function<void(const std::string&)> Act;

    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStart() override { Note("start"); }
    void OnFixedUpdate() override { Note("fixed"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnAfterLayout() override { Note("layout"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }
    void OnParentChanged() override { Note("parent"); }
    void OnPause(bool paused) override { Note(paused ? "paused" : "resumed"); }
    void OnFocus(bool focused) override { Note(focused ? "focused" : "unfocused"); }
    void OnQuit() override { Note("quit"); }

private:
    void Note(const std::string& event)
    {
        Events.push_back(Owner()->Name + "." + event);
        if (Act)
            Act(event);
    }
};

/// A world of its own and the lines it logs, for each test.
struct WorldFixture {
    WorldFixture()
    {
        Clock::Reset();
        Events.clear();
        Log::SetSink([this](const std::string& message, const std::string&, LogType) { Logged.push_back(message); });
    }
    ~WorldFixture() { Log::SetSink({}); }

    std::vector<std::string> Logged;
    Engine::World World;
};

} // namespace Engine

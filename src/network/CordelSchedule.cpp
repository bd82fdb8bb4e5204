#include "network/CordelSchedule.h"

#include <algorithm>
#include <mutex>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/base/TimeHelper.h"
#include "engine/scene/World.h"

namespace Network {
namespace {

Engine::Ref<CordelSchedule> instance; ///< The instance belongs to the main thread.

std::mutex postedMutex;
std::thread::id mainThread; ///< A lock guards this value and the next ones.
std::vector<Engine::Action<>> posted;
bool isListening = false;

} // namespace

CordelSchedule* CordelSchedule::Instance()
{
    if (!instance && Engine::World::HasCurrent())
        if (auto* found = Engine::World::Current().FindBehaviour<CordelSchedule>())
            found->Listen();
    return instance.Get();
}

bool CordelSchedule::IsMainClientThread()
{
    const std::lock_guard lock(postedMutex);
    return std::this_thread::get_id() == mainThread;
}

void CordelSchedule::ExecuteInMainThread(Engine::Action<> action)
{
    const std::lock_guard lock(postedMutex);
    if (isListening)
        posted.push_back(std::move(action));
}

void CordelSchedule::ScheduleNextFrameUnique(const Engine::Action<>& action)
{
    if (std::ranges::find(_currentFrameActions, action) == _currentFrameActions.end())
        ScheduleNextFrame(action);
}

void CordelSchedule::UnscheduleNextFrame(const Engine::Action<>& action)
{
    if (const auto found = std::ranges::find(_currentFrameActions, action); found != _currentFrameActions.end())
        _currentFrameActions.erase(found);
}

void CordelSchedule::ClearAllSchedules()
{
    _currentFrameActions.clear();
    GameTimeSchedule.Clear();
    RealTimeSchedule.Clear();
    OnFrame.Clear();
    OnPaused.Clear();
}

void CordelSchedule::Listen()
{
    instance = this;
    const std::lock_guard lock(postedMutex);
    mainThread = std::this_thread::get_id();
    isListening = true;
}

void CordelSchedule::OnDestroyed()
{
    if (instance != this)
        return;
    instance = nullptr;
    // Another scene may bring the next bridge, and what was posted waits for it.
    if (!Engine::World::Current().IsQuitting())
        return;
    std::vector<Engine::Action<>> lost; // These actions are let go of outside the lock.
    const std::lock_guard lock(postedMutex);
    isListening = false;
    lost.swap(posted);
}

void CordelSchedule::OnUpdate()
{
    if (!instance)
        Listen();
    if (instance == this)
        RunPosted();
    RealTimeSchedule.FillCurrentActions(_currentFrameActions, Engine::Clock::Time());
    GameTimeSchedule.FillCurrentActions(_currentFrameActions, TimeHelper::UnixNow());
    // Actions that these ones schedule wait for the next frame.
    _tempActions.swap(_currentFrameActions);
    RunAll(_tempActions);
    try {
        OnFrame.Raise();
    } catch (const std::exception& exception) {
        Engine::Log::Exception(exception);
    }
}

void CordelSchedule::RunPosted()
{
    std::vector<Engine::Action<>> actions;
    {
        const std::lock_guard lock(postedMutex);
        actions.swap(posted);
    }
    RunAll(actions);
}

void CordelSchedule::RunAll(std::vector<Engine::Action<>>& actions)
{
    for (const Engine::Action<>& action : actions) {
        try {
            action();
        } catch (const std::exception& exception) {
            Engine::Log::Exception(exception);
        }
    }
    actions.clear();
}

} // namespace Network

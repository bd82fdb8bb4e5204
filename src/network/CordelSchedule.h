#pragma once

#include <cstdint>
#include <map>
#include <thread>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Behaviour.h"

namespace Network {

/// The bridge to the main thread. Any thread hands it actions, which run on the main thread in order of posting; those
/// posted before the bridge exists are lost. On the main thread it also keeps actions for the next frame and for a
/// time.
class CordelSchedule final : public Engine::Behaviour {
public:
    /// Keeps actions by the time at which they are due. Of those due at one time the latest added runs first.
    template <class T>
    class SortedListOfCallbacks final {
    public:
        void Schedule(Engine::Action<> action, T time) { _schedule.emplace(time, std::move(action)); }
        /// Removes the latest-due equal action.
        void Unschedule(const Engine::Action<>& action)
        {
            for (auto entry = _schedule.begin(); entry != _schedule.end(); ++entry)
                if (entry->second == action) {
                    _schedule.erase(entry);
                    return;
                }
        }
        /// Moves the actions that were due before `now` to the list, earliest first.
        void FillCurrentActions(std::vector<Engine::Action<>>& list, T now)
        {
            while (!_schedule.empty() && std::prev(_schedule.end())->first < now) {
                const auto earliest = std::prev(_schedule.end());
                list.push_back(std::move(earliest->second));
                _schedule.erase(earliest);
            }
        }
        void Clear() { _schedule.clear(); }

    private:
        std::multimap<T, Engine::Action<>, std::greater<T>> _schedule;
    };

    /// Gives the bridge of the loaded scenes, or null. Main thread only.
    static CordelSchedule* Instance();
    static bool IsMainClientThread();
    static void ExecuteInMainThread(Engine::Action<> action);

    void ScheduleNextFrame(Engine::Action<> action) { _currentFrameActions.push_back(std::move(action)); }
    void ScheduleNextFrameUnique(const Engine::Action<>& action);
    void UnscheduleNextFrame(const Engine::Action<>& action);
    void ClearAllSchedules();

    SortedListOfCallbacks<double> RealTimeSchedule; ///< The actions by game time, in seconds.
    SortedListOfCallbacks<int32_t> GameTimeSchedule; ///< The actions by Unix time, in seconds.

    Engine::Event<> OnFrame;
    Engine::Event<bool> OnPaused; ///< The value is also true when the application quits.

    void OnCreated() override { Listen(); }
    void OnUpdate() override;
    void OnPause(bool paused) override { OnPaused.Raise(paused); }
    void OnQuit() override { OnPaused.Raise(true); }
    void OnDestroyed() override;

private:
    void Listen();
    static void RunPosted();
    static void RunAll(std::vector<Engine::Action<>>& actions);

    std::vector<Engine::Action<>> _currentFrameActions;
    std::vector<Engine::Action<>> _tempActions;
};

} // namespace Network

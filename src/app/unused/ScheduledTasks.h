#pragma once

#include <deque>
#include <memory>

#include "core/services/Forward.h"

namespace Client::CoreLoop {

class CoreLoopStateMachine;

/// One step of a queue's work. The task says itself when it has started and when it is done.
class SheduledTask {
public:
    virtual ~SheduledTask() = default;

    bool IsStarted() const { return _isStarted; }
    bool IsDone() const { return _isDone; }

    virtual void Update() { }
    virtual void Start(CoreLoopStateMachine& /*sm*/, PlayerData& /*playerData*/) { _isStarted = true; }
    virtual void ForceDone() { }

protected:
    bool _isStarted = false;
    bool _isDone = false;
};

/// Works through its tasks strictly one after the other.
class SheduledTaskQueue final {
public:
    std::deque<std::shared_ptr<SheduledTask>> tasks;

    void AddTask(std::shared_ptr<SheduledTask> task) { tasks.push_back(std::move(task)); }

    /// Goes on until a task is not done. That task comes first again the next time.
    void Process(CoreLoopStateMachine& sm, PlayerData& playerData)
    {
        while (!tasks.empty()) {
            const auto task = tasks.front();
            if (!task->IsStarted())
                task->Start(sm, playerData);
            if (task->IsStarted())
                task->Update();
            if (!task->IsDone())
                return;
            tasks.pop_front();
        }
    }
};

/// The base of handlers that listen to the network all the time and leave their work to a queue.
class BaseNetworkGlobalHandler {
protected:
    BaseNetworkGlobalHandler(Network::NetworkLayer& /*network*/, PlayerData& playerData, SheduledTaskQueue& taskQueue)
        : _playerData(playerData)
        , _taskQueue(taskQueue)
    {
    }

    PlayerData& _playerData;
    SheduledTaskQueue& _taskQueue;
};

} // namespace Client::CoreLoop

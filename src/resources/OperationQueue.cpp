/*
 * Holds operations in lists by priority and moves them along at each update: it drops those that
 * ended while waiting, starts ready ones while places are free, then updates the running ones. A
 * running operation stands in both the priority lists and the list in progress, and leaves both
 * when it is complete. Failures in a step become cancellations, so one path removes everything.
 */
#include "resources/OperationQueue.h"

#include <algorithm>
#include <exception>

#include "engine/base/Log.h"

namespace {

using Operations = OperationQueue::Operations;

bool Contains(const Operations& operations, const Client::Operation& operation)
{
    return std::ranges::find(operations, &operation, &std::shared_ptr<Client::Operation>::get) != operations.end();
}

bool Erase(Operations& operations, const Client::Operation& operation)
{
    return std::erase_if(operations, [&](const auto& other) { return other.get() == &operation; }) > 0;
}

template <class Step>
void RunOrCancel(Client::Operation& operation, const char* complaint, Step step)
{
    try {
        step();
    } catch (const std::exception& exception) {
        Engine::Log::Error(complaint, operation, exception.what());
        // Cancelling makes the operation complete, so the queue's usual check drops it. Only what
        // derives from std::exception is caught; anything else leaves the update.
        operation.Cancel();
    }
}

} // namespace

void OperationQueue::AddOperation(std::shared_ptr<Client::Operation> op)
{
    const int32_t priority = op->Priority();
    // A missing level is created here. The early return below leaves no empty one behind, since a
    // duplicate can only be found in a level that already has operations.
    Operations& level = _operations[priority];
    if (Contains(level, *op))
        return;
    if (Debug)
        Engine::Log::Plain("OperationQueue {0}: operation added {1} with Priority {2}", Name, op, priority);
    level.push_back(std::move(op));
}

void OperationQueue::AddOperation(const Operations& ops)
{
    for (const auto& op : ops)
        AddOperation(op);
}

void OperationQueue::Update()
{
    // These were cancelled while they waited, or done by somebody else.
    for (const auto& operation : CompleteWithoutPlace())
        Remove(*operation);
    for (const auto& operation : NextToStart()) {
        // An operation that fails is dropped below with the complete ones.
        _operationsInProgress.push_back(operation);
        RunOrCancel(*operation, "Exception during start of operation {0}: {1}", [&] { operation->Start(); });
    }
    // Updating may add operations, and even update this queue again.
    for (const auto& operation : Operations(_operationsInProgress)) {
        if (!operation->IsComplete())
            RunOrCancel(*operation, "Exception during update of operation {0}: {1}", [&] { operation->Update(); });
        // Erase answers false when a nested update has already dropped the operation, and then it
        // is not removed from its level again.
        if (operation->IsComplete() && Erase(_operationsInProgress, *operation))
            Remove(*operation);
    }
}

OperationQueue::Operations OperationQueue::CompleteWithoutPlace() const
{
    // The answer is a list of its own, because the caller removes from the levels while walking
    // through it.
    Operations complete;
    for (const auto& [priority, operations] : _operations)
        for (const auto& operation : operations)
            if (operation->IsComplete() && !Contains(_operationsInProgress, *operation))
                complete.push_back(operation);
    return complete;
}

OperationQueue::Operations OperationQueue::NextToStart() const
{
    Operations next;
    for (const auto& [priority, operations] : _operations) {
        for (const auto& operation : operations) {
            // Those picked so far count as running. With a limit of 3, one running and two picked,
            // 1 + 2 reaches the limit and the search ends.
            if (std::ssize(_operationsInProgress) + std::ssize(next) >= MaxConcurrentOperations)
                return next;
            // An operation that is not ready is passed over, so it does not hold back later ones,
            // even of a higher priority value.
            if (operation->IsReady() && !Contains(_operationsInProgress, *operation))
                next.push_back(operation);
        }
    }
    return next;
}

void OperationQueue::Remove(const Client::Operation& operation)
{
    // Its priority may have changed since it was added.
    for (auto level = _operations.begin(); level != _operations.end(); ++level) {
        if (!Erase(level->second, operation))
            continue;
        if (Debug)
            Engine::Log::Plain("OperationQueue {0}: operation removed {1} in state {2}", Name, operation,
                               operation.State());
        // An empty level must go, or Count would still report it. Erasing ends the use of this
        // iterator, so the loop is left at once.
        if (level->second.empty())
            _operations.erase(level);
        return;
    }
}

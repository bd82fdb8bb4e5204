#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "resources/Operation.h"

/// Runs operations, those of the lowest priority value first and so many at a time, one step an update.
class OperationQueue final {
public:
    using Operations = std::vector<std::shared_ptr<Client::Operation>>;

    explicit OperationQueue(std::string name = "default", bool debug = false)
        : Name(std::move(name))
        , Debug(debug)
    {
    }

    int32_t MaxConcurrentOperations = 1;
    std::string Name;
    bool Debug; ///< logs each operation that comes and goes

    /// It must not be in another queue.
    void AddOperation(std::shared_ptr<Client::Operation> op);
    void AddOperation(const Operations& ops);

    /// Priorities for which something waits or runs: 0 when the queue is empty.
    size_t Count() const { return _operations.size(); }
    const Operations& OperationsInProgress() const { return _operationsInProgress; }

    /// Starts what may start and updates what runs. What throws is logged and cancelled.
    void Update();

private:
    Operations CompleteWithoutPlace() const;
    Operations NextToStart() const;
    void Remove(const Client::Operation& operation);

    std::map<int32_t, Operations> _operations; ///< by priority, also those that run
    Operations _operationsInProgress;
};

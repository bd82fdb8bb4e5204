#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "resources/Operation.h"

/// Runs operations, one step at each update. Those of the lowest priority value go first, and the number that run at
/// one time is limited.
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
    bool Debug; ///< Logs each operation that comes and goes.

    /// The operation must not be in another queue.
    void AddOperation(std::shared_ptr<Client::Operation> op);
    void AddOperation(const Operations& ops);

    /// Counts the priorities for which something waits or runs, so it is 0 when the queue is empty.
    size_t Count() const { return _operations.size(); }
    const Operations& OperationsInProgress() const { return _operationsInProgress; }

    /// Starts the operations that may start, and updates those that run. One that throws is logged and cancelled.
    void Update();

private:
    Operations CompleteWithoutPlace() const;
    Operations NextToStart() const;
    void Remove(const Client::Operation& operation);

    std::map<int32_t, Operations> _operations; ///< The operations by priority, also those that run.
    Operations _operationsInProgress;
};

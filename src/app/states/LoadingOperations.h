#pragma once

#include <memory>
#include <vector>

#include "resources/Operation.h"

namespace Client::CoreLoop {

/// The operations that a loading screen waits for. Scenes among them begin together, once everything is nearly there.
class LoadingOperations final {
public:
    void Add(std::shared_ptr<Operation> operation);
    bool IsEmpty() const { return _operations.empty(); }
    size_t Count() const { return _operations.size(); }

    /// Makes one step, once a frame. The answer is true when there are operations, and all of them were complete before
    /// this step.
    bool Update();
    /// Gives the progress as of the last step, 0 to 1.
    float Progress() const { return _progress; }
    /// Cancels the operations that are still running.
    void Cancel();

private:
    std::vector<std::shared_ptr<Operation>> _operations;
    float _progress = 0.0f;
};

} // namespace Client::CoreLoop

#pragma once

#include <memory>
#include <vector>

#include "resources/Operation.h"

namespace Client::CoreLoop {

/// What a loading screen waits for. Scenes among it begin together, once all is nearly there.
class LoadingOperations final {
public:
    void Add(std::shared_ptr<Operation> operation);
    bool IsEmpty() const { return _operations.empty(); }
    size_t Count() const { return _operations.size(); }

    /// One step a frame. True when there is something, and all of it was complete before this step.
    bool Update();
    /// 0 to 1, as of the last step.
    float Progress() const { return _progress; }
    /// Takes back what is still running.
    void Cancel();

private:
    std::vector<std::shared_ptr<Operation>> _operations;
    float _progress = 0.0f;
};

} // namespace Client::CoreLoop

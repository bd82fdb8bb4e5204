#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"

namespace Client {

enum class OperationState : int32_t { New, Executing, Finished, Cancelled };

/// A piece of loading work. A queue, or whoever shows its progress, starts it when it is ready and then updates it
/// until it is complete: finished or cancelled.
class Operation : public Engine::Object {
public:
    Operation() = default;
    Operation(const Operation&) = delete;
    Operation& operator=(const Operation&) = delete;
    virtual ~Operation() = default;

    /// Raised once, by the first end.
    Engine::Event<Operation&> OnComplete;

    /// The name is the operation's class with a number of its own, unless it was given one.
    const std::string& Name() const;
    void SetName(std::string name) { _name = std::move(name); }
    virtual std::string ToString() const { return Name(); }

    static constexpr int32_t LAST_PRIORITY = INT32_MAX;
    /// Operations with a lower number are started first.
    virtual int32_t Priority() const { return LAST_PRIORITY; }
    /// The progress goes from 0 to 1.
    virtual float Progress() const { return _state == OperationState::Finished ? 1.0f : 0.0f; }

    OperationState State() const { return _state; }
    bool IsComplete() const { return _state == OperationState::Finished || IsCancelled(); }
    bool IsCancelled() const { return _state == OperationState::Cancelled; }
    /// Answers whether the operation is new, and all that it depends on is complete, if only by being cancelled.
    bool IsReady() const;

    /// The operation must not be running yet.
    void AddDependency(std::shared_ptr<Operation> dependency);
    void RemoveDependency(const Operation& dependency);

    void Start();
    /// Does a step of the work; the base has none and finishes.
    virtual void Update() { Finish(); }
    void Cancel() { End(OperationState::Cancelled); }

protected:
    virtual bool SelfReady() const { return _state == OperationState::New; }
    virtual void OnStart() { }
    /// Does nothing unless it is running.
    void Finish();

private:
    void End(OperationState state);

    mutable std::string _name;
    std::vector<std::shared_ptr<Operation>> _dependencies;
    OperationState _state = OperationState::New;
};

} // namespace Client

/*
 * Carries an operation from New through Executing to Finished or Cancelled. Both ends go through
 * End, which changes the state and tells the listeners once, while readiness is worked out from
 * the states of the dependencies.
 */
#include "resources/Operation.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Guarded.h"

namespace Client {

const std::string& Operation::Name() const
{
    static uint32_t lastNumber = 0;
    // The number is taken when the name is first asked for, not at construction, so numbers follow
    // the order of asking.
    if (_name.empty())
        _name = Engine::Format("{0}({1})", Engine::FullTypeNameOf(*this), ++lastNumber);
    return _name;
}

bool Operation::IsReady() const { return SelfReady() && std::ranges::all_of(_dependencies, &Operation::IsComplete); }

void Operation::AddDependency(std::shared_ptr<Operation> dependency)
{
    if (_state == OperationState::Executing)
        throw std::logic_error(
            Engine::Format("Can't add dependency {0} to {1} in {2} state", dependency, *this, _state));
    _dependencies.push_back(std::move(dependency));
}

void Operation::RemoveDependency(const Operation& dependency)
{
    const auto found = std::ranges::find(_dependencies, &dependency, &std::shared_ptr<Operation>::get);
    if (found != _dependencies.end())
        _dependencies.erase(found);
}

void Operation::Start()
{
    if (IsCancelled())
        return;
    _state = OperationState::Executing;
    OnStart();
}

void Operation::Finish()
{
    if (_state == OperationState::Executing)
        End(OperationState::Finished);
}

void Operation::End(OperationState state)
{
    // Cancelling a finished operation still changes its state, but its listeners were told and
    // cleared at the first end.
    const bool wasComplete = IsComplete();
    _state = state;
    if (wasComplete)
        return;
    Engine::Guarded([&] { OnComplete.Raise(*this); });
    OnComplete.Clear();
}

} // namespace Client

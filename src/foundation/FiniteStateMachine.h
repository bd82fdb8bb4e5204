#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/base/Event.h"
#include "engine/base/Map.h"
#include "engine/base/Ref.h"
#include "foundation/Logger.h"

template <class T>
class FiniteStateMachine;

/// One state of a machine whose states are named by the enumeration T.
template <class T>
class IState {
public:
    virtual ~IState() = default;

    virtual FiniteStateMachine<T>* StateMachine() const = 0;
    virtual void SetStateMachine(FiniteStateMachine<T>* stateMachine) = 0;
    /// Makes the state as new: the same object is entered again and again.
    virtual void ReInit() = 0;
    virtual void OnEnter() = 0;
    virtual void Execute(float deltaTime) = 0;
    virtual void OnExit() = 0;
};

/// A state that is handed something before it is entered.
template <class TContext>
class IParametrizedState {
public:
    virtual void SetParameters(TContext parameters) = 0;

protected:
    ~IParametrizedState() = default;
};

/// The usual base of a state. The context is the object that it works for, mostly the owning machine.
template <class TContext, class TType>
class BaseState : public Engine::Object, public IState<TType> {
public:
    explicit BaseState(TContext& context)
        : _context(context)
    {
    }

    FiniteStateMachine<TType>* StateMachine() const override { return _stateMachine; }
    void SetStateMachine(FiniteStateMachine<TType>* stateMachine) override { _stateMachine = stateMachine; }
    void ReInit() override { }
    void OnEnter() override { }
    void Execute(float /*deltaTime*/) override { }
    void OnExit() override { }

protected:
    TContext& _context;
    FiniteStateMachine<TType>* _stateMachine = nullptr;
};

/// Owns one state for each name and leads from one to the next. A state may switch again while it is being entered, and
/// whoever hears of a switch may replace the whole machine.
template <class T>
class FiniteStateMachine : public Engine::Object {
public:
    Engine::Event<T> StateChanged;
    Engine::Event<T, T> StateWillChange; ///< Tells the old and the new state.
    bool IsFrozen = false; ///< Holds back updates, but no switches.
    bool LogEnabled = false;

    FiniteStateMachine()
        : _logger(Logger::CreateLocalLogger(*this, Logger::LoggingLevel::All, Logger::StackTraceLevel::All))
    {
    }
    FiniteStateMachine(const FiniteStateMachine&) = delete;
    FiniteStateMachine& operator=(const FiniteStateMachine&) = delete;
    virtual ~FiniteStateMachine() = default;

    void AddState(T nameOfState, std::unique_ptr<IState<T>> newState)
    {
        newState->SetStateMachine(this);
        if (!_states.Add(nameOfState, std::move(newState)))
            throw std::invalid_argument(
                Engine::Format("An item with the same key has already been added. Key: {0}", nameOfState));
    }

    /// Gives the registered state, or null and an error line.
    IState<T>* GetState(T stateType) const
    {
        const auto* state = _states.Find(stateType);
        if (state && *state)
            return state->get();
        _logger.LogError("FiniteStateMachine.GetState: fsm {0} don't have state with name: {1}",
                         Engine::FullTypeNameOf(*this), stateType);
        return nullptr;
    }

    virtual IState<T>* CurrentState() const { return _currentState; }
    T CurrentStateType() const { return _currentStateType; }

    /// Enters the first state, without an event and without `ReInit`.
    virtual void SetStartState(T startState)
    {
        const auto* state = _states.Find(startState);
        if (!state)
            throw std::out_of_range(
                Engine::Format("The given key '{0}' was not present in the dictionary.", startState));
        _currentState = state->get();
        _currentStateType = startState;
        _currentState->OnEnter();
    }

    /// Does nothing when the state is the current one, unless it is forced.
    virtual void SwitchState(T nextStateType, bool force = false)
    {
        if (nextStateType == _currentStateType && !force)
            return;
        IState<T>* nextState = GetState(nextStateType);
        if (!nextState)
            return;

        const Engine::Ref self(*this);
        if (_currentState)
            _currentState->OnExit();
        if (self)
            StateWillChange.Raise(_currentStateType, nextStateType);
        if (!self)
            return;
        _currentState = nextState;
        _currentState->ReInit(); // The machine still has the old state's name here.
        _currentStateType = nextStateType;
        if (LogEnabled)
            _logger.LogInfo("<b>{0}: Transition -> {1}</b>", Engine::FullTypeNameOf(*this), nextStateType);
        EnterCurrentState();
    }

    /// The next state must be an `IParametrizedState` of exactly this type.
    template <class TContext>
    void SwitchStateWithParameters(T nextStateType, const TContext& parameters, bool force = false)
    {
        SwitchParametrized(nextStateType, Parameters<TContext>(parameters), force);
    }

    virtual void Execute(float deltaState)
    {
        if (!IsFrozen && _currentState)
            _currentState->Execute(deltaState);
    }

protected:
    /// Parameters of any type on their way to a state.
    class IParameters {
    public:
        /// The answer is false when the state takes none of this type.
        virtual bool SetOn(IState<T>& state) const = 0;
        virtual std::string ToString() const = 0;

    protected:
        ~IParameters() = default;
    };

    /// Every switch with parameters comes through here. A machine can add its own work around it.
    virtual void SwitchParametrized(T nextStateType, const IParameters& parameters, bool force)
    {
        if (nextStateType == _currentStateType && !force) {
            if (LogEnabled)
                _logger.LogWarning(Engine::Format("Trying switch to same state, switch disabled {0}", nextStateType));
            return;
        }
        IState<T>* nextState = GetState(nextStateType);
        if (!nextState)
            return;

        const Engine::Ref self(*this);
        if (_currentState)
            _currentState->OnExit();
        if (!self)
            return;
        const T oldStateType = _currentStateType;
        StateWillChange.Raise(oldStateType, nextStateType);
        if (!self)
            return;
        _currentStateType = nextStateType;
        _currentState = nextState;
        _currentState->ReInit();
        if (!parameters.SetOn(*nextState))
            throw std::invalid_argument(
                "SwitchStateWithParameters with null argument. Possibly missing base class generic param");
        if (LogEnabled)
            _logger.LogInfo("<b>{0}: Transition {1} -> {2} ({3})</b>", Engine::FullTypeNameOf(*this), oldStateType,
                            nextStateType, parameters);
        EnterCurrentState();
    }

private:
    template <class TContext>
    class Parameters final : public IParameters {
    public:
        explicit Parameters(const TContext& value)
            : _value(value)
        {
        }

        bool SetOn(IState<T>& state) const override
        {
            auto* parametrized = dynamic_cast<IParametrizedState<TContext>*>(&state);
            if (parametrized)
                parametrized->SetParameters(_value);
            return parametrized != nullptr;
        }
        std::string ToString() const override
        {
            if constexpr (requires { _value->ToString(); })
                return _value ? std::string(_value->ToString()) : std::string();
            else if constexpr (std::is_class_v<TContext> && !requires { _value.ToString(); })
                return Engine::FullTypeName<TContext>();
            else
                return Engine::FormatValue(_value);
        }

    private:
        const TContext& _value;
    };

    void EnterCurrentState()
    {
        const Engine::Ref self(*this);
        _currentState->OnEnter();
        if (self)
            StateChanged.Raise(_currentStateType);
    }

    Engine::Map<T, std::unique_ptr<IState<T>>> _states;
    IState<T>* _currentState = nullptr;
    T _currentStateType{};
    Logger _logger;
};

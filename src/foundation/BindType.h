#pragma once

#include <concepts>
#include <type_traits>
#include <utility>

#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"

template <class T>
using ValueChangedDelegate = Engine::Action<const T&>;
/// A callback that gets the new and the previous value.
template <class T>
using ValueChangedDelegateWithPrevValue = Engine::Action<const T&, const T&>;

/// The read side of an observable value, which a module hands out to those who show it.
template <class T>
class IReadOnlyBindType : public Engine::Object {
public:
    virtual const T& Get() const = 0;
    /// Gives the value before the last change.
    virtual const T& GetPrev() const = 0;

    /// Calls the callback at every change from now on and, unless it is silent, once at this moment.
    virtual void Bind(ValueChangedDelegate<T> callback, bool silent = false) const = 0;
    /// Takes back the latest binding of this callback.
    virtual void Detach(const ValueChangedDelegate<T>& callback) const = 0;
    virtual void Bind(ValueChangedDelegateWithPrevValue<T> callback, bool silent = false) const = 0;
    virtual void Detach(const ValueChangedDelegateWithPrevValue<T>& callback) const = 0;

protected:
    ~IReadOnlyBindType() = default;
};

/// An observable value. Callbacks run in the order in which they were bound, those with the previous value last.
template <class T>
class BindType final : public IReadOnlyBindType<T> {
public:
    BindType() = default;
    BindType(const BindType&) = delete;
    BindType& operator=(const BindType&) = delete;

    const T& Value() const { return _value; }
    const T& Get() const override { return _value; }
    const T& GetPrev() const override { return _prevValue; }
    operator const T&() const { return _value; }

    /// Setting an equal value does nothing unless it is forced.
    void Set(T value, bool forced = false)
    {
        if (!forced && IsSame(_value, value))
            return;
        _prevValue = std::exchange(_value, value);

        // The window that owns this value may close, and take it along, because of the change.
        const Engine::Ref<const BindType> alive(this);
        _valueChanged.Raise(value);
        if (alive)
            RaiseWithPrevValue();
    }

    void Bind(ValueChangedDelegate<T> callback, bool silent = false) const override
    {
        _valueChanged.Add(callback);
        if (!silent)
            callback(T(_value));
    }
    void Detach(const ValueChangedDelegate<T>& callback) const override { _valueChanged.Remove(callback); }

    void Bind(ValueChangedDelegateWithPrevValue<T> callback, bool silent = false) const override
    {
        _valueChangedWithPrevValue.Add(callback);
        if (!silent)
            callback(T(_value), T(_prevValue));
    }
    void Detach(const ValueChangedDelegateWithPrevValue<T>& callback) const override
    {
        _valueChangedWithPrevValue.Remove(callback);
    }

    /// Callbacks with the previous value stay bound.
    void DetachAll() { _valueChanged.Clear(); }

private:
    static bool IsSame(const T& current, const T& value)
    {
        if constexpr (std::floating_point<T>)
            return current == value || (current != current && value != value);
        else if constexpr (requires {
                               typename T::value_type;
                               current.IsAbsent();
                           })
            return false; // A list or map that is set always counts as another one, whatever it holds.
        else if constexpr (requires { current.IsAbsent(); })
            return !current.IsAbsent() && current == value;
        else if constexpr (requires { current == nullptr; })
            return current != nullptr && current == value;
        else if constexpr (requires { current.has_value(); })
            return current.has_value() && current == value;
        else if constexpr (std::equality_comparable<T>)
            return current == value;
        else
            return false;
    }

    void RaiseWithPrevValue()
    {
        if (_valueChangedWithPrevValue.Empty())
            return;
        const T value = _value;
        const T prevValue = _prevValue;
        _valueChangedWithPrevValue.Raise(value, prevValue);
    }

    T _value{};
    T _prevValue{};
    mutable Engine::Event<const T&> _valueChanged;
    mutable Engine::Event<const T&, const T&> _valueChangedWithPrevValue;
};

/// Binds the callback until the subscriptions are cleared: what a window shows, from its opening to its closing.
template <class T>
void Bind(Engine::Subscriptions& subscriptions, const IReadOnlyBindType<T>& value,
          std::type_identity_t<ValueChangedDelegate<T>> callback, bool silent = false)
{
    subscriptions.OnClear([value = Engine::Ref(&value), callback] {
        if (value)
            value->Detach(callback);
    });
    value.Bind(std::move(callback), silent);
}

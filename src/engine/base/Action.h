#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <cstring>
#include <type_traits>
#include <utility>

#include "engine/base/Object.h"

namespace Engine {

/// The part of a callback that does not depend on what it takes and gives, so that lists of callbacks are one code for
/// all.
class AnyDelegate {
public:
    /// Answers whether a function was given, though its target may be gone.
    explicit operator bool() const { return _call != nullptr; }
    /// Answers whether a call reaches the function: there is one, and its target lives.
    bool Alive() const { return _call && (!_life.Get() || _life.Get()->Alive()); }

    /// Gives the target's identity, also after its death. It is null for a free function and for a closure.
    const Object* Target() const { return _target; }
    bool TargetIs(const Object* target) const { return _target == target; }

    bool IsSame(const AnyDelegate& other) const
    {
        return _call == other._call && _object == other._object && _life.Get() == other._life.Get()
            && _function == other._function;
    }

protected:
    using AnyFunction = void (*)();

    AnyFunction _call = nullptr; ///< The function takes these very data, and then what the callback takes.
    LifeHandle _life; ///< The life of the target, or the closure itself.
    const Object* _target = nullptr;
    void* _object = nullptr;
    std::array<std::byte, 2 * sizeof(void*)> _function{};

    template <class Signature>
    friend class Delegate;
};

/// A callback with identity. Made of a target and a member function, it equals any other made of the same two, and does
/// nothing once the target died. Made of a free function it equals others of that function; made of a closure it equals
/// only copies of itself. Neither has a target.
template <class Signature>
class Delegate;

template <class R, class... Args>
class Delegate<R(Args...)> : public AnyDelegate {
public:
    Delegate() = default;
    Delegate(std::nullptr_t) { }

    template <class T, class C, class Result, class... Parameters>
        requires std::derived_from<T, Object> && std::derived_from<T, C>
        && std::is_invocable_r_v<R, Result (C::*)(Parameters...), C&, Args...>
    Delegate(T& target, Result (C::*function)(Parameters...))
    {
        Bind<C>(target, static_cast<C*>(&target), function);
    }

    template <class T, class C, class Result, class... Parameters>
        requires std::derived_from<T, Object> && std::derived_from<T, C>
        && std::is_invocable_r_v<R, Result (C::*)(Parameters...) const, const C&, Args...>
    Delegate(const T& target, Result (C::*function)(Parameters...) const)
    {
        Bind<const C>(target, const_cast<C*>(static_cast<const C*>(&target)), function);
    }

    template <class F>
        requires(!std::same_as<std::remove_cvref_t<F>, Delegate>) && std::is_invocable_r_v<R, std::decay_t<F>&, Args...>
    Delegate(F&& function)
    {
        using Function = std::decay_t<F>;
        if constexpr (std::is_pointer_v<Function>) {
            const Function pointer = function;
            if (!pointer)
                return;
            std::memcpy(_function.data(), &pointer, sizeof pointer);
            SetCaller(&CallFree<Function>);
        } else {
            auto* closure = new Closure<Function>(std::forward<F>(function));
            _life = LifeHandle(closure);
            _object = &closure->Call;
            SetCaller([](const AnyDelegate& self, Args... args) -> R {
                return static_cast<R>((*static_cast<Function*>(self._object))(std::forward<Args>(args)...));
            });
        }
    }

    /// Calls the function. The answer is the result's default when there is none or its target is gone.
    R operator()(Args... args) const { return Call(*this, std::forward<Args>(args)...); }
    /// Calls a callback that is kept without its type. It must have been a callback of this one.
    static R Call(const AnyDelegate& self, Args... args)
    {
        if (!self.Alive())
            return R();
        return reinterpret_cast<Caller>(self._call)(self, std::forward<Args>(args)...);
    }

    friend bool operator==(const Delegate& a, const Delegate& b) { return a.IsSame(b); }

private:
    using Caller = R (*)(const AnyDelegate&, Args...);

    template <class F>
    struct Closure final : LifeToken {
        explicit Closure(auto&& function)
            : Call(std::forward<decltype(function)>(function))
        {
        }
        F Call;
    };

    // Each type of function has one caller, whose address is part of the callback's identity.
    template <class Function>
    static R CallFree(const AnyDelegate& self, Args... args)
    {
        Function called;
        std::memcpy(&called, self._function.data(), sizeof called);
        return static_cast<R>(called(std::forward<Args>(args)...));
    }

    template <class C, class Function>
    static R CallMember(const AnyDelegate& self, Args... args)
    {
        Function called;
        std::memcpy(&called, self._function.data(), sizeof called);
        return static_cast<R>((static_cast<C*>(self._object)->*called)(std::forward<Args>(args)...));
    }

    template <class C, class Function>
    void Bind(const Object& target, void* object, Function function)
    {
        static_assert(sizeof function <= sizeof _function);
        _life = target.Life();
        _target = &target;
        _object = object;
        std::memcpy(_function.data(), &function, sizeof function);
        SetCaller(&CallMember<C, Function>);
    }

    void SetCaller(Caller caller) { _call = reinterpret_cast<AnyFunction>(caller); }
};

/// The usual callback, which returns nothing.
template <class... Args>
using Action = Delegate<void(Args...)>;

} // namespace Engine

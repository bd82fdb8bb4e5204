/*
 * Pairs a raw pointer with the counted life token of its object. The token outlives the object, so
 * a `Ref` can ask it at any time, yet the `Ref` does not keep the object alive.
 */
#pragma once

#include <cassert>
#include <cstddef>
#include <functional>

#include "engine/base/Object.h"

namespace Engine {

/// A checked handle to a scene object, behaviour or other `Object`. It reads as none once that was destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    Ref(T* object)
        : _object(object)
        , _life(object ? object->Life() : LifeHandle())
    {
    }
    Ref(T& object)
        : Ref(&object)
    {
    }
    // Going through `Get` turns a dead reference into an empty one.
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other)
        : Ref(other.Get())
    {
    }

    T* Get() const { return _life.Alive() ? _object : nullptr; }
    explicit operator bool() const { return _life.Alive(); }
    T* operator->() const
    {
        assert(_life.Alive());
        return _object;
    }
    T& operator*() const
    {
        assert(_life.Alive());
        return *_object;
    }

    // A destroyed target compares as null, so two dead references are equal whatever they pointed
    // at.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    T* _object = nullptr;
    LifeHandle _life;
};

} // namespace Engine

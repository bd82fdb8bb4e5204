#pragma once

#include <atomic>
#include <cstdint>
#include <type_traits>
#include <utility>

namespace Engine {

/// The shared block behind callbacks and references. It outlives its object for as long as anyone asks.
class LifeToken {
public:
    LifeToken() = default;
    LifeToken(const LifeToken&) = delete;
    LifeToken& operator=(const LifeToken&) = delete;
    virtual ~LifeToken() = default;

    void Retain() { _holders.fetch_add(1, std::memory_order_relaxed); }
    void Release()
    {
        if (_holders.fetch_sub(1, std::memory_order_acq_rel) == 1)
            delete this;
    }
    bool Alive() const { return _alive.load(std::memory_order_acquire); }
    void End() { _alive.store(false, std::memory_order_release); }

private:
    std::atomic<uint32_t> _holders{0};
    std::atomic<bool> _alive{true};
};

/// A counted pointer to a `LifeToken`.
class LifeHandle {
public:
    LifeHandle() = default;
    explicit LifeHandle(LifeToken* token)
        : _token(token)
    {
        Retain();
    }
    LifeHandle(const LifeHandle& other)
        : _token(other._token)
    {
        Retain();
    }
    LifeHandle(LifeHandle&& other) noexcept
        : _token(std::exchange(other._token, nullptr))
    {
    }
    LifeHandle& operator=(LifeHandle other) noexcept
    {
        std::swap(_token, other._token);
        return *this;
    }
    ~LifeHandle()
    {
        if (_token)
            _token->Release();
    }

    LifeToken* Get() const { return _token; }
    bool Alive() const { return _token && _token->Alive(); }

private:
    void Retain()
    {
        if (_token)
            _token->Retain();
    }

    LifeToken* _token = nullptr;
};

/// The base of everything that a callback may target or a `Ref` may point at. It costs one pointer. The first callback
/// or `Ref` to an object is made on the thread that owns the object.
class Object {
public:
    /// Gives the token that tells when this object died.
    const LifeHandle& Life() const
    {
        if (!_life.Get())
            _life = LifeHandle(new LifeToken);
        return _life;
    }

protected:
    Object() = default;
    // A copy lives a life of its own.
    Object(const Object&) noexcept { }
    Object& operator=(const Object&) noexcept { return *this; }
    ~Object() { EndLife(); }

    /// Ends the object for others: from here on callbacks do nothing and references read none, although the memory may
    /// still be held.
    void EndLife()
    {
        if (_life.Get())
            _life.Get()->End();
    }

private:
    mutable LifeHandle _life;
};

} // namespace Engine

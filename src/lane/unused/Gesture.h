#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/ui/Input.h"
#include "engine/ui/PointerEvents.h"

namespace Gameplay {

enum class GestureType { None, Meta, Tap, LongPress };

/// Hears what gestures tell; each kind of gesture has a handler of its own. Places are pixels of the screen, and the
/// camera is that of the canvas.
class IGestureHandler {
public:
    virtual ~IGestureHandler() = default;
};
class ITapGestureHandler : public virtual IGestureHandler {
public:
    virtual void OnTap(Engine::Vector2 position, Engine::BaseCamera* camera) = 0;
};
class ILongPressGestureHandler : public virtual IGestureHandler {
public:
    virtual void OnLongPress(Engine::Vector2 position, Engine::BaseCamera* camera) = 0;
};
/// Hears of the whole life of a touch.
class IMetaGestureHandler : public virtual IGestureHandler {
public:
    virtual void OnTouchBegan(Engine::Vector2 position, Engine::BaseCamera* camera) = 0;
    virtual void OnTouchMoved(Engine::Vector2 position, Engine::BaseCamera* camera) = 0;
    virtual void OnTouchEnded(Engine::Vector2 position, Engine::BaseCamera* camera) = 0;
    virtual void OnTouchCanceled(Engine::Vector2 position, Engine::BaseCamera* camera) = 0;
};

constexpr int INVALID_TOUCH_ID = -100;

/// A finger that a gesture follows.
struct PointerData {
    int id = INVALID_TOUCH_ID; ///< The id of no finger at all.
    Engine::Vector2 startPosition;
    Engine::Vector2 prevPosition;
    Engine::Vector2 currentPosition;
    double startTime = 0.0; ///< The game's time when the touch began.
    float touchTime = 0.0f; ///< The seconds that the finger was held so far.
    Engine::Ref<Engine::BaseCamera> camera;

    /// Answers whether the finger has moved in this frame or the last one.
    bool Moved() const { return _moveSemaphore > 0; }
    void Tick() { _moveSemaphore -= _moveSemaphore > 0; }
    void MoveTick() { _moveSemaphore = 2; }

private:
    int _moveSemaphore = 0;
};

/// Watches the fingers on a `GestureController` and tells its handler what they mean.
class Gesture {
public:
    const GestureType Type;
    bool Active = true;

    explicit Gesture(GestureType type)
        : Type(type)
    {
        SetMaxTouchCount(1);
    }
    Gesture(const Gesture&) = delete;
    Gesture& operator=(const Gesture&) = delete;
    virtual ~Gesture() = default;

    virtual IGestureHandler* Handler() const = 0;
    /// Sets the handler, or none for null. Throws `std::bad_cast` when the handler is for another kind of gesture.
    virtual void SetHandler(IGestureHandler* handler) = 0;

    int MaxTouchCount() const { return static_cast<int>(_pointers.size()); }
    /// Limits the number of fingers. Fingers that are followed already stay so, as far as there is room.
    void SetMaxTouchCount(int count);

    void PointerDown(const Engine::PointerEvent& event);
    void PointerMoved(const Engine::PointerEvent& event);
    void PointerUp(const Engine::PointerEvent& event);
    /// Follows the fingers, once a frame. When no finger can be there any more, all that are followed are cancelled.
    void Update(float deltaTime, bool canUpdate);
    virtual void OnCancel();
    /// Lets go of all fingers without telling the handler.
    void Reset();

protected:
    virtual void OnPointerDown(const PointerData&) { }
    virtual void OnPointerMoved(const PointerData&) { }
    virtual void OnPointerUp(const PointerData&) { }
    virtual void OnPointerCanceled(const PointerData&) { }
    virtual void OnUpdate() { }
    virtual void OnPointerDataReset() { }
    /// Answers whether there is room for one more finger.
    virtual bool TryAddPointer(int id);
    virtual bool TryRemovePointer(int id);

    template <class Function>
    void ForEachPointer(const Function& function)
    {
        for (size_t i = 0; i < _pointers.size(); ++i)
            if (_pointers[i].id != INVALID_TOUCH_ID)
                function(_pointers[i]);
    }

private:
    PointerData* Find(int id);

    std::vector<PointerData> _pointers;
};

/// The common part of all kinds of gestures: a handler with an interface of their own.
template <class THandler, GestureType TYPE>
class HandledGesture : public Gesture {
public:
    explicit HandledGesture(THandler* handler)
        : Gesture(TYPE)
        , _handler(handler)
    {
    }

    IGestureHandler* Handler() const override { return _handler; }
    void SetHandler(IGestureHandler* handler) override
    {
        _handler = handler ? &dynamic_cast<THandler&>(*handler) : nullptr;
    }

protected:
    using Report = void (THandler::*)(Engine::Vector2, Engine::BaseCamera*);

    void Tell(Report report, Engine::Vector2 position, Engine::BaseCamera* camera = nullptr)
    {
        if (Active)
            TellAlways(report, position, camera);
    }
    void TellAlways(Report report, Engine::Vector2 position, Engine::BaseCamera* camera = nullptr)
    {
        if (_handler)
            (_handler->*report)(position, camera);
    }

private:
    THandler* _handler;
};

/// A short touch that is lifted near where it began.
class TapGesture : public HandledGesture<ITapGestureHandler, GestureType::Tap> {
public:
    float TapTime; ///< The seconds that a tap may take.

    /// Takes a radius in pixels, within which the finger must be lifted.
    TapGesture(ITapGestureHandler* handler, float tapTime, float failZoneRadius = 16.0f)
        : HandledGesture(handler)
        , TapTime(tapTime)
        , _failZoneSqrRadius(failZoneRadius * failZoneRadius)
    {
    }

protected:
    void OnPointerUp(const PointerData& pointer) override;

private:
    float _failZoneSqrRadius;
};

class LongPressGesture final : public HandledGesture<ILongPressGestureHandler, GestureType::LongPress> {
public:
    float PressTime; ///< seconds

    LongPressGesture(ILongPressGestureHandler* handler, float pressTime)
        : HandledGesture(handler)
        , PressTime(pressTime)
    {
    }

private:
    void OnPointerDown(const PointerData& pointer) override { _handledPointers.push_back(pointer.id); }
    void OnPointerUp(const PointerData& pointer) override { std::erase(_handledPointers, pointer.id); }
    void OnPointerDataReset() override { _handledPointers.clear(); }
    void OnUpdate() override;

    std::vector<int> _handledPointers; ///< The fingers whose long press was not told yet.
};

class MetaGesture : public HandledGesture<IMetaGestureHandler, GestureType::Meta> {
public:
    using HandledGesture::HandledGesture;

protected:
    void OnPointerDown(const PointerData& pointer) override;
    void OnPointerMoved(const PointerData& pointer) override;
    void OnPointerUp(const PointerData& pointer) override;
    void OnPointerCanceled(const PointerData& pointer) override;
    /// Tells also of fingers that rest, even when the gesture is switched off.
    void OnUpdate() override;
};

/// Takes four keys in place of a finger.
class KeyboardMetaGesture final : public MetaGesture {
public:
    enum class Keys { Letters, Arrows };

    KeyboardMetaGesture(IMetaGestureHandler* handler, float power, Keys keys)
        : MetaGesture(handler)
        , _power(power)
        , _keys(keys)
    {
    }

private:
    bool TryAddPointer(int) override { return false; }
    void OnUpdate() override;
    void OnCancel() override;
    Engine::Vector2 Direction() const;

    float _power; ///< The keys move the finger so far.
    Keys _keys;
    bool _isMoved = false;
};

class KeyboardTapGesture final : public TapGesture {
public:
    explicit KeyboardTapGesture(ITapGestureHandler* handler, Engine::Key tapKeyCode = Engine::Key::Space)
        : TapGesture(handler, 0.0f)
        , _tapKeyCode(tapKeyCode)
    {
    }

private:
    bool TryAddPointer(int) override { return false; }
    void OnUpdate() override;

    Engine::Key _tapKeyCode;
};

} // namespace Gameplay

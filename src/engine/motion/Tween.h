#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Curve.h"
#include "engine/base/Easing.h"
#include "engine/base/Ref.h"

namespace Engine {

/// What follows on a loop: the same again, or the way back.
enum class LoopKind { Restart, ThereAndBack };

/// A change that takes game time. It starts by itself, unless it is paused or put into a timeline: in the frame that
/// made it everything is seen at its start, and moves from the next one on. It runs on when its objects are switched
/// off, and stops without a word when they are destroyed.
///
///     MoveTo(object, place, 0.4f)->SetEase(Ease::OutBack).OnCompleted({*this, &View::OnArrived});
///
/// Whoever keeps the pointer can play it again at any time; nobody needs to keep it while it plays.
class Tween : public std::enable_shared_from_this<Tween> {
public:
    Tween(const Tween&) = delete;
    Tween& operator=(const Tween&) = delete;
    virtual ~Tween() = default;

    // --- How it runs; not for timelines, which run evenly

    /// `overshoot` is the number of flashes for `Ease::Flash`. Without a word it is `Ease::OutQuad`.
    Tween& SetEase(Ease ease, float overshoot = EASE_OVERSHOOT);
    Tween& SetEase(Curve curve);
    /// Asked in every step for the share of the way, which may lie beyond 0 and 1.
    Tween& SetEase(std::function<float(float elapsed, float seconds)> share);

    // --- For both

    /// Before the first loop.
    Tween& SetDelay(float seconds);
    /// Below 0: for ever.
    Tween& SetLoops(int count, LoopKind kind = LoopKind::Restart);
    /// One more object whose end is the end of this.
    Tween& SetOwner(const Object& owner);

    // Each replaces the callback before. They may start, change and stop anything, also this.
    /// The share of its time that has passed, after each step.
    Tween& OnUpdated(Action<float> callback);
    /// Once each time that it reaches its end.
    Tween& OnCompleted(Action<> callback);
    /// When it came back to its start by `Rewind` or backwards.
    Tween& OnRewound(Action<> callback);

    // --- Playing

    Tween& Play();
    /// Within the current loop.
    Tween& PlayBackwards();
    Tween& Pause();
    /// Back to the start, with all values as they were there, and on again after the delay.
    void Restart();
    /// Back to the start, paused.
    void Rewind();
    /// To the end at once. What is told on the way is told now. Without an end it does nothing.
    void Complete();
    /// Never plays again, and tells nothing.
    void Kill();

    bool IsPlaying() const { return _isPlaying; }
    bool IsCompleted() const { return _isCompleted; }
    /// Seconds with all loops, without the delay; infinite for ever.
    float Duration() const;
    float Elapsed() const { return static_cast<float>(_loop) * LoopSeconds() + _time; }

protected:
    Tween() = default;

    /// Has it start with the next frame.
    static void Begin(const std::shared_ptr<Tween>& tween);

    /// Seconds of one loop.
    virtual float LoopSeconds() const = 0;
    /// Goes from one time of a loop to another, forward or back.
    virtual void Travel(float from, float to) = 0;
    /// One of its objects was destroyed: it ends without a word.
    virtual bool HasLostOwner() const;

    /// The share of the way at a time.
    float ShareAt(float elapsed, float seconds) const;

private:
    friend class Timeline;
    friend class TweenRunner;

    void Step(float seconds);
    void GoForward(float seconds);
    void GoBack(float seconds);
    void GoToStart();
    /// Has everything be as it was at an earlier time, and tells nobody.
    void ReturnTo(float elapsed);
    /// On the way back of a loop its time runs backwards.
    void TravelInLoop(float from, float to);
    bool IsWayBack() const { return _loopKind == LoopKind::ThereAndBack && _loop % 2 == 1; }
    bool HasEnd() const { return _loops >= 0; }

    std::function<float(float, float)> _share;
    std::vector<Ref<const Object>> _owners;
    Action<float> _updated;
    Action<> _completed;
    Action<> _rewound;

    float _delay = 0.0f;
    int _loops = 1;
    LoopKind _loopKind = LoopKind::Restart;

    int _loop = 0;
    float _time = 0.0f; ///< in this loop
    int _starts = 0; ///< how often it was put back, for those who are in the middle of something
    float _delayLeft = 0.0f;
    int64_t _startFrame = 0; ///< in which it only shows its start
    bool _hasBegun = false;
    bool _isPlaying = false;
    bool _isBackwards = false;
    bool _isCompleted = false;
    bool _isKilled = false;
    bool _isRunByWorld = false; ///< else by a timeline, or by nobody
};

/// One value on its way from where it is when this starts to another.
template <class T>
class ValueTween final : public Tween {
public:
    using Read = Delegate<T()>;
    using Write = Action<T>;
    using Tween::Begin;

    ValueTween(Read read, Write write, T to, float seconds)
        : _read(std::move(read))
        , _write(std::move(write))
        , _to(to)
        , _seconds(seconds)
    {
    }

    /// From here, wherever the value is when it starts.
    ValueTween& From(T from)
    {
        _from = from;
        _hasFrom = true;
        return *this;
    }
    ValueTween& To(T to)
    {
        _to = to;
        _isRelative = false;
        return *this;
    }
    /// By as much as was given, from where it starts.
    ValueTween& Relative()
    {
        _isRelative = true;
        return *this;
    }

private:
    float LoopSeconds() const override { return _seconds; }
    bool HasLostOwner() const override { return !_write.Alive() || Tween::HasLostOwner(); }
    void Travel(float /*from*/, float to) override
    {
        if (!_hasFrom)
            From(_read());
        const T end = _isRelative ? _from + _to : _to;
        const float share = ShareAt(to, _seconds);
        // An ease that arrives shall give the very value that was asked for.
        _write(share == 1.0f ? end : _from + (end - _from) * share);
    }

    Read _read;
    Write _write;
    T _from{};
    T _to;
    float _seconds;
    bool _hasFrom = false;
    bool _isRelative = false;
};

/// Any value of anything: `ChangeTo<float>({*image, &Image::Alpha}, {*image, &Image::SetAlpha}, 0.0f, 0.2f)`.
template <class T>
std::shared_ptr<ValueTween<T>> ChangeTo(std::type_identity_t<Delegate<T()>> read, std::type_identity_t<Action<T>> write,
                                        std::type_identity_t<T> to, float seconds)
{
    auto tween = std::make_shared<ValueTween<T>>(std::move(read), std::move(write), to, seconds);
    tween->Begin(tween);
    return tween;
}

/// Changes, waits and calls at their times. It may be made longer at any time, and may hold other timelines.
class Timeline final : public Tween {
public:
    static std::shared_ptr<Timeline> Make();

    /// After all that is there.
    Timeline& Append(Tween& tween) { return Insert(LoopSeconds(), tween); }
    /// Together with the one that was added last.
    Timeline& Join(Tween& tween) { return Insert(_latest, tween); }
    Timeline& Insert(float at, Tween& tween);
    Timeline& Append(const std::shared_ptr<Tween>& tween) { return Append(*tween); }
    Timeline& Join(const std::shared_ptr<Tween>& tween) { return Join(*tween); }
    Timeline& Insert(float at, const std::shared_ptr<Tween>& tween) { return Insert(at, *tween); }

    Timeline& AppendWait(float seconds);
    Timeline& AppendCall(Action<> callback) { return InsertCall(LoopSeconds(), std::move(callback)); }
    Timeline& InsertCall(float at, Action<> callback);

    /// Seconds so far, without its own delay and loops.
    float Length() const { return _seconds; }

private:
    struct Item {
        float At;
        std::shared_ptr<Tween> Inner; ///< or a callback
        Action<> Callback;
        bool IsDone = false;

        float End() const { return Inner && Inner->HasEnd() ? At + Inner->Duration() : At; }
    };

    float LoopSeconds() const override { return _seconds; }
    void Travel(float from, float to) override;
    void TravelBack(float to);
    /// Has everything be as it is at this time, which is no earlier than the last one.
    void Reach(float time);
    Timeline& Add(Item item, float seconds);

    std::vector<Item> _items; ///< by time, then in order of adding
    float _seconds = 0.0f;
    float _latest = 0.0f; ///< when the one that was added last begins
};

} // namespace Engine

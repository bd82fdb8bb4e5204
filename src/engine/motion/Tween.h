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

/// Says whether a loop is followed by the same again, or by the way back.
enum class LoopKind { Restart, ThereAndBack };

/// A change that takes game time. It starts by itself, unless it is paused or put into a timeline: in the frame that
/// made it everything is seen at its start, and moves from the next one on. It runs on when its objects are switched
/// off, and stops without a word when they are destroyed.
///
///     MoveTo(object, place, 0.4f)->SetEase(Ease::OutBack).OnCompleted({*this, &View::OnArrived});
///
/// A kept pointer can play it again at any time, but nobody needs to keep one while it plays.
class Tween : public std::enable_shared_from_this<Tween> {
public:
    Tween(const Tween&) = delete;
    Tween& operator=(const Tween&) = delete;
    virtual ~Tween() = default;

    // --- How a change runs (timelines run evenly, and take none of these)

    /// Sets the ease, which is `Ease::OutQuad` by default. `overshoot` is the number of flashes for `Ease::Flash`.
    Tween& SetEase(Ease ease, float overshoot = EASE_OVERSHOOT);
    Tween& SetEase(Curve curve);
    /// Sets a function that is asked in every step for the share of the way, which may lie beyond 0 and 1.
    Tween& SetEase(std::function<float(float elapsed, float seconds)> share);

    // --- Settings for changes and timelines

    /// Sets a delay before the first loop.
    Tween& SetDelay(float seconds);
    /// Sets the number of loops. Below 0 they go on for ever.
    Tween& SetLoops(int count, LoopKind kind = LoopKind::Restart);
    /// Adds an object whose end is the end of this tween as well.
    Tween& SetOwner(const Object& owner);

    // Each of these replaces the callback before. Callbacks may start, change and stop anything, also this tween.
    /// Tells the share of the tween's time that has passed, after each step.
    Tween& OnUpdated(Action<float> callback);
    /// Tells each time that the tween reaches its end.
    Tween& OnCompleted(Action<> callback);
    /// Tells when the tween came back to its start by `Rewind` or backwards.
    Tween& OnRewound(Action<> callback);

    // --- Playing

    Tween& Play();
    /// Plays back to the start of the current loop.
    Tween& PlayBackwards();
    Tween& Pause();
    /// Goes back to the start, with all values as they were there, and on again after the delay.
    void Restart();
    /// Goes back to the start and pauses.
    void Rewind();
    /// Goes to the end at once, and calls the callbacks of the way now. A tween without an end does nothing.
    void Complete();
    /// Ends the tween for good, and tells nobody.
    void Kill();

    bool IsPlaying() const { return _isPlaying; }
    bool IsCompleted() const { return _isCompleted; }
    /// Gives the seconds of all loops, without the delay. They are infinite for a tween that goes on for ever.
    float Duration() const;
    float Elapsed() const { return static_cast<float>(_loop) * LoopSeconds() + _time; }

protected:
    Tween() = default;

    /// Starts a tween with the next frame.
    static void Begin(const std::shared_ptr<Tween>& tween);

    /// Gives the seconds of one loop.
    virtual float LoopSeconds() const = 0;
    /// Goes from one time of a loop to another, forward or back.
    virtual void Travel(float from, float to) = 0;
    /// Answers whether one of the tween's objects was destroyed. The tween then ends without a word.
    virtual bool HasLostOwner() const;

    /// Gives the share of the way at a time.
    float ShareAt(float elapsed, float seconds) const;

private:
    friend class Timeline;
    friend class TweenRunner;

    void Step(float seconds);
    void GoForward(float seconds);
    void GoBack(float seconds);
    void GoToStart();
    /// Sets everything as it was at an earlier time, and tells nobody.
    void ReturnTo(float elapsed);
    /// Moves within a loop. On the way back of a loop time runs backwards.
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
    float _time = 0.0f; ///< The time in this loop.
    int _starts = 0; ///< Counts how often the tween was put back, so that a step can see that it happened meanwhile.
    float _delayLeft = 0.0f;
    int64_t _startFrame = 0; ///< In this frame the tween only shows its start.
    bool _hasBegun = false;
    bool _isPlaying = false;
    bool _isBackwards = false;
    bool _isCompleted = false;
    bool _isKilled = false;
    bool _isRunByWorld = false; ///< The world runs the tween by itself. Otherwise a timeline does, or nobody.
};

/// Changes one value, from where it is when the tween starts, to another.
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

    /// Sets the value to start from, wherever the present one is when the tween starts.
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
    /// Changes the value by the given amount, from where it starts.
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
        // An ease that arrives gives the very value that was asked for.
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

/// Changes any value of anything: `ChangeTo<float>({*image, &Image::Alpha}, {*image, &Image::SetAlpha}, 0.0f, 0.2f)`.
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

    /// Adds a tween after all that is there.
    Timeline& Append(Tween& tween) { return Insert(LoopSeconds(), tween); }
    /// Adds a tween that begins together with the one that was added last.
    Timeline& Join(Tween& tween) { return Insert(_latest, tween); }
    Timeline& Insert(float at, Tween& tween);
    Timeline& Append(const std::shared_ptr<Tween>& tween) { return Append(*tween); }
    Timeline& Join(const std::shared_ptr<Tween>& tween) { return Join(*tween); }
    Timeline& Insert(float at, const std::shared_ptr<Tween>& tween) { return Insert(at, *tween); }

    Timeline& AppendWait(float seconds);
    Timeline& AppendCall(Action<> callback) { return InsertCall(LoopSeconds(), std::move(callback)); }
    Timeline& InsertCall(float at, Action<> callback);

    /// Gives the seconds so far, without the timeline's own delay and loops.
    float Length() const { return _seconds; }

private:
    struct Item {
        float At;
        std::shared_ptr<Tween> Inner; ///< The tween, or null for a callback.
        Action<> Callback;
        bool IsDone = false;

        float End() const { return Inner && Inner->HasEnd() ? At + Inner->Duration() : At; }
    };

    float LoopSeconds() const override { return _seconds; }
    void Travel(float from, float to) override;
    void TravelBack(float to);
    /// Sets everything as it is at this time, which is no earlier than the last one.
    void Reach(float time);
    Timeline& Add(Item item, float seconds);

    std::vector<Item> _items; ///< The items are sorted by time, then in order of adding.
    float _seconds = 0.0f;
    float _latest = 0.0f; ///< The item that was added last begins at this time.
};

} // namespace Engine

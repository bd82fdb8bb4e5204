/*
 * Runs tweens through delay, loops and callbacks, and timelines that drive other tweens. Step
 * takes a frame's time and passes it to GoForward or GoBack, which cut it at the borders of loops
 * and give each piece to Travel, where a value is written or a timeline moves its items. A
 * timeline skips Step and calls GoForward, Complete, ReturnTo or GoToStart on its inner tweens
 * itself. Callbacks may restart or kill a tween in the middle of this, so the code checks _starts
 * and _isKilled after them.
 */
#include "engine/motion/Tween.h"

#include <algorithm>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/motion/TweenRunner.h"

namespace Engine {

namespace {

/// Stands for a time beyond any other, from which the way to the new time always leads back.
constexpr float FROM_ANYWHERE = std::numeric_limits<float>::infinity();

/// Calls a copy of the callback, as a callback may replace itself while it runs.
template <class... Args>
void Tell(Action<Args...> callback, Args... args)
{
    callback(args...);
}

} // namespace

// --- How it runs

Tween& Tween::SetEase(Ease ease, float overshoot)
{
    // A change of no length counts as arrived, which also avoids a division by 0.
    _share = [function = FunctionOf(ease), overshoot](float elapsed, float seconds) {
        return function(seconds > 0.0f ? elapsed / seconds : 1.0f, overshoot);
    };
    return *this;
}

Tween& Tween::SetEase(Curve curve)
{
    _share = [curve = std::move(curve)](float elapsed, float seconds) {
        return curve.Evaluate(seconds > 0.0f ? elapsed / seconds : 1.0f);
    };
    return *this;
}

Tween& Tween::SetEase(std::function<float(float, float)> share)
{
    _share = std::move(share);
    return *this;
}

float Tween::ShareAt(float elapsed, float seconds) const
{
    if (_share)
        return _share(elapsed, seconds);
    return Evaluate(Ease::OutQuad, seconds > 0.0f ? elapsed / seconds : 1.0f);
}

Tween& Tween::SetDelay(float seconds)
{
    // _delay is kept for restarts, while _delayLeft is what Step counts down.
    _delay = _delayLeft = seconds;
    return *this;
}

Tween& Tween::SetLoops(int count, LoopKind kind)
{
    _loops = count;
    _loopKind = kind;
    return *this;
}

Tween& Tween::SetOwner(const Object& owner)
{
    _owners.emplace_back(owner);
    return *this;
}

Tween& Tween::OnUpdated(Action<float> callback)
{
    _updated = std::move(callback);
    return *this;
}

Tween& Tween::OnCompleted(Action<> callback)
{
    _completed = std::move(callback);
    return *this;
}

Tween& Tween::OnRewound(Action<> callback)
{
    _rewound = std::move(callback);
    return *this;
}

float Tween::Duration() const
{
    // Three loops of 0.5 seconds give 1.5.
    return HasEnd() ? LoopSeconds() * static_cast<float>(_loops) : std::numeric_limits<float>::infinity();
}

bool Tween::HasLostOwner() const
{
    return std::ranges::any_of(_owners, [](const Ref<const Object>& owner) { return !owner; });
}

// --- Playing

void Tween::Begin(const std::shared_ptr<Tween>& tween) { tween->Play(); }

Tween& Tween::Play()
{
    // A completed tween must first be put back by Restart, Rewind or PlayBackwards.
    if (_isKilled || _isCompleted)
        return *this;
    _isBackwards = false;
    // Only a tween that stood still gets a new start frame. Calling Play on a running one costs it
    // no time.
    if (!std::exchange(_isPlaying, true))
        _startFrame = Clock::FrameCount();
    // The tween must already belong to a shared pointer here, so it cannot be begun in its
    // constructor.
    if (!std::exchange(_isRunByWorld, true))
        TweenRunner::Current().Add(shared_from_this());
    return *this;
}

Tween& Tween::PlayBackwards()
{
    if (!_hasBegun || _isKilled)
        return *this;
    // The order matters: Play refuses a completed tween, and itself sets the direction to forward.
    _isCompleted = false;
    Play();
    _isBackwards = true;
    return *this;
}

Tween& Tween::Pause()
{
    _isPlaying = false;
    return *this;
}

void Tween::GoToStart()
{
    // A tween that never began has changed nothing, so there is nothing to put back.
    if (_hasBegun)
        Travel(FROM_ANYWHERE, 0.0f);
    _loop = 0;
    _time = 0.0f;
    _delayLeft = _delay;
    _isCompleted = false;
    // Tells a GoForward or Travel that is still running further up the stack to give up.
    ++_starts;
}

void Tween::ReturnTo(float elapsed)
{
    const float seconds = LoopSeconds();
    // An elapsed time right at the end of the last loop would count as one loop more, so the
    // present loop is the limit. With two loops of 0.5 and 1.0 elapsed, it stays in loop 1 at 0.5.
    _loop = seconds > 0.0f ? std::min(static_cast<int>(elapsed / seconds), _loop) : 0;
    _time = elapsed - static_cast<float>(_loop) * seconds;
    _isCompleted = false;
    Travel(FROM_ANYWHERE, IsWayBack() ? seconds - _time : _time);
}

void Tween::Restart()
{
    const auto self = shared_from_this(); // A callback may let go of the last pointer to this tween.
    if (HasLostOwner())
        return Kill();
    GoToStart();
    // Pausing first makes Play take a new start frame, even if the tween was running.
    Pause().Play();
}

void Tween::Rewind()
{
    const auto self = shared_from_this();
    if (HasLostOwner())
        return Kill();
    // This is asked before GoToStart clears the time. A tween already at its start tells nobody.
    const bool wasAway = _hasBegun && Elapsed() > 0.0f;
    GoToStart();
    Pause();
    if (wasAway)
        Tell(_rewound);
}

void Tween::Complete()
{
    const auto self = shared_from_this();
    if (HasLostOwner())
        return Kill();
    if (_isKilled || _isCompleted || !HasEnd())
        return;
    _delayLeft = 0.0f;
    // Endless time carries it through all remaining loops, which is why a tween without an end was
    // turned away above.
    GoForward(std::numeric_limits<float>::infinity());
}

void Tween::Kill()
{
    // Only flags change, so a callback may call this while the tween is in the middle of a step.
    _isKilled = true;
    _isPlaying = false;
}

void Tween::Step(float seconds)
{
    const auto self = shared_from_this();
    if (HasLostOwner())
        return Kill();
    if (_startFrame == Clock::FrameCount())
        seconds = 0.0f; // In this frame the value is already seen where it starts.
    if (_isBackwards)
        return GoBack(seconds);
    // What the delay does not use goes into the change: with 0.05 left, a step of 0.08 moves it by
    // 0.03.
    const float waited = std::min(_delayLeft, seconds);
    _delayLeft -= waited;
    if (_delayLeft <= 0.0f)
        GoForward(seconds - waited);
}

void Tween::TravelInLoop(float from, float to)
{
    const float seconds = LoopSeconds();
    // In a loop of 1 second, going from 0.2 to 0.3 on the way back travels from 0.8 to 0.7.
    IsWayBack() ? Travel(seconds - from, seconds - to) : Travel(from, to);
}

void Tween::GoForward(float seconds)
{
    _hasBegun = true;
    const int start = _starts;
    while (true) {
        const float loopSeconds = LoopSeconds();
        // With loops of 0.5, a time of 0.4 and a step of 0.25, this round takes 0.1 and leaves
        // 0.15 for the next loop.
        const float next = std::min(_time + seconds, loopSeconds);
        seconds -= next - _time;
        TravelInLoop(std::exchange(_time, next), next);
        if (_isKilled || _starts != start)
            return; // One of the tween's own callbacks ended or restarted it.
        const bool isLast = HasEnd() && _loop + 1 >= _loops;
        _isCompleted = isLast && next >= loopSeconds;
        // Loops of no length take one round a step, as they would use up no time and never end
        // here.
        if (next < loopSeconds || isLast || loopSeconds <= 0.0f)
            break;
        ++_loop;
        _time = 0.0f;
        // Puts a timeline's items back, so that they run again in the next loop. There and back
        // goes on from where it is.
        if (_loopKind == LoopKind::Restart)
            Travel(loopSeconds, 0.0f);
    }
    // This comes before the callbacks, so that one which restarts the tween is not overruled.
    if (_isCompleted)
        _isPlaying = false;
    Tell(_updated, HasEnd() && Duration() > 0.0f ? Elapsed() / Duration() : 1.0f);
    if (_isCompleted && _starts == start)
        Tell(_completed);
}

void Tween::GoBack(float seconds)
{
    const float next = std::max(_time - seconds, 0.0f);
    TravelInLoop(std::exchange(_time, next), next);
    // The way back ends at the start of the present loop, not of the first one.
    const bool isRewound = next == 0.0f;
    if (isRewound)
        _isPlaying = false;
    Tell(_updated, Duration() > 0.0f ? Elapsed() / Duration() : 0.0f);
    if (isRewound)
        Tell(_rewound);
}

// --- Timelines

std::shared_ptr<Timeline> Timeline::Make()
{
    const auto timeline = std::make_shared<Timeline>();
    Begin(timeline);
    return timeline;
}

Timeline& Timeline::Insert(float at, Tween& tween)
{
    tween._isRunByWorld = false;
    tween._isPlaying = false;
    // The delay becomes part of the item's place: inserted at 1 with a delay of 0.5, the tween
    // begins at 1.5. It must be set before this call.
    at += std::exchange(tween._delayLeft, 0.0f);
    // An endless tween adds one loop to the timeline's length.
    const float seconds = tween.HasEnd() ? tween.Duration() : tween.LoopSeconds();
    return Add({.At = at, .Inner = tween.shared_from_this(), .Callback = {}}, seconds);
}

Timeline& Timeline::AppendWait(float seconds)
{
    // A Join after the wait begins together with it: in a timeline of 2 seconds, Join then adds at
    // 2, and Append after the wait.
    _latest = _seconds;
    _seconds += seconds;
    return *this;
}

Timeline& Timeline::InsertCall(float at, Action<> callback)
{
    return Add({.At = at, .Inner = nullptr, .Callback = std::move(callback)}, 0.0f);
}

Timeline& Timeline::Add(Item item, float seconds)
{
    _latest = item.At;
    _seconds = std::max(_seconds, item.At + seconds);
    if (_seconds > _time)
        _isCompleted = false;
    // Items with the same time stay in the order in which they were added.
    _items.insert(std::ranges::upper_bound(_items, item.At, {}, &Item::At), std::move(item));
    return *this;
}

void Timeline::Travel(float from, float to)
{
    if (to < from)
        return TravelBack(to);
    // Time stops wherever something begins or ends. However long a frame was, everything comes in its order, and a
    // change that follows another starts from where that one ended.
    const int start = _starts;
    // The first round runs even if no time passes, so that items at the very start are reached.
    do {
        float next = to;
        for (const Item& item : _items)
            for (const float edge : {item.At, item.End()})
                if (edge > from && edge < next)
                    next = edge;
        Reach(next);
        from = next;
    } while (from < to && _starts == start && !_isKilled);
}

void Timeline::Reach(float time)
{
    // Callbacks may add more items.
    for (size_t i = 0; i < _items.size() && _items[i].At <= time; ++i) {
        if (_items[i].IsDone)
            continue;
        // This copy keeps the tween alive while its callbacks run, even if they make _items grow
        // and move.
        if (const std::shared_ptr<Tween> inner = _items[i].Inner) {
            if (inner->HasLostOwner())
                inner->Kill();
            else if (!inner->_isKilled && time >= _items[i].End() && inner->HasEnd())
                inner->Complete(); // The tween ends at its very last value, to the last bit.
            else if (!inner->_isKilled)
                inner->GoForward(time - _items[i].At - inner->Elapsed());
            _items[i].IsDone = inner->_isKilled || inner->_isCompleted;
        } else {
            // This is set before the call, as a callback that restarts the timeline clears it
            // again in TravelBack.
            _items[i].IsDone = true;
            Tell(_items[i].Callback);
        }
    }
}

void Timeline::TravelBack(float to)
{
    // Going from last to first leaves a value that several tweens change as the earliest of them
    // had it.
    for (size_t i = _items.size(); i-- > 0;) {
        Item& item = _items[i];
        if (item.Inner && item.Inner->HasLostOwner())
            item.Inner->Kill();
        if (item.Inner && item.Inner->_hasBegun && !item.Inner->_isKilled && (to < item.End() || !item.Inner->HasEnd()))
            to > item.At ? item.Inner->ReturnTo(to - item.At) : item.Inner->GoToStart();
        // A call exactly at this time will come again on the way forward, while a tween that ends
        // here stays done.
        item.IsDone = item.IsDone && (item.Inner ? to >= item.End() : to > item.At);
    }
}

} // namespace Engine

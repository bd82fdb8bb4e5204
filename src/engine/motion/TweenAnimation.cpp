#include "engine/motion/TweenAnimation.h"

namespace Engine {

namespace {

AnimatedValue::Numbers ToNumbers(Vector4 v) { return {v.x, v.y, v.z, v.w}; }

} // namespace

Tween& TweenAnimation::Prepared()
{
    if (_tween)
        return *_tween;
    if (!_property.empty())
        _value = AnimatedValue::Find(*Owner(), {}, _property);
    if (_hasFrom)
        _start = ToNumbers(_from);
    const auto tween = ChangeTo<float>([] { return 0.0f; }, {*this, &TweenAnimation::Write}, 1.0f, _seconds);
    tween->SetEase(_ease).SetDelay(_delay).SetLoops(_loops, _loopKind).Pause();
    if (!_curve.Empty())
        tween->SetEase(_curve);
    tween->OnCompleted([&event = Completed] { event.Raise(); }).OnRewound([&event = Rewound] { event.Raise(); });
    _tween = tween;
    return *_tween;
}

void TweenAnimation::Write(float share)
{
    if (!_value || !_value->IsContinuous())
        return;
    if (!_start)
        _start = _value->Read();
    AnimatedValue::Numbers numbers = ToNumbers(_to);
    for (size_t i = 0; i < numbers.size(); ++i)
        numbers[i] = (*_start)[i] + (_isRelative ? numbers[i] : numbers[i] - (*_start)[i]) * share;
    _value->Write(numbers);
    if (_value->Target())
        _value->Target()->OnAnimated();
}

void TweenAnimation::Play() { Prepared().Play(); }
void TweenAnimation::PlayBackwards() { Prepared().PlayBackwards(); }
void TweenAnimation::Restart() { Prepared().Restart(); }

void TweenAnimation::Rewind()
{
    if (_tween)
        _tween->Rewind();
}

void TweenAnimation::Pause()
{
    if (_tween)
        _tween->Pause();
}

void TweenAnimation::TogglePause()
{
    if (!_tween || _tween->IsCompleted())
        return;
    if (_tween->IsPlaying())
        _tween->Pause();
    else
        _tween->Play();
}

void TweenAnimation::OnEnabled()
{
    if (!_playOnEnable)
        return;
    const bool isNew = !_tween || _tween->IsCompleted();
    if (isNew)
        Restart();
    else
        Play();
    // The object may be drawn once before the tween's first step.
    if (isNew && _hasFrom && _delay == 0.0f)
        Write(_curve.Empty() ? 0.0f : _curve.Evaluate(0.0f));
}

} // namespace Engine

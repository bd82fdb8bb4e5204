/*
 * Holds three separate effects: a flashing image, a slow motion and a timed switch. The flash and
 * the switch leave their later steps to the Director's schedulers, whereas the slow motion counts
 * down in its own OnUpdate. That countdown is negative when idle, positive while running and
 * exactly zero when the pace is due to be restored.
 */
#include "lane/unused/SceneEffects.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/ui/Input.h"
#include "foundation/Director.h"

using namespace Engine;

namespace Gameplay {

// --- Flash

void HitBlink::OnCreated()
{
    _blinkImage = Owner()->FindBehaviour<Image>();
    if (!_blinkImage)
        return;
    _blinkImage->SetEnabled(false);
    _endColor = _blinkImage->Color();
    _startColor = _endColor.WithAlpha(0.0f);
}

void HitBlink::BlinkWithDelay(float delay)
{
    if (delay == 0.0f)
        Blink();
    else
        Director::Instance().GlobalScheduler().Schedule({*this, &HitBlink::Blink}, delay);
}

void HitBlink::Blink()
{
    if (!_blinkImage)
        return;
    _blinkImage->SetEnabled(true);
    _time = 0.0f;
    _blinkImage->SetColor(_startColor);
    Director::Instance().GlobalScheduler().Schedule({*this, &HitBlink::StopBlink}, _animationDelay);
}

void HitBlink::StopBlink()
{
    Director::Instance().GlobalScheduler().Unschedule({*this, &HitBlink::StopBlink});
    if (_blinkImage)
        _blinkImage->SetEnabled(false);
}

void HitBlink::OnUpdate()
{
    if (!_blinkImage)
        return;
    if (Input::HasKeyboard() && Input::WasPressed(Key::Space))
        BlinkWithDelay(_animationDelay);
    // The fade-in rests once the image has reached its original alpha.
    if (!_blinkImage->IsEnabled() || _blinkImage->Alpha() >= _endColor.a)
        return;
    _blinkImage->SetColor(_startColor.WithAlpha(_animationCurve.Evaluate(_time) * _endColor.a / _animationDelay));
    _time += Clock::DeltaTime();
}

// --- Slow motion

void SlowdownManager::Slowdown()
{
    // When this is called in the middle of a slow motion, the usual pace is still the one before the first call.
    if (_currentSlowdownDuration < 0.0f)
        _unscaledFixedDeltaTime = Clock::FixedDeltaTime();
    _currentSlowdownDuration = slowdownDuration;
}

void SlowdownManager::SetPace(float pace) const
{
    Clock::SetTimeScale(pace);
    // The fixed step shrinks with the pace, so the number of steps per real second stays the same:
    // 0.02 at half pace becomes 0.01.
    Clock::SetFixedDeltaTime(_unscaledFixedDeltaTime * pace);
}

void SlowdownManager::OnUpdate()
{
    float& left = _currentSlowdownDuration;
    if (left < 0.0f)
        return;
    if (left == 0.0f) {
        End();
        return;
    }
    // Progress runs from 0 to 1: with 0.5 of 2 seconds left, the curve is read at 0.75.
    SetPace(Lerp(slowdown, 1.0f, curve.Evaluate(1.0f - left / slowdownDuration)));
    // Taking no more than what is left lands exactly on zero, which the next update needs to see
    // to end the effect.
    left -= std::min(Clock::UnscaledDeltaTime(), left);
}

void SlowdownManager::OnDisabled()
{
    // No update follows while disabled, so the pace must be restored here.
    if (_currentSlowdownDuration >= 0.0f)
        End();
}

void SlowdownManager::End()
{
    SetPace(1.0f);
    _currentSlowdownDuration = -1.0f;
}

// --- Timed activation

void GameObjectActivator::OnEnabled()
{
    if (PlayOnEnable)
        Play();
}

void GameObjectActivator::Play()
{
    Director::Instance().StateScheduler().Schedule({*this, &GameObjectActivator::Switch}, TimeToDeactivate);
}

void GameObjectActivator::Stop()
{
    // This must be the scheduler that Play used; the flash uses the global one.
    Director::Instance().StateScheduler().Unschedule({*this, &GameObjectActivator::Switch});
}

} // namespace Gameplay

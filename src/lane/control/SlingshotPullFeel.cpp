#include "lane/control/SlingshotPullFeel.h"

#include <algorithm>
#include <cmath>

#include "foundation/Vibration.h"
#include "foundation/sound/SoundsData.h"

namespace Gameplay {

void SlingshotPullFeel::Begin() { _feltPower = _previousAimAngle = 0.0f; }

void SlingshotPullFeel::Follow(float power, float aimAngle)
{
    constexpr float MIDDLE_VOLUME = 0.3f;
    FollowPower(power);
    if (_previousAimAngle * aimAngle < 0.0f) {
        _sound->PlayOneShot(_middle, MIDDLE_VOLUME);
        Vibration::Taptic(Engine::HapticPreset::LightImpact);
    }
    _previousAimAngle = aimAngle;
}

void SlingshotPullFeel::FollowPower(float power)
{
    constexpr float NOTCH = 0.1f;
    constexpr float LOUDEST = 0.4f;
    const bool isFull = power >= 1.0f && _feltPower < 1.0f;
    if (!isFull && std::abs(power - _feltPower) < NOTCH)
        return;
    _feltPower = power;
    _sound->PlayOneShot(_notch, LOUDEST * std::min(0.4f + 0.6f * power, 1.0f));
    Vibration::Taptic(isFull ? Engine::HapticPreset::MediumImpact : Engine::HapticPreset::Selection);
}

} // namespace Gameplay

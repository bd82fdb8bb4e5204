/*
 * Plays the ball's rolling and hit sounds, all of them gated by one flag that is off until
 * ResetState and off again after ToStopAllSound. A hit on a pin is first graded by speed, and the
 * grade then picks a clip, played either by the next source of a pool or by the source kept for
 * that grade. Console commands, listed while the object is enabled, switch between these ways.
 */
#include "lane/BallSoundHolder.h"

#include <array>
#include <cmath>

#include "engine/base/Format.h"
#include "foundation/Logger.h"
#include "foundation/sound/SoundsData.h"
#include "foundation/utilities/MathExtensions.h"

namespace Gameplay {

using MathExtensions::MathExtensionMethods;

void BallSoundHolder::ResetState()
{
    _canPlay = true;
    SoundMultiplier = 1.0f;
}

void BallSoundHolder::ToStopAllSound()
{
    // The flag blocks new sounds; of those already begun, only the rolling source is stopped here.
    _canPlay = false;
    _ballRolling->Stop();
}

void BallSoundHolder::OnBallHitTrack()
{
    // Further contacts with the lane while the ball rolls must not start the sound again.
    if (!_canPlay || _ballRolling->IsActive())
        return;
    _ballRolling->Play(SoundTypes::BallRollOnLane);
    _ballRolling->PlayOneShot(SoundsData::Default().GetAudioClipByType(SoundTypes::BallHitLane));
}

void BallSoundHolder::OnBallHitGutter()
{
    // A ball that has reached the gutter sounds otherwise than on the lane.
    if (_canPlay && (!_ballRolling->IsActive() || _ballRolling->SoundType == SoundTypes::BallRollOnLane))
        _ballRolling->Play(SoundTypes::BallRollInGutter);
}

void BallSoundHolder::OnBallRotated()
{
    constexpr float VOLUME = 0.25f;
    if (_canPlay)
        _ballRolling->PlayOneShot(SoundsData::Default().GetAudioClipByType(SoundTypes::BallRollSpeedUp), VOLUME);
}

void BallSoundHolder::OnBallHitPin(const Engine::Contact& contact)
{
    if (!_canPlay)
        return;
    // The grade is used as an index, so this order has to match the Hardness enum, as does that of
    // the sources below.
    constexpr std::array SOUNDS{SoundTypes::BallHitPinSoft, SoundTypes::BallHitPinMedium, SoundTypes::BallHitPinHard};
    const Hardness hardness = HardnessOf(contact);
    if (!_useOneShot)
        return PlayFromPool(SOUNDS[hardness]);
    const std::array sources{_ballHitPinSoft, _ballHitPinMedium, _ballHitPinHard};
    sources[hardness]->PlayOneShot(SoundsData::Default().GetAudioClipByType(SOUNDS[hardness]));
}

BallSoundHolder::Hardness BallSoundHolder::HardnessOf(const Engine::Contact& contact) const
{
    const float multiplier = _useSoundMultiplier ? SoundMultiplier : 1.0f;
    if (_useAlternateHardness) {
        constexpr float METRES_A_SECOND_TO_KILOMETRES_AN_HOUR = 3.6f;
        // Only the speed along the first contact's normal counts, so a glancing hit grades softer
        // than a full one.
        const float speed = std::abs(Dot(contact.RelativeVelocity, contact.Points.front().Normal))
            * METRES_A_SECOND_TO_KILOMETRES_AN_HOUR;
        const float slowest = 10.0f * multiplier;
        const float range = 35.0f * multiplier - slowest;
        // With a multiplier of 1 and the default shares the limits are 10 + 25 * 0.25 = 16.25 and
        // 10 + 25 * 0.75 = 28.75 kilometres an hour, so 5 metres a second head-on, which is 18,
        // grades MEDIUM.
        return speed < slowest + range * soft ? SOFT : speed < slowest + range * (soft + middle) ? MEDIUM : HARD;
    }
    const float force = MathExtensionMethods::MapValue(contact.RelativeVelocity.Length(), 4.0f * multiplier,
                                                       10.0f * multiplier, 0.0f, 1.0f);
    return force > 0.8f ? HARD : force > 0.3f ? MEDIUM : SOFT;
}

void BallSoundHolder::PlayFromPool(SoundTypes sound)
{
    // An empty pool has to leave here, or the remainder below would divide by zero.
    if (_hitPool.empty())
        return;
    // Starting from -1, a pool of three plays 0, 1, 2 and then 0 again.
    _lastPlayed = (_lastPlayed + 1) % _hitPool.Count();
    SoundBehaviour& source = *_hitPool[static_cast<size_t>(_lastPlayed)];
    if (source.IsActive())
        Logger::Global().LogWarning("Oops!! Get already played!!");
    source.Play(sound);
}

void BallSoundHolder::OnEnabled()
{
    // Enabling again must not add the commands twice. They hold references to this object's
    // members.
    if (_commands.Empty()) {
        const auto toggle = [](bool& value) { return [&value] { value = !value; }; };
        _commands.Add("SwitchSoundLogic", "", toggle(_useOneShot),
                      [this] { return std::string(_useOneShot ? "Old sound logic" : "New sound logic"); });
        _commands.Add("SwitchSoundBySpeedMultiplier", "", toggle(_useSoundMultiplier), [this] {
            return _useSoundMultiplier ? Engine::Format("Use sound multiplier: {0}", SoundMultiplier)
                                       : "No sound multiplier";
        });
        _commands.Add("SwitchHitHardnessDetection", "", toggle(_useAlternateHardness), [this] {
            return std::string(_useAlternateHardness ? "Use ALTERNATIVE hit hardness detection"
                                                     : "Use DEFAULT hit hardness detection");
        });
    }
    _commands.AddToConsole();
}

} // namespace Gameplay

/*
 * Builds the ten segments from a template, fills them with rewards and turns the wheel through
 * speeding up, full speed and slowing down. Roll starts a turn without an end, and StopAt or Brake
 * then has PlanStop fix the angles at which the last two parts end. OnFixedUpdate shows the
 * present angle, and NextAngle picks the next step by comparing the angle turned so far with those
 * limits. AngleOf adds up the curves in steps of the same size, so that the plan fits the
 * movement.
 */
#include "screens/events/wheel/WheelController.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Format.h"
#include "engine/picture/Sprite.h"
#include "engine/ui/GraphicEffect.h"
#include "foundation/sound/SoundBehaviour.h"
#include "model/entities/Templates.h"
#include "screens/arsenal/RewardLook.h"
#include "ui/windows/UIUtils.h"

using namespace Engine;
using UISystem::RewardKind;
using UISystem::RewardLook;
using UISystem::UIUtils;

namespace WheelOfFortune {

namespace {

// Degrees per physics step at full speed: 1800 * 0.0075 = 13.5.
constexpr float STEP_ANGLE = WheelController::ANGLE_ROTATION_PER_SECOND * WheelController::PREDICTED_DELTA_TIME;

/// Gives the angle by which the wheel turns while it gets faster or slower.
float AngleOf(const Curve& curve, float seconds)
{
    // Speeding up takes 0.3 / 0.0075 = 40 steps and slowing down 200. It is rounded because the
    // float quotient may fall just below the whole number. A curve that stays at 1 would give 40 *
    // 13.5 = 540 degrees.
    const int steps = static_cast<int>(std::lround(seconds / WheelController::PREDICTED_DELTA_TIME));
    float angle = 0.0f;
    for (int i = 0; i < steps; ++i)
        angle += curve.Evaluate(static_cast<float>(i) / static_cast<float>(steps)) * STEP_ANGLE;
    return angle;
}

// A pack of 5 boosters with a count of 2 reads x10. Money and card packs show the amount alone,
// and a chest reads X1 whatever the count.
std::string TitleOf(const RewardLook& reward, int64_t count)
{
    using enum RewardKind;
    switch (reward.Kind) {
    case Silver:
    case Gold:
        return UIUtils::KiloFormatWithoutSpace(static_cast<float>(reward.Amount));
    case Chest:
        return "X1";
    case CardPack:
        return Format("X{0}", reward.Amount);
    case BoosterPack:
        return Format("x{0}", static_cast<int64_t>(reward.Amount) * count);
    case None:
        return "";
    default:
        return Format("x{0}", count);
    }
}

float IconWidthOf(RewardKind kind)
{
    using enum RewardKind;
    return kind == Chest || kind == BoosterPack ? 160.0f : kind == Ball ? 120.0f : 100.0f;
}

} // namespace

// --- What is on it

void WheelController::OnCreated() { SpawnSegments(); }

void WheelController::SpawnSegments()
{
    for (int i = 0; i < SEGMENT_COUNT; ++i) {
        WheelSegment& segment = Instantiate(*_templateSegment, _templateSegment->Owner()->Parent());
        segment.Owner()->SetLocalRotation(Quaternion::FromEuler({0.0f, 0.0f, SEGMENT_ANGLE * static_cast<float>(i)}));
        segment.Owner()->SetActive(true);
        segment.SetContentRoot(*_wheelContentRoot);
        _segments.emplace_back(&segment);
    }
    _templateSegment->Owner()->SetActive(false);
}

void WheelController::OnEnabled()
{
    for (const auto& segment : _segments)
        segment->OnRewardClick.Add({*this, &WheelController::HandleRewardClick});
}

void WheelController::OnDisabled()
{
    for (const auto& segment : _segments)
        if (segment)
            segment->OnRewardClick.Remove({*this, &WheelController::HandleRewardClick});
}

void WheelController::SetupData(const Items& items, Client::CoreLoop::CoreServices& services)
{
    // Items beyond the last segment are left out, and a null item leaves its segment as it was.
    for (size_t i = 0; i < std::min(items.size(), _segments.size()); ++i) {
        using enum RewardKind;
        if (!items[i])
            continue;
        const RewardLook reward = RewardLook::Of(services, items[i]->EntityId);
        // Money and cards explain themselves.
        const bool canTap =
            reward.Kind != None && reward.Kind != Silver && reward.Kind != Gold && reward.Kind != CardPack;
        _segments[i]->SetupItem(items[i]->EntityId,
                                reward.Kind == Silver     ? _imgSilver
                                    : reward.Kind == Gold ? _imgGold
                                                          : reward.Icon,
                                canTap, IconWidthOf(reward.Kind), TitleOf(reward, items[i]->Count));
    }
}

void WheelController::ApplyColorData(const ColorData& colors)
{
    for (size_t i = 0; i < _segments.size(); ++i) {
        // With an even number of segments, dark and light alternate all the way round; an odd
        // number would put two dark ones side by side.
        _segments[i]->SetBackColor(i % 2 == 0 ? colors.DarkSegmentGradient : colors.LightSegmentGradient);
        _segments[i]->SetKnobColor(colors.KnobColor);
    }
    _ball->Hue = colors.BallHue;
}

// --- The turn

void WheelController::Roll()
{
    _accelerationInAngle = AngleOf(_accelerationCurve, ACCELERATION_DURATION);
    // No angle reaches infinity, so the wheel stays at full speed until PlanStop sets real limits.
    _rotationBeforeDecelerationInAngle = _fullRotationInAngle = std::numeric_limits<float>::infinity();
    _cummulativeRotationInAngle = 0.0f;
    _time = 0.0f;
    _isRolled = true;
    _ball->Owner()->SetLocalScale(Vector3::ONE * 0.9f);
    _rollSound->Play(SoundTypes::WheelOfFortuneSpinning, /*loop=*/true);
}

void WheelController::StopAt(int index)
{
    PlanStop(index, _accelerationInAngle + ANGLE_ROTATION_PER_SECOND * FULL_SPEED_DURATION);
}

void WheelController::Brake() { PlanStop(0, _accelerationInAngle); }

void WheelController::PlanStop(int index, float fullSpeedEnd)
{
    // The answer may come after the wheel has passed the planned end of full speed; the plan can
    // then only start from where the wheel is.
    fullSpeedEnd = std::max(fullSpeedEnd, _cummulativeRotationInAngle);
    const float deceleration = AngleOf(_decelerationCurve, DECELERATION_DURATION);
    // It keeps its speed for as long as it takes to stop at the segment.
    float missing = static_cast<float>(index) * SEGMENT_ANGLE - std::fmod(fullSpeedEnd + deceleration, 360.0f);
    // Index 3 needs a remainder of 108 degrees. If slowing down would end at 7000, the remainder
    // is 160 and 108 - 160 = -52, so the wheel keeps its speed for 308 more and ends at 7308,
    // which is 20 turns and 108 degrees.
    if (missing < 0.0f)
        missing += 360.0f;
    _rotationBeforeDecelerationInAngle = fullSpeedEnd + missing;
    _fullRotationInAngle = _rotationBeforeDecelerationInAngle + deceleration;
}

void WheelController::Halt()
{
    _isRolled = false;
    _rollSound->Stop();
    _ball->Owner()->SetLocalScale(Vector3::ONE);
}

void WheelController::OnFixedUpdate()
{
    if (!_isRolled)
        return;
    ShowAngle(_cummulativeRotationInAngle);
    // The last angle has been shown by now. Halt runs before the event, since it would otherwise
    // stop a new turn that a listener starts.
    if (_cummulativeRotationInAngle >= _fullRotationInAngle) {
        Halt();
        OnRollEnded.Raise();
        return;
    }
    const bool isSlowingDown = _cummulativeRotationInAngle >= _rotationBeforeDecelerationInAngle;
    const float angle = NextAngle();
    // A curve that comes to a standstill too early must not leave the wheel there for ever.
    _cummulativeRotationInAngle = isSlowingDown && angle <= 0.0f
        ? _fullRotationInAngle
        : std::min(_cummulativeRotationInAngle + angle, _fullRotationInAngle);
}

float WheelController::NextAngle()
{
    float share = 1.0f;
    if (_cummulativeRotationInAngle < _accelerationInAngle) {
        share = _accelerationCurve.Evaluate(_time / ACCELERATION_DURATION);
        _time += PREDICTED_DELTA_TIME;
    } else if (_cummulativeRotationInAngle < _rotationBeforeDecelerationInAngle) {
        // Slowing down reads its curve from the start, so the time that speeding up left behind is
        // cleared here.
        _time = 0.0f;
    } else {
        share = _decelerationCurve.Evaluate(_time / DECELERATION_DURATION);
        _time += PREDICTED_DELTA_TIME;
    }
    return share * STEP_ANGLE;
}

void WheelController::ShowAngle(float angle)
{
    // Angles count clockwise, hence the minus. The drum and the content root must get the same
    // rotation, or the rewards would slide against the segments.
    const Quaternion rotation = Quaternion::FromEuler({0.0f, 0.0f, -angle});
    _wheelDrum->SetLocalRotation(rotation);
    _wheelContentRoot->SetLocalRotation(rotation);
    if (_pin)
        _pin->OnWheelTurned(angle);
}

} // namespace WheelOfFortune

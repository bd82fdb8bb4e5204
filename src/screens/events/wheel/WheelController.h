#pragma once

#include <memory>
#include <vector>

#include "core/services/Forward.h"
#include "screens/events/wheel/WheelParts.h"

namespace Shared::Messages::Entities::Templates {
struct ItemWithCount;
}

namespace WheelOfFortune {

/// The wheel itself. It turns for as long as the prize is unknown; from then on its way is planned so that it ends
/// there.
class WheelController final : public Engine::Behaviour {
public:
    struct ColorData {
        Engine::Gradient DarkSegmentGradient;
        Engine::Gradient LightSegmentGradient;
        Engine::Color KnobColor;
        float BallHue = 0.0f;

        FIELDS(FIELD(DarkSegmentGradient), FIELD(LightSegmentGradient), FIELD(KnobColor), FIELD(BallHue))
    };
    using Items = Engine::List<std::shared_ptr<Shared::Messages::Entities::Templates::ItemWithCount>>;

    static constexpr int SEGMENT_COUNT = 10;
    static constexpr float SEGMENT_ANGLE = 36.0f;

    // These values describe a turn, in degrees and seconds. Each physics step is one step of the plan, however long it
    // really is.
    static constexpr float ANGLE_ROTATION_PER_SECOND = 1800.0f;
    static constexpr float PREDICTED_DELTA_TIME = 0.0075f;
    static constexpr float ACCELERATION_DURATION = 0.3f;
    static constexpr float FULL_SPEED_DURATION = 3.0f;
    static constexpr float DECELERATION_DURATION = 1.5f;

    Engine::UniqueEvent<> OnRollEnded;
    Engine::UniqueEvent<const Engine::Text&> OnRewardClicked; ///< Tells the id of the reward's template.

    void SetupData(const Items& items, Client::CoreLoop::CoreServices& services);
    /// Turns until it hears where to stop.
    void Roll();
    /// Has this segment stop at the pointer, not before the wheel has turned for as long as a prize deserves.
    void StopAt(int index);
    /// There is no prize: comes to rest where it began, as soon as it can.
    void Brake();
    /// Stops at once, and tells nobody.
    void Halt();
    void ResetPosition() { ShowAngle(0.0f); }
    void ToNormalColor() { ApplyColorData(_normalColors); }
    void ToPremiumColor() { ApplyColorData(_premiumColors); }

    /// Gives the degrees by which the wheel has turned clockwise since the turn began.
    float TurnedAngle() const { return _cummulativeRotationInAngle; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFixedUpdate() override;

    FIELDS(FIELD(_templateSegment), FIELD(_wheelDrum), FIELD(_wheelContentRoot), FIELD(_ball), FIELD(_normalColors),
           FIELD(_premiumColors), FIELD(_accelerationCurve), FIELD(_decelerationCurve), FIELD(_imgSilver),
           FIELD(_imgGold), FIELD(_rollSound), OPTIONAL(_pin))

private:
    void SpawnSegments();
    void ApplyColorData(const ColorData& colors);
    void HandleRewardClick(const Engine::Text& templateId) { OnRewardClicked.Raise(templateId); }
    void PlanStop(int index, float fullSpeedEnd);
    void ShowAngle(float angle);
    /// Gives the angle by which the next step of the plan turns the wheel.
    float NextAngle();

    Engine::Ref<WheelSegment> _templateSegment;
    Engine::Ref<Engine::SceneObject> _wheelDrum;
    Engine::Ref<Engine::SceneObject> _wheelContentRoot;
    Engine::Ref<Engine::HsvEffect> _ball;
    ColorData _normalColors;
    ColorData _premiumColors;
    Engine::Curve _accelerationCurve;
    Engine::Curve _decelerationCurve;
    std::shared_ptr<Engine::Sprite> _imgSilver;
    std::shared_ptr<Engine::Sprite> _imgGold;
    Engine::Ref<SoundBehaviour> _rollSound;
    Engine::Ref<WheelPin> _pin;

    /// The segments in their order against the clock, from the pointer on.
    std::vector<Engine::Ref<WheelSegment>> _segments;
    // Angles at which the parts of the turn end. The last two are endless until the wheel hears where to stop.
    float _accelerationInAngle = 0.0f;
    float _rotationBeforeDecelerationInAngle = 0.0f;
    float _fullRotationInAngle = 0.0f;
    float _cummulativeRotationInAngle = 0.0f;
    float _time = 0.0f; ///< The time in the present part of the turn.
    bool _isRolled = false;
};

} // namespace WheelOfFortune

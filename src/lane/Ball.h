#pragma once

#include <limits>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Fields.h"
#include "lane/BallRender.h"
#include "lane/BallRenderRotator.h"
#include "lane/BallSoundHolder.h"
#include "lane/scene/BallVisualBehaviour.h"
#include "match_rules/replayer/ReplayObjectProvider.h"

namespace Gameplay {

/// The ball on the lane: its body, and how it looks and sounds. Metres, kilograms, seconds.
class Ball final : public Engine::Behaviour, public Engine::IContactListener {
public:
    float count = 5.0f; ///< The physics steps in which a launch eases from the arm's speed to its own.

    // A contact makes no sound while nobody listens to the event of its kind.
    Engine::Event<const Engine::Contact&> OnCollisionWithPin;
    Engine::Event<> OnCollisionWithTrack;
    Engine::Event<> OnCollisionWithGutter;
    /// The value is true when the ball rolled out onto the lane, and false when it went back.
    Engine::Event<bool> OnRollAnimationEnded;

    void Init(const Client::EntityTemplatesHolder& templateHolder) { _entityTemplatesHolder = &templateHolder; }

    // --- Look

    /// Gives the ball the look of the template with this id.
    void SetupVisual(std::string_view id);
    void ShowBall();
    void HideBall();
    void SwitchCritFX(bool isCrit) { _objCritFX->SetActive(isCrit); }
    void SwitchBallBlasterFX(bool isActive) { _objBallBlasterFX->SetActive(isActive); }
    void RollOut() { Roll(/*isOut=*/true); }
    void RollIn() { Roll(/*isOut=*/false); }
    /// Gives the visible ball, which may be turned.
    Engine::SceneObject& RotatedRoot() const { return *_ballRender->Owner(); }
    BallRenderRotator& RenderRotator() const { return *_ballRenderRotator; }

    // --- Sound

    /// Multiplies the speeds from which hits on pins sound harder, by 0 to 1.
    void SetSoundMultiplier(float multiplier) { _soundHolder->SoundMultiplier = Engine::Clamp01(multiplier); }
    void ToStopAllSounds() { _soundHolder->ToStopAllSound(); }

    // --- Throw

    /// Puts the ball back to the middle of the foul line.
    void ResetBall();
    /// Puts the ball where the throws of a match begin.
    void PutOnStart();
    void SwitchFreeze(bool isFreezed) { _body->SetKinematic(isFreezed); }
    void SetMass(float mass) { _body->SetMass(mass); }
    /// While the player aims with the ball, it stays where it is put.
    void SwitchForAim(bool isForAim);
    /// Sets the speed at which the arm swings when it lets go.
    void SetAnimatedThrowSpeed(float speed) { _throwSpeed = speed; }
    /// Launches the ball with these changes of velocity, in metres a second and radians a second.
    void ThrowBall(Engine::Vector3 force, Engine::Vector3 torque);
    /// Gives the force of the last launch, which is zero after a reset.
    Engine::Vector3 ThrowForce() const { return _throwForce; }
    Engine::Vector3 Velocity() const { return _body->Velocity(); }

    Replayer::ReplayObject ToReplayObject(Replayer::ReplayObjectType type) const;

    void OnCreated() override;
    void OnFixedUpdate() override;
    void OnContact(const Engine::Contact& contact) override;

private:
    static constexpr float NO_PROGRESS = std::numeric_limits<float>::lowest();

    void Roll(bool isOut);
    void TurnRollingBall(float progress, float degrees);

    Engine::Ref<Engine::RigidBody> _body;
    Engine::Ref<BallRender> _ballRender;
    Engine::Ref<Engine::SceneObject> _shadow;
    Engine::Ref<Engine::SceneObject> _objCritFX;
    Engine::Ref<Engine::SceneObject> _objBallBlasterFX;
    Engine::Ref<BallRenderRotator> _ballRenderRotator;
    Engine::Ref<BallSoundHolder> _soundHolder;
    Engine::Ref<BallVisualBehaviour> _ballVisualBehaviour;

    const Client::EntityTemplatesHolder* _entityTemplatesHolder = nullptr;
    int _pinLayer = 0;
    int _trackLayer = 0;
    int _gutterLayer = 0;

    Engine::Vector3 _throwForce;
    bool _fitSpeed = false; ///< Whether the launch still eases into its own speed.
    float _time = 0.0f; ///< The steps since the launch.
    float _throwSpeed = 0.0f;

    float _prevRollProgress = NO_PROGRESS;
    std::shared_ptr<Engine::Timeline> _rollOutSequence;
    std::shared_ptr<Engine::Timeline> _rollInSequence;

    FIELDS(FIELD(_body), FIELD(_ballRender), FIELD(_shadow), FIELD(_objCritFX), FIELD(_objBallBlasterFX),
           FIELD(_ballRenderRotator), FIELD(_soundHolder), FIELD(_ballVisualBehaviour), FIELD(count))
};

} // namespace Gameplay

#pragma once

#include <string>
#include <unordered_map>

#include "engine/base/Event.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/view/VirtualCamera.h"
#include "lane/scene/GameIntroCameraVariants.h"
#include "lane/scene/PindeckGlowBlink.h"
#include "lane/scene/ThrowVisualVariant.h"

namespace Gameplay {

class ObjectHolder;

/// Tells the cameras of a match what happens, and the match when they have arrived. An animator decides which camera
/// sees it.
class GameAnimationsStateController final : public Engine::Behaviour {
public:
    Engine::Event<> OnTurnTransitionEnded;
    Engine::Event<> OnCameraMovementEnded;
    /// Answers whether the transition has ended, for everybody who comes too late to hear of it.
    bool IsTurnTransitionEnded() const { return _isTurnTransitionEnded; }

    /// Connects the cameras with the scene. The glow may be missing.
    void Setup(ObjectHolder& objectHolder, PindeckGlowBlink* pindeckGlowBlink);
    /// Flies the camera to the lane. A number picks the flight, and -1 leaves it to chance.
    void PlayIntro(bool introEnable, const Engine::Action<>& introEnded, int concrete);

    void OnStartTurn(bool isMyPlayer);
    void OnStartAim(bool /*isMyPlayer*/) { }
    /// The slingshot lets go of the ball, at 0 to 1 of the speed.
    void OnStartMove(ThrowVisualVariant throwVisualVariant, float throwProgress);
    /// The ball is on the lane.
    void OnStartThrow();

    void ShowCharacter();
    /// Shows the crowd while it claps for what the player has thrown.
    void ShowCrowd();
    void ShowEndGame() { _animationController->SetTrigger("EndGame"); }
    void BlinkSceneGLow();
    /// Shakes the cameras with an intensity of 0 to 1.
    void Shake(float intensity);

    /// Gives the live camera, or null when no plain one is live.
    Engine::VirtualCamera* GetLiveCamera() const;

    void OnFixedUpdate() override;

    FIELDS(FIELD(_aimTransform), FIELD(_move2Transform), FIELD(_throwCamera), FIELD(_animationController),
           FIELD(_characterCameraAnimator), FIELD(_introCamera), FIELD(_brain), FIELD(_shakeNoise),
           FIELD(_endLineZPosition), FIELD(_startFollowLineZPosition), FIELD(_initialThrowCameraFOV))

private:
    /// The noise settings of a camera before it was shaken.
    struct NoiseCameraSettings {
        float m_AmplitudeGain;
        float m_FrequencyGain;
        std::shared_ptr<Engine::NoiseProfile> m_NoiseProfile;
    };

    Engine::Routine WaitForTurnTransition();
    void OnThrowResult();
    void StopShake();
    void ReadDeveloperKeys();
    std::vector<Engine::VirtualCamera*> LiveCameras() const;

    Engine::Ref<Engine::VirtualCamera> _aimTransform;
    Engine::Ref<Engine::VirtualCamera> _move2Transform;
    Engine::Ref<Engine::VirtualCamera> _throwCamera; ///< The camera that is live while the ball rolls.
    Engine::Ref<Engine::Animator> _animationController; ///< The animator of the cameras.
    Engine::Ref<Engine::Animator> _characterCameraAnimator; ///< The animator of the camera that shows the bowler.
    Engine::Ref<GameIntroCameraVariants> _introCamera;
    Engine::Ref<Engine::CameraBrain> _brain;
    std::shared_ptr<Engine::NoiseProfile> _shakeNoise;

    float _endLineZPosition = 13.0f; ///< The ball's run is over here, in metres.
    float _startFollowLineZPosition = 1.5f;
    float _initialThrowCameraFOV = 64.0f; ///< degrees

    Engine::Ref<ObjectHolder> _objectHolder;
    Engine::Ref<PindeckGlowBlink> _pindeckGlowBlink;
    bool _isMyPlayer = false;
    float _throwProgress = 0.0f;
    bool _isBallOnEndLine = false;
    bool _isBallOnFollowPosition = false;
    bool _isTurnTransitionEnded = false;
    Engine::Routine _turnTransition;
    /// The settings by the camera's name, or none while nothing shakes.
    std::unordered_map<std::string, NoiseCameraSettings> _basedCamerasNoise;
};

} // namespace Gameplay

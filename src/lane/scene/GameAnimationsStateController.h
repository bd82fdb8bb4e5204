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

/// Tells the cameras of a match what happens, and the match when they have arrived: which camera sees it, an animator
/// decides.
class GameAnimationsStateController final : public Engine::Behaviour {
public:
    Engine::Event<> OnTurnTransitionEnded;
    Engine::Event<> OnCameraMovementEnded;
    /// For those who come too late to hear of it.
    bool IsTurnTransitionEnded() const { return _isTurnTransitionEnded; }

    /// The glow may be missing.
    void Setup(ObjectHolder& objectHolder, PindeckGlowBlink* pindeckGlowBlink);
    /// A number picks the flight, -1 leaves it to chance.
    void PlayIntro(bool introEnable, const Engine::Action<>& introEnded, int concrete);

    void OnStartTurn(bool isMyPlayer);
    void OnStartAim(bool /*isMyPlayer*/) { }
    /// The slingshot lets go, at 0 to 1 of the speed.
    void OnStartMove(ThrowVisualVariant throwVisualVariant, float throwProgress);
    /// The ball is on the lane.
    void OnStartThrow();

    void ShowCharacter();
    /// While it claps for what the player has thrown.
    void ShowCrowd();
    void ShowEndGame() { _animationController->SetTrigger("EndGame"); }
    void BlinkSceneGLow();
    /// 0 to 1.
    void Shake(float intensity);

    /// None when nothing plain is live.
    Engine::VirtualCamera* GetLiveCamera() const;

    void OnFixedUpdate() override;

    FIELDS(FIELD(_aimTransform), FIELD(_move2Transform), FIELD(_throwCamera), FIELD(_animationController),
           FIELD(_characterCameraAnimator), FIELD(_introCamera), FIELD(_brain), FIELD(_shakeNoise),
           FIELD(_endLineZPosition), FIELD(_startFollowLineZPosition), FIELD(_initialThrowCameraFOV))

private:
    /// Of a camera, before it was shaken.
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
    Engine::Ref<Engine::VirtualCamera> _throwCamera; ///< while the ball rolls
    Engine::Ref<Engine::Animator> _animationController; ///< of the cameras
    Engine::Ref<Engine::Animator> _characterCameraAnimator; ///< of the one that shows the bowler
    Engine::Ref<GameIntroCameraVariants> _introCamera;
    Engine::Ref<Engine::CameraBrain> _brain;
    std::shared_ptr<Engine::NoiseProfile> _shakeNoise;

    float _endLineZPosition = 13.0f; ///< metres; the ball's run is over here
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
    std::unordered_map<std::string, NoiseCameraSettings> _basedCamerasNoise; ///< by the camera's name; empty when still
};

} // namespace Gameplay

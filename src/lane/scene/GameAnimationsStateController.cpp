#include "lane/scene/GameAnimationsStateController.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/ui/Input.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/TextInput.h"
#include "foundation/Director.h"
#include "foundation/ProjectConfiguration.h"
#include "foundation/quality/QualityManager.h"
#include "lane/ObjectHolder.h"

using namespace Engine;

namespace Gameplay {

namespace {

// These are the triggers of the cameras' animator.
constexpr const char* AIM_PLAYER_TURN_TRIGGER_NAME = "OnPlayerTurnStarted";
constexpr const char* AIM_OPPONENT_TRIGGER_NAME = "OnOpponentTurnStarted";
constexpr const char* AIM_PLAYER_MOVE_TRIGGER_NAME_1 = "OnPlayerMoveStarted_1";
constexpr const char* AIM_PLAYER_MOVE_TRIGGER_NAME_2 = "OnPlayerMoveStarted_2";
constexpr const char* TURN_TRIGGER_END_NAME = "OnTurnEnded";
constexpr const char* ON_THROW_END_TRIGGER_NAME = "OnThrowEnded";
constexpr const char* CHARACTER_ANIMATION_TRIGGER_NAME = "CharacterAnimationStarted";
constexpr const char* APPLAUSE_TRIGGER_NAME = "OnApplause";

constexpr float TURN_TRANSITION_SECONDS = 1.1f;
constexpr float MIN_SHAKE_AMOUNT = 1.1f;
constexpr float MAX_SHAKE_AMOUNT = 2.4f;
constexpr float SHAKE_FREQUENCY = 0.5f;
constexpr float SHAKE_SECONDS = 0.3f;
/// The view is narrower by this for the slowest throw, and wider by it for the fastest.
constexpr float THROW_CAMERA_FOV_DELTA = 10.0f;
constexpr float FOV_SECONDS = 0.25f;

} // namespace

void GameAnimationsStateController::Setup(ObjectHolder& objectHolder, PindeckGlowBlink* pindeckGlowBlink)
{
    _objectHolder = objectHolder;
    _pindeckGlowBlink = pindeckGlowBlink;
    auto* noise = _throwCamera->Owner()->FindBehaviour<CameraNoise>();
    if (!noise)
        return;
    using Client::Quality::LevelOfQuality;
    switch (Client::Quality::QualityManagerSource::Instance().Quality()) {
    case LevelOfQuality::Default:
    case LevelOfQuality::Low:
    case LevelOfQuality::Medium:
        noise->AmplitudeGain = noise->FrequencyGain = 0.0f;
        break;
    case LevelOfQuality::High:
    case LevelOfQuality::Ultra:
        noise->AmplitudeGain = noise->FrequencyGain = 0.5f;
        break;
    }
}

void GameAnimationsStateController::PlayIntro(bool introEnable, const Action<>& introEnded, int concrete)
{
    _introCamera->OnIntroEnded = introEnded;
    _introCamera->PlayIntro(introEnable, concrete);
}

void GameAnimationsStateController::OnStartTurn(bool isMyPlayer)
{
    _isMyPlayer = isMyPlayer;
    _isBallOnEndLine = _isBallOnFollowPosition = _isTurnTransitionEnded = false;
    _animationController->SetTrigger(isMyPlayer ? AIM_PLAYER_TURN_TRIGGER_NAME : AIM_OPPONENT_TRIGGER_NAME);
    if (isMyPlayer && _objectHolder && _objectHolder->BallFollow) {
        _objectHolder->BallFollow->SwitchState(true);
        _objectHolder->BallFollow->ApplyYRotation(0.0f); // The opponent has aimed with the same object too.
    }
    _turnTransition.Stop(); // The turn before may have been skipped.
    _turnTransition = StartRoutine(WaitForTurnTransition());
}

Routine GameAnimationsStateController::WaitForTurnTransition()
{
    co_await Seconds{TURN_TRANSITION_SECONDS};
    OnTurnTransitionEnded.Raise();
    _isTurnTransitionEnded = true;
}

void GameAnimationsStateController::OnStartMove(ThrowVisualVariant throwVisualVariant, float throwProgress)
{
    if (!_isMyPlayer)
        return;
    _throwProgress = throwProgress;
    switch (throwVisualVariant) {
    case ThrowVisualVariant::WithAnimation:
        _animationController->SetTrigger(AIM_PLAYER_MOVE_TRIGGER_NAME_1);
        break;
    case ThrowVisualVariant::WithoutAnimation:
        // The camera goes on from exactly what the player sees.
        _move2Transform->Owner()->SetPosition(_aimTransform->Owner()->Position());
        _move2Transform->Owner()->SetRotation(_aimTransform->Owner()->Rotation());
        _move2Transform->FieldOfView = _aimTransform->FieldOfView;
        _animationController->SetTrigger(AIM_PLAYER_MOVE_TRIGGER_NAME_2);
        break;
    }
}

void GameAnimationsStateController::OnFixedUpdate()
{
    ReadDeveloperKeys();
    if (!_objectHolder || !_objectHolder->Ball)
        return;
    const float z = _objectHolder->Ball->Owner()->Position().z;
    if (!_isBallOnEndLine && z >= _endLineZPosition) {
        _isBallOnEndLine = true;
        OnThrowResult();
    }
    if (!_isBallOnFollowPosition && z >= _startFollowLineZPosition) {
        _isBallOnFollowPosition = true;
        OnStartThrow();
    }
}

void GameAnimationsStateController::OnStartThrow()
{
    _animationController->SetTrigger(TURN_TRIGGER_END_NAME);
    const float wider = 2.0f * THROW_CAMERA_FOV_DELTA * Clamp01(_throwProgress) - THROW_CAMERA_FOV_DELTA;
    VirtualCamera& camera = *_throwCamera;
    camera.FieldOfView = _initialThrowCameraFOV;
    const auto read = [&camera] { return camera.FieldOfView; };
    const auto write = [&camera](float degrees) { camera.FieldOfView = degrees; };
    ChangeTo<float>(read, write, _initialThrowCameraFOV + wider, FOV_SECONDS)->SetEase(Ease::InCirc).SetOwner(camera);
}

void GameAnimationsStateController::OnThrowResult()
{
    _animationController->SetTrigger(ON_THROW_END_TRIGGER_NAME);
    OnCameraMovementEnded.Raise();
}

// --- Shaking

VirtualCamera* GameAnimationsStateController::GetLiveCamera() const
{
    BaseVirtualCamera* rig = _brain ? _brain->ActiveCamera() : nullptr;
    return rig ? rig->Live() : nullptr;
}

std::vector<VirtualCamera*> GameAnimationsStateController::LiveCameras() const
{
    const auto* rig = _brain ? dynamic_cast<StateDrivenCamera*>(_brain->ActiveCamera()) : nullptr;
    return rig ? rig->ChildCameras() : std::vector<VirtualCamera*>();
}

void GameAnimationsStateController::Shake(float intensity)
{
    const float amplitude = Lerp(MIN_SHAKE_AMOUNT, MAX_SHAKE_AMOUNT, Clamp01(intensity));
    for (const VirtualCamera* camera : LiveCameras()) {
        auto* noise = camera->Owner()->FindBehaviour<CameraNoise>();
        if (!noise)
            continue;
        // While the cameras still shake, the settings that were noted before are the ones to go back to.
        _basedCamerasNoise.try_emplace(camera->Owner()->Name,
                                       NoiseCameraSettings{noise->AmplitudeGain, noise->FrequencyGain, noise->Profile});
        noise->AmplitudeGain = amplitude;
        noise->FrequencyGain = SHAKE_FREQUENCY;
        noise->Profile = _shakeNoise;
    }
    Director::Instance().StateScheduler().Schedule({*this, &GameAnimationsStateController::StopShake}, SHAKE_SECONDS);
    // The shaking dies away, as the picture would jump if it were cut off.
    const auto write = [this](float left) {
        for (const VirtualCamera* camera : LiveCameras())
            if (_basedCamerasNoise.contains(camera->Owner()->Name))
                camera->Owner()->FindBehaviour<CameraNoise>()->AmplitudeGain = left;
    };
    ChangeTo<float>([amplitude] { return amplitude; }, write, 0.0f, SHAKE_SECONDS)
        ->SetEase(Ease::InQuad)
        .SetOwner(*this);
}

void GameAnimationsStateController::StopShake()
{
    for (const VirtualCamera* camera : LiveCameras()) {
        auto* noise = camera->Owner()->FindBehaviour<CameraNoise>();
        const auto settings = _basedCamerasNoise.find(camera->Owner()->Name);
        if (!noise || settings == _basedCamerasNoise.end())
            continue;
        noise->AmplitudeGain = settings->second.m_AmplitudeGain;
        noise->FrequencyGain = settings->second.m_FrequencyGain;
        noise->Profile = settings->second.m_NoiseProfile;
    }
    _basedCamerasNoise.clear();
}

// --- After the throws

void GameAnimationsStateController::ShowCharacter()
{
    // Switched off and on again, the animator begins anew.
    _characterCameraAnimator->SetEnabled(false);
    _animationController->SetTrigger(CHARACTER_ANIMATION_TRIGGER_NAME);
    _characterCameraAnimator->SetEnabled(true);
}

void GameAnimationsStateController::ShowCrowd() { _animationController->SetTrigger(APPLAUSE_TRIGGER_NAME); }

void GameAnimationsStateController::BlinkSceneGLow()
{
    if (_pindeckGlowBlink)
        _pindeckGlowBlink->Blink();
}

void GameAnimationsStateController::ReadDeveloperKeys()
{
    const bool isForDevelopers = ProjectConfiguration::Instance().UserDebugUIEnable;
    const bool isTyping = TextInput::Focused() || !Overlay::Current().FocusedField().empty();
    if (!isForDevelopers || isTyping || !Input::HasKeyboard() || !_objectHolder || !_objectHolder->UnitAnimator)
        return;
    using Poses = UnitAnimator::UnitAnimationTypes;
    for (const auto& [key, pose] : {std::pair(Key::A, Poses::Happiness), std::pair(Key::S, Poses::Sadness)})
        if (Input::WasPressed(key)) {
            ShowCharacter();
            _objectHolder->UnitAnimator->PlayUnitAnimation(pose, /*stop=*/true);
        }
}

} // namespace Gameplay

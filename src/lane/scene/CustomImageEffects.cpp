#include "lane/scene/CustomImageEffects.h"

#include "engine/scene/World.h"
#include "engine/view/Graphics.h"
#include "foundation/Logger.h"
#include "foundation/quality/QualityManager.h"

using namespace Engine;

namespace Gameplay {

namespace {

constexpr float MAX_BLUR_POWER_PLAYER = 3.0f;
constexpr float MAX_BLUR_POWER_OPPONENT = 1.0f;
constexpr float BLUR_SECONDS = 0.25f;
constexpr int COPY_SIZE = 256;
constexpr int PREWARMED_FRAMES = 2;

} // namespace

void CustomImageEffects::ApplyCurrentQualitySettings()
{
    using Client::Quality::LevelOfQuality;
    SetEnabled(false);
    _isEnabled = Client::Quality::QualityManagerSource::Instance().Quality() >= LevelOfQuality::Medium;
}

void CustomImageEffects::ChangeBlurPower(float throwPower, bool isPlayerTurn)
{
    if (!_isEnabled)
        return;
    const float target = (isPlayerTurn ? MAX_BLUR_POWER_PLAYER : MAX_BLUR_POWER_OPPONENT) * Clamp01(throwPower);
    if (target == _wantedPower)
        return;
    _wantedPower = target;
    if (!IsEnabled()) {
        SetEnabled(true);
        _prewarmedFrames = PREWARMED_FRAMES;
    }
    if (_powerTween)
        _powerTween->Kill(); // Two tweens would pull the power to and fro.
    _powerTween = ChangeTo<float>({*this, &CustomImageEffects::MotionBlurPower},
                                  {*this, &CustomImageEffects::SetMotionBlurPower}, target, BLUR_SECONDS);
    _powerTween->SetEase(Ease::OutCubic).OnCompleted({*this, &CustomImageEffects::OnPowerReached});
}

void CustomImageEffects::OnPowerReached()
{
    if (motionBlurPower <= 0.0f)
        SetEnabled(false);
}

void CustomImageEffects::Warn() const
{
    Logger::Global().LogWarning("{0}: Shader is not assigned. Disabling image effect.", Owner()->Name);
}

void CustomImageEffects::OnCreated()
{
    if (shader.empty()) {
        Warn();
        return;
    }
    cam = Owner()->FindBehaviour<Camera>();
    material = std::make_shared<Material>(shader);
    material->Name = "ImageEffectMaterial";
    copyFrame = std::make_shared<RenderTexture>(COPY_SIZE, COPY_SIZE,
                                                RenderTexture::Options{.IsHalfFloat = true, .HasMips = true});
    material->SetFloat("_CopyFrameMipCount", static_cast<float>(copyFrame->MipCount()));
}

void CustomImageEffects::Clear()
{
    material = nullptr;
    copyFrame = nullptr;
}

void CustomImageEffects::OnRenderImage(RenderTexture& source, RenderTexture& destination)
{
    if (!material || !copyFrame || !cam) {
        Graphics::Blit(source, destination);
        Warn();
        return;
    }
    material->SetFloat("_motionBlurPower", motionBlurPower);
    material->SetFloat("_motionBlurOffset", motionBlurOffset);
    material->SetFloat("_motionBlurScreenFade", motionBlurScreenFade);
    if (_prewarmedFrames >= 1) {
        Graphics::Blit(source, destination);
        --_prewarmedFrames;
    } else {
        Graphics::Blit(source, destination, material.get());
    }
    Graphics::Blit(destination, *copyFrame);
    material->SetTexture("_CopyFrame", copyFrame);
    material->SetMatrix("_Reprojection", previousVP * cam->Owner()->ToWorld());
    previousVP = cam->ViewProjection();
}

} // namespace Gameplay

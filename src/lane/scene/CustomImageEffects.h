#pragma once

#include <memory>

#include "engine/base/Matrix.h"
#include "engine/base/Ref.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/view/Camera.h"

namespace Gameplay {

/// Blurs what rushes past the match's camera: the faster the throw, the more. It is off on weak devices, and while the
/// ball lies still.
class CustomImageEffects final : public Engine::Behaviour, public Engine::IImageEffect {
public:
    /// Applies the quality settings. It is called once the HUD has taken the camera.
    void ApplyCurrentQualitySettings();
    /// Sets the throw's power, 0 to 1; with 0 the blur fades.
    void ChangeBlurPower(float throwPower, bool isPlayerTurn);
    float MotionBlurPower() const { return motionBlurPower; }
    /// Gives back what the effect draws with. After that pictures pass as they are.
    void Clear();

    void OnCreated() override;
    void OnDestroyed() override { Clear(); }
    void OnRenderImage(Engine::RenderTexture& source, Engine::RenderTexture& destination) override;

    FIELDS(FIELD(shader), FIELD(motionBlurOffset), FIELD(motionBlurScreenFade))

private:
    void SetMotionBlurPower(float power) { motionBlurPower = power; }
    void OnPowerReached();
    void Warn() const;

    Engine::Text shader = "Custom/MotionBlur";
    float motionBlurPower = 0.0f;
    float _wantedPower = 0.0f; ///< The power that the blur is changing to.
    float motionBlurOffset = 0.001f; ///< The share of the screen from one sample to the next.
    float motionBlurScreenFade = 0.2f;

    std::shared_ptr<Engine::Material> material;
    std::shared_ptr<Engine::RenderTexture> copyFrame; ///< A small copy of the last frame.
    Engine::Matrix previousVP;
    Engine::Ref<Engine::Camera> cam;
    bool _isEnabled = false;
    int _prewarmedFrames = 2; ///< The frames to wait until there is a last frame.
    std::shared_ptr<Engine::Tween> _powerTween;
};

} // namespace Gameplay

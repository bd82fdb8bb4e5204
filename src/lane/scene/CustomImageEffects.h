#pragma once

#include <memory>

#include "engine/base/Matrix.h"
#include "engine/base/Ref.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/view/Camera.h"

namespace Gameplay {

/// Blurs what rushes past the match's camera: the more, the faster the throw. Off on weak devices, and while the ball
/// lies still.
class CustomImageEffects final : public Engine::Behaviour, public Engine::IImageEffect {
public:
    /// Once the HUD has taken the camera.
    void ApplyCurrentQualitySettings();
    /// The throw's power, 0 to 1; 0 lets the blur fade.
    void ChangeBlurPower(float throwPower, bool isPlayerTurn);
    float MotionBlurPower() const { return motionBlurPower; }
    /// Gives back what the effect draws with. Pictures then pass as they are.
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
    float _wantedPower = 0.0f; ///< where it is going
    float motionBlurOffset = 0.001f; ///< of the screen, from one look to the next
    float motionBlurScreenFade = 0.2f;

    std::shared_ptr<Engine::Material> material;
    std::shared_ptr<Engine::RenderTexture> copyFrame; ///< the last frame, small
    Engine::Matrix previousVP;
    Engine::Ref<Engine::Camera> cam;
    bool _isEnabled = false;
    int _prewarmedFrames = 2; ///< until there is a last frame
    std::shared_ptr<Engine::Tween> _powerTween;
};

} // namespace Gameplay

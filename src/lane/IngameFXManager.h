#pragma once

#include "lane/Ball.h"
#include "lane/BallTrail.h"
#include "lane/PinHolder.h"

namespace Gameplay {

/// The effects around the ball and the pins. Each plays when its object is switched on.
class IngameFXManager final : public Engine::Behaviour {
public:
    void SetTrackedBall(const Ball& ball);
    void SetPinHolder(PinHolder& pinHolder) { _pinHolder = pinHolder; }

    void SetupBallTrailVisual(const BallTrail::Style& style) { _objBallTrailFX->SetupVisualData(style); }
    void StartBallTrailFX() { _objBallTrailFX->Show(); }
    void StopBallTrailFX() { _objBallTrailFX->Hide(); }

    void PlayBallHitLaneFX();
    void PlayBallHitPinFX();
    void PlayBlowFX();
    /// Plays behind the deck when the last pin has fallen.
    void PlayClearedFX() { PlayAt(*_objClearedFX, _objClearedFX->Position()); }
    /// Plays at the pin's place in the layout. A place that the layout does not have shows nothing, as opponents'
    /// replays may name any.
    void PlayPinTossed(int pinIndex);

private:
    static void PlayAt(Engine::SceneObject& effect, Engine::Vector3 position);

    Engine::Ref<BallTrail> _objBallTrailFX;
    Engine::Ref<Engine::SceneObject> _objBallHitLaneFX;
    Engine::Ref<Engine::SceneObject> _objBallHitPinFX;
    Engine::Ref<Engine::SceneObject> _objLuckyPinTossedFX;
    Engine::Ref<Engine::SceneObject> _objBlowFX;
    Engine::Ref<Engine::SceneObject> _objClearedFX;

    Engine::Ref<Engine::SceneObject> _trTrackedBall;
    Engine::Ref<PinHolder> _pinHolder;

    FIELDS(FIELD(_objBallTrailFX), FIELD(_objBallHitLaneFX), FIELD(_objBallHitPinFX), FIELD(_objLuckyPinTossedFX),
           FIELD(_objBlowFX), FIELD(_objClearedFX))
};

} // namespace Gameplay

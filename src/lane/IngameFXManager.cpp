#include "lane/IngameFXManager.h"

#include "foundation/Logger.h"

namespace Gameplay {

void IngameFXManager::SetTrackedBall(const Ball& ball)
{
    _trTrackedBall = ball.Owner();
    _objBallTrailFX->TrackedObject = _trTrackedBall;
}

void IngameFXManager::PlayBallHitLaneFX()
{
    constexpr float JUST_ABOVE_THE_LANE = 0.0001f;
    const Engine::Vector3 ball = _trTrackedBall->Position();
    PlayAt(*_objBallHitLaneFX, {ball.x, JUST_ABOVE_THE_LANE, ball.z});
}

void IngameFXManager::PlayBallHitPinFX() { PlayAt(*_objBallHitPinFX, _trTrackedBall->Position()); }

void IngameFXManager::PlayBlowFX() { PlayAt(*_objBlowFX, _trTrackedBall->Position()); }

void IngameFXManager::PlayPinTossed(int pinIndex)
{
    if (!_pinHolder || !_pinHolder->HasPlace(pinIndex)) {
        Logger::Global().LogWarning("There is no pin {0} to toss", pinIndex);
        return;
    }
    const Engine::Vector3 pin = _pinHolder->GetPinPosition(pinIndex);
    PlayAt(*_objLuckyPinTossedFX, {pin.x, _objLuckyPinTossedFX->Position().y, pin.z});
}

void IngameFXManager::PlayAt(Engine::SceneObject& effect, Engine::Vector3 position)
{
    effect.SetActive(false); // The effect may still play from the last time.
    effect.SetPosition(position);
    effect.SetActive(true);
}

} // namespace Gameplay

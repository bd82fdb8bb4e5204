#include "match/turn/Spectators.h"

#include <algorithm>
#include <utility>

#include "lane/ObjectHolder.h"
#include "match/turn/BallWatch.h"

namespace Gameplay {

void Spectators::Update(float deltaTime)
{
    constexpr float BREATH = 0.4f;
    constexpr float MURMUR_SECONDS = 1.9f;
    const PinHolder& pins = *_scene.PinHolder;
    if (_hasCheered)
        return;
    if (pins.HaveAllFallen()) {
        _hasCheered = true;
        return _scene.IngameFXManager->PlayClearedFX();
    }
    const int standing = pins.PinsUpCount();
    const float ballZ = std::min(_scene.Ball->Owner()->Position().z, BallWatch::PAST_PINS_Z);
    const bool hasChanged = std::exchange(_standing, standing) != standing;
    const bool isOnItsWay = std::exchange(_ballZ, ballZ) < ballZ;
    _quietTime = hasChanged || isOnItsWay ? std::min(_quietTime, 0.0f) : _quietTime + deltaTime;
    if (_quietTime < BREATH || standing == 0)
        return;
    _quietTime = -MURMUR_SECONDS;
    Murmur(standing);
}

void Spectators::Murmur(int standing) const
{
    if (!_scene.Crowd)
        return;
    const auto fallen = std::ranges::count_if(_scene.PinHolder->GetPins(), [](const auto& pin) {
        return !pin->IsSleeping() && pin->HasFallen(); // Pins that sleep fell in an earlier throw.
    });
    if (Engine::SceneObject* voice = _scene.Crowd->FindChild(fallen > standing ? "Pleased" : "LetDown")) {
        voice->SetActive(false); // The sound may still be on from an earlier throw.
        voice->SetActive(true);
    }
}

} // namespace Gameplay

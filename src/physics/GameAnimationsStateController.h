#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Fields.h"

namespace Gameplay {

class ObjectHolder;
class PindeckGlowBlink;

/// Moves camera and bowler through a match. Nothing moves, and an intro is over at once.
class GameAnimationsStateController final : public Engine::Behaviour {
public:
    void Setup(ObjectHolder& /*objectHolder*/, PindeckGlowBlink* /*pindeckGlowBlink*/) {}
    void PlayIntro(bool /*introEnable*/, const Engine::Action<>& introEnded, int /*concrete*/) { introEnded(); }
    void OnStartTurn(bool /*isMyPlayer*/) {}

    FIELDS()
};

} // namespace Gameplay

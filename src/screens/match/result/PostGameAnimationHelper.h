/*
 * Declares a behaviour that turns a state value, changed from outside, into coin flights and
 * sounds. OnUpdate acts whenever _state differs from _currentState; the flows, the places and the
 * sound player come in through the fields and have to be set for the states that use them.
 */
#pragma once

#include "engine/scene/Fields.h"

class SoundBehaviour;

namespace UISystem {

class CoinFlow;

/// Lets silver fly while the result is shown: the clips write the state, and each new one begins its flights.
class PostGameAnimationHelper final : public Engine::Behaviour {
public:
    enum class AnimationState : int32_t {
        None,
        CoinFromFollowersToExtra,
        CoinFromBankToPlayer,
        CoinFromBankToOpponent,
        CoinFromBankToPlayerAndOpponent,
        IncrementPlayerCups,
    };

    // Making both equal drops a state left from an earlier showing; otherwise the first update
    // could start its flight again.
    void OnEnabled() override { _state = _currentState = AnimationState::None; }
    void OnUpdate() override;

    FIELDS(FIELD(_state), FIELD(_playerCoinFlow), FIELD(_opponentCoinFlow), FIELD(_objFollowers),
           FIELD(_objExtraBonusCoin), FIELD(_objBankCoin), FIELD(_ojbPlayerIcon), FIELD(_objOpponentIcon),
           FIELD(_postGameSound))

private:
    static void Fly(CoinFlow& flow, const Engine::SceneObject& from, const Engine::SceneObject& to);

    AnimationState _state{};
    // The state that OnUpdate handled last.
    AnimationState _currentState{};
    Engine::Ref<CoinFlow> _playerCoinFlow;
    Engine::Ref<CoinFlow> _opponentCoinFlow;
    Engine::Ref<Engine::SceneObject> _objFollowers;
    Engine::Ref<Engine::SceneObject> _objExtraBonusCoin;
    Engine::Ref<Engine::SceneObject> _objBankCoin;
    Engine::Ref<Engine::SceneObject> _ojbPlayerIcon;
    Engine::Ref<Engine::SceneObject> _objOpponentIcon;
    Engine::Ref<SoundBehaviour> _postGameSound;
};

} // namespace UISystem

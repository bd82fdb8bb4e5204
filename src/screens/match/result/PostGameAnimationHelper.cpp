/*
 * Starts coin flights and sounds when the animation state changes. OnUpdate compares _state with
 * the one it handled last, so a state that stays for many frames plays once, and the same state
 * plays again only after another was seen in between.
 */
#include "screens/match/result/PostGameAnimationHelper.h"

#include "foundation/sound/SoundBehaviour.h"
#include "ui/widgets/CoinFlow.h"

namespace UISystem {

void PostGameAnimationHelper::OnUpdate()
{
    if (_state == _currentState)
        return;
    // Noted before the switch, since several cases return early.
    _currentState = _state;
    switch (_state) {
    case AnimationState::None:
        return;
    case AnimationState::CoinFromFollowersToExtra:
        Fly(*_playerCoinFlow, *_objFollowers, *_objExtraBonusCoin);
        // Returning here skips the sound for the total currency below the switch, which goes with
        // the flights from the bank.
        return _postGameSound->Play(SoundTypes::PostGameAddExtraCurrency);
    case AnimationState::CoinFromBankToPlayer:
        Fly(*_playerCoinFlow, *_objBankCoin, *_ojbPlayerIcon);
        break;
    case AnimationState::CoinFromBankToOpponent:
        Fly(*_opponentCoinFlow, *_objBankCoin, *_objOpponentIcon);
        break;
    case AnimationState::CoinFromBankToPlayerAndOpponent:
        Fly(*_playerCoinFlow, *_objBankCoin, *_ojbPlayerIcon);
        Fly(*_opponentCoinFlow, *_objBankCoin, *_objOpponentIcon);
        break;
    case AnimationState::IncrementPlayerCups:
        return _postGameSound->Play(SoundTypes::PostGameIncrementPlayerCups);
    }
    _postGameSound->Play(SoundTypes::PostGameAddTotalCurrency);
}

void PostGameAnimationHelper::Fly(CoinFlow& flow, const Engine::SceneObject& from, const Engine::SceneObject& to)
{
    flow.SetStartPosition(from.Position());
    flow.SetEndPosition(to.Position());
    flow.Play();
}

} // namespace UISystem

#include "match/turn/TurnStateMachine.h"

#include "match/turn/ThrowResultState.h"
#include "match/turn/ThrowState.h"
#include "match_rules/ScoreSheet.h"

namespace Gameplay {

namespace {

class InitTurnState final : public BaseTurnState {
public:
    explicit InitTurnState(TurnStateMachine& context)
        : BaseTurnState(context)
        , _score(context.Match.Score)
    {
    }

    void OnEnter() override { PrepareThrow(_context, Shared::Messages::ScoreSheet(_score).GetLastThrow().StartPinsUp); }

private:
    Shared::Messages::MatchData& _score;
};

/// Watches a throw during which the players can talk, except while luck is at work.
class TalkingThrowResultState final : public ThrowResultState {
public:
    explicit TalkingThrowResultState(TurnStateMachine& context)
        : ThrowResultState(context)
        , _emojiChat(context.Match.EmojiChat)
    {
    }

private:
    void OnLuckSwitched(bool isAtWork) override { _emojiChat.SwitchInput(!isAtWork); }
    /// When the time has run out over the list of balls, the list has closed by now.
    void OnSettled() override { _emojiChat.OnBallSelectMenuSwitched(false); }

    UISystem::InGameEmojiChatModule& _emojiChat;
};

} // namespace

TurnStateMachine::TurnStateMachine(const TurnParts& parts)
    : ThrowMachine({parts.Services, parts.Scene, parts.Hud, parts.PhysicSubject, parts.StateContext, parts.BallSelect,
                    parts.EffectHelper})
    , Match(parts)
{
    AddState(TurnState::Init, std::make_unique<InitTurnState>(*this));
    AddState(TurnState::Throw, std::make_unique<ThrowState>(*this));
    AddState(TurnState::ThrowResult, std::make_unique<TalkingThrowResultState>(*this));
    AddState(TurnState::Exit, std::make_unique<BaseTurnState>(*this));
}

} // namespace Gameplay

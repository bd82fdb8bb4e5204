#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/data/StatTypes.h"
#include "engine/base/Map.h"
#include "engine/base/Random.h"
#include "engine/base/Subscriptions.h"
#include "lane/control/ISlingshot.h"
#include "match_rules/FrameInfo.h"
#include "model/match/EmojiChat.h"
#include "model/match/MatchMessages.h"

namespace UISystem {

class BallSelectModule;
class IInGameEmojiChatInput;

/// Turns what happens in a match into events of the chat. The server's config says how likely each of them moves the
/// opponent, and after how long. While one event waits for its time, the others are lost.
class InGameEmojiChatTriggerHelper final : public Engine::Object {
public:
    using EventType = Shared::Messages::EmojiChat::EventType;
    using CompletedState = Shared::Messages::MatchCompleted::CompletedState;
    using FrameInfos = Engine::Map<Engine::Text, std::vector<Shared::Messages::FrameInfo>>;

    static constexpr int MIN_BALL_CHANGE_COUNT = 2; ///< The number of picks in one turn that are worth a word.
    static constexpr float PLAYER_TURN_DURATION_WAITING = 15.0f; ///< seconds

    Engine::Event<const Engine::Text&> OnEventTriggered; ///< Tells the trigger's id.

    InGameEmojiChatTriggerHelper(Gameplay::ISlingshot& slingshot, Gameplay::ExtraEffectHelper& extraEffectHelper,
                                 BallSelectModule& ballSelectModule);

    void Setup(IInGameEmojiChatInput& playerEmojiInput);
    void Clear();

    void SwitchPlayerState(bool isPlayerTurn);
    void ToIngameState() { _isIngame = true; }
    void ToPostgameState() { _isIngame = false; }

    void OnGameStarted() { TrySend(EventType::game_start); }
    void OnThrowEnded(const FrameInfos& infos, const Engine::Text& playerId);
    void OnGameResultShowed(CompletedState gameResult, int32_t playerScore, int32_t opponentScore);

private:
    using Trigger = std::shared_ptr<Shared::Messages::EmojiChat::EventTrigger>;

    void TrySend(EventType type);
    /// Sends the most important of several events.
    void TrySendFirst(const std::vector<EventType>& types);
    void SendTrigger(const Shared::Messages::EmojiChat::EventTrigger& trigger);
    void DeliverTrigger();

    void OnLongTurn() { TrySend(EventType::player_long_turn); }
    void OnThrowStatusChanged(const Gameplay::SlingshotThrowStatus& status);
    void OnExtraEffectChanged(const Client::ExtraEffectType& type);
    void OnBallSelected(const Engine::Text& ballId);
    void OnPlayerEmojiClicked(const Engine::Text& emojiId);

    std::shared_ptr<Shared::Messages::EmojiChat::EmojiConfig> _config; ///< The chat's config, which is never null.
    Engine::Ref<Gameplay::ISlingshot> _slingshot;
    Engine::Ref<Gameplay::ExtraEffectHelper> _extraEffectHelper;
    Engine::Ref<BallSelectModule> _ballSelectModule;
    bool _isPlayerTurn = false;
    bool _isIngame = true;
    int _ballChangeCount = 0; ///< The changes of the ball in this turn of the player.
    Engine::Text _delayedTrigger; ///< The trigger that waits for its time. It is empty when none waits.
    Engine::Subscriptions _subscriptions;
};

/// Tells developers what the chat's rules decide, in the console and in the log.
void TellChatRule(std::string text);

} // namespace UISystem

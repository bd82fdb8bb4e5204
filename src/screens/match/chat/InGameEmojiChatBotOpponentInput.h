#pragma once

#include <memory>

#include "engine/base/Subscriptions.h"
#include "model/match/EmojiChat.h"
#include "screens/match/chat/IInGameEmojiChatInput.h"

namespace UISystem {

class InGameEmojiChatTriggerHelper;

/// Speaks for the opponent: a bot whose temper the server's config describes. Some time after the match it leaves.
class InGameEmojiChatBotOpponentInput final : public Engine::Object, public IInGameEmojiChatInput {
public:
    /// Without a profile the bot never says a word.
    InGameEmojiChatBotOpponentInput(InGameEmojiChatTriggerHelper& triggerHelper, const Engine::Text& botProfileId);

    bool IsLocked() const override { return _isLocked; }
    /// The lock is only kept for the module: the bot answers all the same.
    void SetLocked(bool isLocked) override { _isLocked = isLocked; }
    /// Nothing happens here, as the trigger helper hears of the turn from the module.
    void SwitchPlayerState(bool /*isPlayerTurn*/) override { }
    void Prepare(Client::ClientAnalytic& analytic) override;
    void ToIngameState() override { _isIngame = true; }
    void ToPostgameState() override;
    void Clear() override;

private:
    void HandleEventTrigger(const Engine::Text& triggerId);
    void UnlockAfterEmoji() { _isLockedAfterEmojiSended = false; }
    void Leave();

    Engine::Ref<InGameEmojiChatTriggerHelper> _triggerHelper;
    Engine::Ref<Client::ClientAnalytic> _analytic;
    /// The bot's profile, which is null when it has none.
    std::shared_ptr<Shared::Messages::EmojiChat::BotProfile> _botProfile;
    bool _isLocked = false;
    bool _isIngame = true;
    bool _isOppLeft = false;
    bool _isLockedAfterEmojiSended = false;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem

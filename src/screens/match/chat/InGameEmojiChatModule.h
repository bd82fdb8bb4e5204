#pragma once

#include <memory>

#include "screens/match/chat/InGameEmojiChatOutput.h"
#include "screens/match/chat/InGameEmojiChatPlayerInput.h"
#include "screens/match/chat/InGameEmojiChatTriggerHelper.h"

namespace UISystem {

/// Little pictures and phrases between the players of a match. They never travel over the network: the opponent's side
/// is a bot's. The match, and then the window after it, each bring their own buttons and bubbles.
class InGameEmojiChatModule final : public Engine::Object {
public:
    static inline Engine::Text SelectedBotProfileId; ///< The profile of the bot in the next match.

    int EmojiIngameSended = 0;
    int EmojiIngameReceived = 0;
    int EmojiPostgameSended = 0;
    int EmojiPostgameReceived = 0;

    Engine::Ref<InGameEmojiChatOutput> Output;

    explicit InGameEmojiChatModule(Client::ClientAnalytic& analytic)
        : _analytic(analytic)
    {
    }
    ~InGameEmojiChatModule() { Clear(); }

    /// Chooses the opponent's temper by chance.
    static void ChooseBotProfileId();

    void SetPlayerInput(InGameEmojiChatPlayerInput& playerInput);
    void SetOpponentInput(std::unique_ptr<IInGameEmojiChatInput> opponentInput);
    void SetTriggerHelper(std::unique_ptr<InGameEmojiChatTriggerHelper> triggerHelper);
    /// Gives the helper, or null before a match has set it.
    InGameEmojiChatTriggerHelper* TriggerHelper() const { return _triggerHelper.get(); }

    /// Starts to listen, until the module is cleared.
    void Prepare();
    void Clear();
    void ToIngameState();
    void ToPostgameState();

    void SwitchPlayerState(bool isPlayerTurn);
    /// While the chat is switched off, the inputs stay locked, and nothing is shown or counted.
    void SwitchEnabled(bool isEnabled);
    void SwitchInput(bool isAvailable);
    void OnTurnNotifierLabelChanged(bool isShowed);
    void OnBallSelectMenuSwitched(bool isOpened);
    /// Tells players in their first match that time runs out.
    void ShowTimerEmoji();

private:
    IInGameEmojiChatInput* PlayerInput() const { return _playerInput.Get(); }
    void Lock(IInGameEmojiChatInput* input, bool isAvailable) const;
    void Listen();
    void OnPlayerEmoji(const Engine::Text& emojiId);
    void OnOpponentEmoji(const Engine::Text& emojiId);

    Client::ClientAnalytic& _analytic;
    Engine::Ref<InGameEmojiChatPlayerInput> _playerInput;
    std::unique_ptr<InGameEmojiChatTriggerHelper> _triggerHelper;
    /// The opponent's input, which listens to the trigger helper.
    std::unique_ptr<IInGameEmojiChatInput> _opponentInput;
    bool _isPrepared = false;
    bool _isEnabled = true;
    bool _isIngame = true;
    bool _isPlayerTurn = true;
    bool _isTouchNotifierShowed = false;
    bool _isBallSelectMenuShowed = false;
    Engine::Subscriptions _subscriptions; ///< The subscriptions to the inputs, while the module is prepared.
};

} // namespace UISystem

/*
 * Stands between two emoji inputs, the player's buttons and the opponent's side, and the output
 * that shows what was said. `Prepare` subscribes to both inputs and starts them; from then on each
 * emoji is counted for the match or the time after it and handed to the output, if there is one.
 * Changes of turn and phase are passed on to the inputs and the trigger helper. The flags for the
 * chat, the turn notifier and the ball menu together decide whether an input is locked.
 */
#include "screens/match/chat/InGameEmojiChatModule.h"

#include "core/data/ConfigLocator.h"
#include "core/data/constants/Chat.h"
#include "engine/base/Random.h"
#include "foundation/Director.h"
#include "integrations/ClientAnalytic.h"

using Client::ConfigLocator;
using Shared::Messages::EmojiChat::EmojiConfig;

namespace UISystem {

void InGameEmojiChatModule::ChooseBotProfileId()
{
    // Emptied first, so that without a config or profiles the bot of the last match does not stay
    // on.
    SelectedBotProfileId = {};
    const auto config = ConfigLocator::BorrowTypedConfig<EmojiConfig>();
    if (config && !config->BotProfiles.empty())
        SelectedBotProfileId = Engine::Random::Shared().Pick(config->BotProfiles)->Id;
}

// --- What it works with

void InGameEmojiChatModule::SetPlayerInput(InGameEmojiChatPlayerInput& playerInput)
{
    using namespace Game::Constants;
    _playerInput = playerInput;
    playerInput.SetupEmojis({DefaultChatEmojiIds.begin(), DefaultChatEmojiIds.end()},
                            {DefaultChatPhraseIds.begin(), DefaultChatPhraseIds.end()});
    // Before `Prepare` the input is only stored, as `Prepare` subscribes to it later.
    if (!_isPrepared)
        return;
    Listen();
    // The new input takes on the lock that the flags ask for: buttons brought in while the chat is
    // off start locked.
    Lock(PlayerInput(), /*isAvailable=*/true);
}

void InGameEmojiChatModule::SetOpponentInput(std::unique_ptr<IInGameEmojiChatInput> opponentInput)
{
    // The subscriptions go before the old input is destroyed, and `Listen` makes them anew for
    // both sides.
    _subscriptions.Clear();
    _opponentInput = std::move(opponentInput);
    if (!_isPrepared)
        return;
    Listen();
    Lock(_opponentInput.get(), /*isAvailable=*/true);
}

void InGameEmojiChatModule::SetTriggerHelper(std::unique_ptr<InGameEmojiChatTriggerHelper> triggerHelper)
{
    _triggerHelper = std::move(triggerHelper);
    // The setup needs the player's input and a prepared module. If either is still missing,
    // `Prepare` can make up for it.
    if (_isPrepared && _triggerHelper && _playerInput)
        _triggerHelper->Setup(*_playerInput);
}

void InGameEmojiChatModule::Listen()
{
    // Starting from nothing keeps the input that did not change from being subscribed twice, which
    // would count its emojis double.
    _subscriptions.Clear();
    if (_playerInput)
        _subscriptions.Add(_playerInput->OnEmojiClicked, {*this, &InGameEmojiChatModule::OnPlayerEmoji});
    if (_opponentInput)
        _subscriptions.Add(_opponentInput->OnEmojiClicked, {*this, &InGameEmojiChatModule::OnOpponentEmoji});
}

void InGameEmojiChatModule::Prepare()
{
    if (std::exchange(_isPrepared, true))
        return;
    Listen();
    for (IInGameEmojiChatInput* input : {PlayerInput(), _opponentInput.get()})
        if (input)
            input->Prepare(_analytic);
    if (_triggerHelper && _playerInput)
        _triggerHelper->Setup(*_playerInput);
}

void InGameEmojiChatModule::Clear()
{
    // Only the first call after `Prepare` does anything, so the destructor may call this again.
    if (!std::exchange(_isPrepared, false))
        return;
    _subscriptions.Clear();
    for (IInGameEmojiChatInput* input : {PlayerInput(), _opponentInput.get()})
        if (input)
            input->Clear();
    if (_triggerHelper)
        _triggerHelper->Clear();
}

// --- Where the match stands

void InGameEmojiChatModule::ToIngameState()
{
    _isIngame = true;
    for (IInGameEmojiChatInput* input : {PlayerInput(), _opponentInput.get()})
        if (input)
            input->ToIngameState();
    if (_triggerHelper)
        _triggerHelper->ToIngameState();
}

void InGameEmojiChatModule::ToPostgameState()
{
    _isIngame = false;
    _isTouchNotifierShowed = false;
    _isBallSelectMenuShowed = false;
    for (IInGameEmojiChatInput* input : {PlayerInput(), _opponentInput.get()})
        if (input)
            input->ToPostgameState();
    if (_triggerHelper)
        _triggerHelper->ToPostgameState();
}

void InGameEmojiChatModule::SwitchPlayerState(bool isPlayerTurn)
{
    _isPlayerTurn = isPlayerTurn;
    // The ball menu belongs to the player's turn, so its flag falls when the opponent's begins.
    // The locks themselves follow with the next call of `Lock`.
    _isBallSelectMenuShowed &= isPlayerTurn;
    for (IInGameEmojiChatInput* input : {PlayerInput(), _opponentInput.get()})
        if (input)
            input->SwitchPlayerState(isPlayerTurn);
    if (_triggerHelper)
        _triggerHelper->SwitchPlayerState(isPlayerTurn);
}

// --- Who may speak

void InGameEmojiChatModule::Lock(IInGameEmojiChatInput* input, bool isAvailable) const
{
    // One reason is enough to lock: with the chat on and the input available, a visible turn
    // notifier still locks it.
    if (input)
        input->SetLocked(!_isEnabled || !isAvailable || _isTouchNotifierShowed || _isBallSelectMenuShowed);
}

void InGameEmojiChatModule::SwitchEnabled(bool isEnabled)
{
    _isEnabled = isEnabled;
    // Availability is read back from the lock, so switching the chat on does not open an input
    // that is locked. That takes a later `SwitchInput(true)`, which the notifier and the ball menu
    // also cause.
    for (IInGameEmojiChatInput* input : {PlayerInput(), _opponentInput.get()})
        if (input)
            Lock(input, !input->IsLocked());
}

void InGameEmojiChatModule::SwitchInput(bool isAvailable)
{
    Lock(PlayerInput(), isAvailable);
    Lock(_opponentInput.get(), isAvailable);
}

void InGameEmojiChatModule::OnTurnNotifierLabelChanged(bool isShowed)
{
    _isTouchNotifierShowed = isShowed;
    // True does not force the inputs open: if the label vanishes while the ball menu is open, the
    // menu's flag keeps them locked.
    SwitchInput(true);
}

void InGameEmojiChatModule::OnBallSelectMenuSwitched(bool isOpened)
{
    // A menu reported open during the opponent's turn does not lock the chat.
    _isBallSelectMenuShowed = _isPlayerTurn && isOpened;
    SwitchInput(true);
}

// --- What was said

void InGameEmojiChatModule::OnPlayerEmoji(const Engine::Text& emojiId)
{
    if (!_isEnabled)
        return;
    // The emoji counts even when there is no output to show it.
    ++(_isIngame ? EmojiIngameSended : EmojiPostgameSended);
    if (Output)
        Output->ShowPlayerEmoji(emojiId);
}

void InGameEmojiChatModule::OnOpponentEmoji(const Engine::Text& emojiId)
{
    if (!_isEnabled)
        return;
    ++(_isIngame ? EmojiIngameReceived : EmojiPostgameReceived);
    if (Output)
        Output->ShowOpponentEmoji(emojiId);
}

void InGameEmojiChatModule::ShowTimerEmoji()
{
    constexpr float SECONDS = 5.0f;
    // This goes straight to the output, past the counters and the check whether the chat is on.
    if (Output)
        Output->ShowPlayerEmoji("emoji_timer", SECONDS);
}

} // namespace UISystem

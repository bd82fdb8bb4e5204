/*
 * Decides when the player can open the chat panel, and passes the picks on. The button is visible
 * when the setting allows chat, no lock is set, and the slingshot is idle or it is not the
 * player's turn. Separately, a pick disables the button for a fixed delay. Prepare makes the
 * subscriptions and Clear removes them, and the click handlers need the analytics object that
 * Prepare stores.
 */
#include "screens/match/chat/InGameEmojiChatPlayerInput.h"

#include "core/data/constants/Chat.h"
#include "foundation/Director.h"
#include "foundation/Settings.h"
#include "integrations/ClientAnalytic.h"
#include "ui/widgets/UIButton.h"

using Gameplay::SlingshotMode;

namespace UISystem {

void InGameEmojiChatPlayerInput::SetupEmojis(InGameEmojiChatPanel::Ids emojiIds, InGameEmojiChatPanel::Ids phraseIds)
{
    _chatPanel->SetupEmojis(std::move(emojiIds), std::move(phraseIds));
    _chatPanel->HidePanel();
}

void InGameEmojiChatPlayerInput::Prepare(Client::ClientAnalytic& analytic)
{
    _subscriptions.Clear();
    _analytic = analytic;
    _chatPanel->HidePanel();
    _subscriptions.Add(_chatPanel->OnEmojiClicked, {*this, &InGameEmojiChatPlayerInput::OnPicked});
    Bind(_subscriptions, Settings::IsChatEnabled(), {*this, &InGameEmojiChatPlayerInput::OnChatSetting});
    _subscriptions.Add(_btnChat->Command().OnClick, {*this, &InGameEmojiChatPlayerInput::OnChatClick});
    // The mode is bound only here, so Init has to come before Prepare for the slingshot to have a
    // say.
    if (_slingshotModule)
        Bind(_subscriptions, _slingshotModule->Mode(), {*this, &InGameEmojiChatPlayerInput::OnSlingshotMode});
}

void InGameEmojiChatPlayerInput::Clear()
{
    _subscriptions.Clear();
    // The pending unlock is cancelled before the check for the scene, because it would use the
    // button.
    Director::Instance().StateScheduler().Unschedule({*this, &InGameEmojiChatPlayerInput::UnlockAfterEmoji});
    if (!_chatPanel || !_btnChat)
        return; // The scene of the button and the panel is gone.
    _chatPanel->HidePanel();
    UnlockAfterEmoji(); // Nobody would unlock the button later.
}

bool InGameEmojiChatPlayerInput::IsSlingshotIdle() const
{
    return !_slingshotModule || _slingshotModule->Mode().Get() == SlingshotMode::None;
}

void InGameEmojiChatPlayerInput::SetLocked(bool isLocked)
{
    _isLocked = isLocked;
    // A busy slingshot closes the panel only in the player's own turn. OnSlingshotMode passes the
    // unchanged lock in just to run this check again.
    if (isLocked || (_isPlayerState && !IsSlingshotIdle()))
        _chatPanel->HidePanel();
    UpdateButton();
}

void InGameEmojiChatPlayerInput::UpdateButton()
{
    _btnChat->Owner()->SetActive(Settings::IsChatEnabled().Get() && !_isLocked
                                 && (!_isPlayerState || IsSlingshotIdle()));
}

void InGameEmojiChatPlayerInput::OnChatClick(UIButton& /*button*/)
{
    if (_isLocked || _isLockedAfterEmojiSended)
        return;
    _analytic->TrackEvent("emoji_menu", {{"emoji_source", EmojiSource(_isIngame)}});
    _chatPanel->ShowPanel();
}

void InGameEmojiChatPlayerInput::OnPicked(const Engine::Text& emojiId)
{
    _analytic->TrackEvent("emoji_sent", {{"emoji_source", EmojiSource(_isIngame)}, {"emoji_id", emojiId.Str()}});
    OnEmojiClicked.Raise(emojiId);
    // Disabling is kept apart from the visibility that UpdateButton sets. A change of the
    // slingshot's mode during the delay can hide or show the button, but does not end the delay.
    _btnChat->SetEnable(false);
    _isLockedAfterEmojiSended = true;
    Director::Instance().StateScheduler().Schedule({*this, &InGameEmojiChatPlayerInput::UnlockAfterEmoji},
                                                   Game::Constants::DELAY_AFTER_EMOJI_SENDED);
}

void InGameEmojiChatPlayerInput::UnlockAfterEmoji()
{
    _isLockedAfterEmojiSended = false;
    _btnChat->SetEnable(true);
}

} // namespace UISystem

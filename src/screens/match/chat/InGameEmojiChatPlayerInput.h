#pragma once

#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "lane/control/ISlingshot.h"
#include "screens/match/chat/IInGameEmojiChatInput.h"
#include "screens/match/chat/InGameEmojiChatPanel.h"

namespace UISystem {

/// The player's button, and the panel that it opens. The button is there while the player has a hand free.
class InGameEmojiChatPlayerInput final : public Engine::Behaviour, public IInGameEmojiChatInput {
public:
    /// Without a slingshot, only a lock keeps the player from chatting.
    void Init(Gameplay::ISlingshot* slingshotModule) { _slingshotModule = slingshotModule; }
    void SetupEmojis(InGameEmojiChatPanel::Ids emojiIds, InGameEmojiChatPanel::Ids phraseIds);

    bool IsLocked() const override { return _isLocked; }
    void SetLocked(bool isLocked) override;
    void SwitchPlayerState(bool isPlayerTurn) override { _isPlayerState = isPlayerTurn; }
    void Prepare(Client::ClientAnalytic& analytic) override;
    void ToIngameState() override { _isIngame = true; }
    void ToPostgameState() override { _isIngame = false; }
    void Clear() override;

    FIELDS(FIELD(_btnChat), FIELD(_chatPanel))

private:
    bool IsSlingshotIdle() const;
    void UpdateButton();
    void OnChatSetting(const bool&) { UpdateButton(); }
    void OnSlingshotMode(const Gameplay::SlingshotMode&) { SetLocked(_isLocked); }
    void OnChatClick(UIButton&);
    void OnPicked(const Engine::Text& emojiId);
    void UnlockAfterEmoji();

    Engine::Ref<UIButton> _btnChat;
    Engine::Ref<InGameEmojiChatPanel> _chatPanel;
    Engine::Ref<Gameplay::ISlingshot> _slingshotModule;
    Engine::Ref<Client::ClientAnalytic> _analytic;
    bool _isLockedAfterEmojiSended = false;
    bool _isPlayerState = true; ///< It is the player's turn.
    bool _isIngame = true;
    bool _isLocked = false;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem

#pragma once

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"

namespace UISystem {

/// The source from which one side of the chat takes its emojis.
class IInGameEmojiChatInput {
public:
    Engine::Event<const Engine::Text&> OnEmojiClicked; ///< Tells the id of the emoji or of the phrase.

    virtual ~IInGameEmojiChatInput() = default;

    virtual bool IsLocked() const = 0;
    virtual void SetLocked(bool isLocked) = 0;
    virtual void SwitchPlayerState(bool isPlayerTurn) = 0;
    /// Starts to listen, until `Clear` is called.
    virtual void Prepare(Client::ClientAnalytic& analytic) = 0;
    virtual void ToIngameState() = 0;
    virtual void ToPostgameState() = 0;
    virtual void Clear() = 0;
};

/// Names the part of the game that an emoji comes from, for analytics.
constexpr const char* EmojiSource(bool isIngame) { return isIngame ? "ingame" : "postmatch"; }

} // namespace UISystem

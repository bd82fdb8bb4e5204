#pragma once

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"

namespace UISystem {

/// Where one side of the chat takes its emojis from.
class IInGameEmojiChatInput {
public:
    Engine::Event<const Engine::Text&> OnEmojiClicked; ///< the emoji's or the phrase's id

    virtual ~IInGameEmojiChatInput() = default;

    virtual bool IsLocked() const = 0;
    virtual void SetLocked(bool isLocked) = 0;
    virtual void SwitchPlayerState(bool isPlayerTurn) = 0;
    /// From here on it listens, until it is cleared.
    virtual void Prepare(Client::ClientAnalytic& analytic) = 0;
    virtual void ToIngameState() = 0;
    virtual void ToPostgameState() = 0;
    virtual void Clear() = 0;
};

/// From where in the game an emoji comes, for analytics.
constexpr const char* EmojiSource(bool isIngame) { return isIngame ? "ingame" : "postmatch"; }

} // namespace UISystem

/*
 * Describes the sign-in messages as text, leaving out the tokens themselves.
 */
#include "model/session/SessionMessages.h"

#include "engine/base/Format.h"
#include "model/match/MatchMessages.h"
#include "model/player/PlayerComponents.h"
#include "model/player/PlayerSharedModel.h"

namespace Shared::Messages {

std::string AuthMessageRequest::ToString() const
{
    std::string text;
    for (const std::shared_ptr<AuthToken>& token : AuthTokens) {
        if (!token)
            continue;
        // Tested after the null check, so a null token leaves no blank line: a token, a null and a
        // token give two lines.
        if (!text.empty())
            text += '\n';
        text += Engine::Format("{0}-{1}", token->Platform, token->AuthTokenType);
    }
    return text;
}

std::string AuthMessageResponse::ToString() const
{
    // The player or either component may be absent. The text then shows default values, such as an
    // empty nick and a rating of 0.
    const auto info = Player ? Player->GetComponent<Models::PlayerSharedInfo>() : nullptr;
    const auto state = Player ? Player->GetComponent<Models::PlayerSharedState>() : nullptr;
    return Engine::Format("AuthMessageResponse: nick: {0} PID: {1} Login State: {2} Rating: {3} Reason: {4}",
                          info ? info->Nick : Text(), Player ? Player->PlayerId : Text(),
                          state ? state->LogicState : PlayerLogicState(), info ? info->Rating : 0, FailReason);
}

} // namespace Shared::Messages

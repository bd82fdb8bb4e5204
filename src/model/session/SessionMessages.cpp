#include "model/session/SessionMessages.h"

#include "engine/base/Format.h"

namespace Shared::Messages {

std::string AuthMessageRequest::ToString() const
{
    std::string text;
    for (const std::shared_ptr<AuthToken>& token : AuthTokens) {
        if (!token)
            continue;
        if (!text.empty())
            text += '\n';
        text += Engine::Format("{0}-{1}", token->Platform, token->AuthTokenType);
    }
    return text;
}

} // namespace Shared::Messages

#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseMessage.h"

namespace Shared::Messages::Configs {
struct Bot;
struct FallbackMatchData;
} // namespace Shared::Messages::Configs

namespace Shared::Messages::Testing {

/// The choice that the server made at sign-in.
struct AuthorizationReproduceContext : BaseReproduceContext {
    int32_t AbTestGroup = 0;

    MEMBERS(MEMBERS_OF(BaseReproduceContext), MEMBER(AbTestGroup))
};

/// The opponent that the server chose when a match started.
struct StartMatchReproduceContext : BaseReproduceContext {
    Text ReplayId;
    std::shared_ptr<Configs::Bot> replayBot;
    std::shared_ptr<Configs::FallbackMatchData> fallbackMatchData; ///< The result that was used when no replay was fit.

    MEMBERS(MEMBER(ReplayId), MEMBER(replayBot), MEMBER(fallbackMatchData), MEMBERS_OF(BaseReproduceContext))
};

/// Moves the server's clock for the account, to test timers and daily rewards.
struct WarpTimeRequest : BaseMessage {
    Text TimeSpanString; ///< A text of the form "[-][d.]hh:mm[:ss[.fffffff]]".

    /// Gives zero when the text is no time span. The answer is never absent.
    std::optional<TimeSpan> WarpTimeSpan() const;

    CATEGORY(Meta)
    MEMBERS(MEMBER(TimeSpanString), COMPUTED(WarpTimeSpan), MEMBERS_OF(BaseMessage))
};
struct WarpTimeResponse : BaseMessage {
    RESPONSE(WarpTimeResponse)
    DateTime CurrentTimeUTC; ///< The time that the server's clock shows from now on.

    MEMBERS(MEMBER(CurrentTimeUTC), MEMBERS_OF(BaseMessage))
};

/// Gives the account the true time back.
struct ResetWarpTimeRequest : BaseMessage {
    CATEGORY(Meta)
};
struct ResetWarpTimeResponse : BaseMessage {
    RESPONSE(ResetWarpTimeResponse)
    DateTime CurrentTimeUTC;

    MEMBERS(MEMBER(CurrentTimeUTC), MEMBERS_OF(BaseMessage))
};

} // namespace Shared::Messages::Testing

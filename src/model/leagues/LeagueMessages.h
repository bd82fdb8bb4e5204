#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseMessage.h"

namespace Shared::Messages {

struct ShortPlayerData;
namespace Entities {
struct BaseEntity;
}

namespace Leagues {

/// Either the table of the running season, or that of the last one.
enum class RatingKind : int32_t { Current, Previous };

/// One row of a league's table.
struct RatingSlot {
    std::shared_ptr<ShortPlayerData> Profile;
    int64_t SoftCount = 0;

    MEMBERS(MEMBER(Profile), MEMBER(SoftCount))
};

/// Asks for a page of the player's league table.
struct GetRatingRequest : BaseMessage {
    Leagues::RatingKind RatingKind{};
    int32_t Page = 0; ///< The first page is 0.
    int32_t PageSize = 0;

    CATEGORY(Meta)
    MEMBERS(MEMBER(RatingKind), MEMBER(Page), MEMBER(PageSize), MEMBERS_OF(BaseMessage))
};
struct GetRatingResponse : BaseMessage {
    RESPONSE(GetRatingResponse)
    List<std::shared_ptr<RatingSlot>> Slots; ///< The rows in the order of their places.
    int32_t Page = 0;

    MEMBERS(MEMBER(Slots), MEMBER(Page), MEMBERS_OF(BaseMessage))
};

/// Settles the last season: its reward, and the league of the new one.
struct PromoteLeagueRequest : BaseMessage {
    CATEGORY(Meta)
};
struct PromoteLeagueResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    List<std::shared_ptr<Entities::BaseEntity>> Rewards;

    MEMBERS(MEMBER(Rewards), MEMBERS_OF(DeltaResponse))
};

} // namespace Leagues
} // namespace Shared::Messages

#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
namespace Templates {
struct ItemWithCount;
}
} // namespace Shared::Messages::Entities

/// Something done outside the game that is rewarded once.
namespace Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents {

using Shared::Messages::Entities::BaseEntity;
using Shared::Messages::Entities::Templates::ItemWithCount;

enum class RewardableEventType : int32_t {
    None,
    JoinDiscord, ///< The player has joined the players' chat.
};

/// An event that the player has reported.
struct RewardableEvent {
    RewardableEventType EventId{};
    List<std::shared_ptr<ItemWithCount>> Rewards;
    bool RewardGiven = false;

    MEMBERS(MEMBER(EventId), MEMBER(Rewards), MEMBER(RewardGiven))
};

struct RewardableEventTemplate {
    RewardableEventType EventId{};
    List<std::shared_ptr<ItemWithCount>> Rewards;

    MEMBERS(MEMBER(EventId), MEMBER(Rewards))
};

struct RewardableEventsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "RewardableEventsConfig";
    List<std::shared_ptr<RewardableEventTemplate>> RewardableEvents = EMPTY;

    MEMBERS(MEMBER(RewardableEvents), MEMBERS_OF(BaseConfig))
};

/// Reports that the player has done what the event asks for.
struct OnRewardableEventRequest : BaseMessage {
    RewardableEventType EventId{};

    CATEGORY(Meta)
    MEMBERS(MEMBER(EventId), MEMBERS_OF(BaseMessage))
};
struct OnRewardableEventResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Claims the reward of a reported event.
struct GetEventRewardRequest : BaseMessage {
    RewardableEventType EventId{};

    CATEGORY(Meta)
    MEMBERS(MEMBER(EventId), MEMBERS_OF(BaseMessage))
};
struct GetEventRewardResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    List<std::shared_ptr<BaseEntity>> Rewards;

    MEMBERS(MEMBER(Rewards), MEMBERS_OF(DeltaResponse))
};

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents

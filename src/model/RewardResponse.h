#pragma once

#include <memory>

#include "model/BaseMessage.h"

namespace Shared::Messages {

namespace Entities {
struct BaseEntity;
}

/// Answers a claim or a purchase with the item given.
struct RewardResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    std::shared_ptr<Entities::BaseEntity> Reward;

    MEMBERS(MEMBER(Reward), MEMBERS_OF(DeltaResponse))
};

} // namespace Shared::Messages

namespace Orvel::Vesk::Serializer::Prototypes::Messages {

using Shared::Messages::RewardResponse;

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages

#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "model/BaseConfig.h"

namespace Orvel::Vesk::Serializer::Prototypes::Messages::Adjust {

/// The tokens under which the attribution service counts the unlocking of rooms.
struct RoomUnlockEventsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "RoomUnlockEventsConfig";
    struct RoomToken {
        using DeclaredIn = RoomUnlockEventsConfig;

        int32_t Room = 0;
        Text Token;

        MEMBERS(MEMBER(Room), MEMBER(Token))
    };

    List<std::shared_ptr<RoomToken>> AppleTokens;
    List<std::shared_ptr<RoomToken>> AndroidTokens;
    List<std::shared_ptr<RoomToken>> AmazonTokens;

    /// Gives the first token for the room in the list of the store "ios", "android" or "amazon", or null.
    std::shared_ptr<RoomToken> GetByStore(std::string_view store, int32_t room) const;

    MEMBERS(MEMBER(AppleTokens), MEMBER(AndroidTokens), MEMBER(AmazonTokens), MEMBERS_OF(BaseConfig))
};

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages::Adjust

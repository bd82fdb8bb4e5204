#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"

namespace Shared::Messages {

namespace Entities {
struct PlayerDataFallback;
}

/// Reads or changes the player's name and picture; a change carries one of the two and leaves the other null.
struct NickAvatarRequest : BaseMessage {
    Operation Command{};
    Text Nick;
    Text Avatar;
    Text Version;

    CATEGORY(Meta)
    std::string ToString() const override;
    MEMBERS(MEMBER(Command), MEMBER(Nick), MEMBER(Avatar), MEMBER(Version), MEMBERS_OF(BaseMessage))
};
struct NickAvatarResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    Operation Command{};
    Text Nick;
    Text Avatar;

    std::string ToString() const override;
    MEMBERS(MEMBER(Command), MEMBER(Nick), MEMBER(Avatar), MEMBERS_OF(DeltaResponse))
};

namespace Configs {

/// The values to show for players whose profile is empty, by their rating.
struct ProfileDataFallbackConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ProfileDataFallbackConfig";
    List<std::shared_ptr<Entities::PlayerDataFallback>> PlayerDataFallbacks = EMPTY;

    /// Gives the last entry whose range holds the rating, or else the first of all. Fails when there is none.
    std::shared_ptr<Entities::PlayerDataFallback> GetFallbackByRating(int32_t rating) const;
    bool Validate() const override;

    MEMBERS(MEMBER(PlayerDataFallbacks), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages

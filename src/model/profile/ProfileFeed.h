#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"

// The news journal of a profile: who looked at it, who reached what, and items that the phone makes up in between.

namespace Shared::Messages {

struct AchievementInfo;
struct ShortPlayerData;

enum class ProfileEventType : int32_t { ProfileViewed };

struct ProfileEvent {
    ProfileEventType Type{};

    MEMBERS(MEMBER(Type))
};

struct ProfileFeedEvent {
    std::shared_ptr<ProfileEvent> Event;
    int32_t Timestamp = 0; ///< Unix seconds
    std::shared_ptr<ShortPlayerData> PlayerInfo; ///< The player who did it.
    int64_t TotalEventsCount = 0; ///< The number of events that this one stands for.

    MEMBERS(MEMBER(Event), MEMBER(Timestamp), MEMBER(PlayerInfo), MEMBER(TotalEventsCount))
};

namespace NewsFeed::Requests {

struct GetProfileFeedRequest : BaseMessage {
    int32_t Page = 0; ///< The first page is 0.
    int32_t PageSize = 0;

    CATEGORY(Meta)
    MEMBERS(MEMBER(Page), MEMBER(PageSize), MEMBERS_OF(BaseMessage))
};
struct GetProfileFeedResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    List<std::shared_ptr<ProfileFeedEvent>> Events; ///< The events about the player's own profile.
    List<std::shared_ptr<AchievementInfo>> Feed; ///< The news about other players.

    MEMBERS(MEMBER(Events), MEMBER(Feed), MEMBERS_OF(DeltaResponse))
};

/// Tells that the player looks at somebody's profile.
struct SendProfileViewedRequest : BaseMessage {
    Text ViewedProfileId;

    CATEGORY(Meta)
    MEMBERS(MEMBER(ViewedProfileId), MEMBERS_OF(BaseMessage))
};
struct SendProfileViewedResponse : BaseMessage {
    RESPONSE(SendProfileViewedResponse)
};

} // namespace NewsFeed::Requests

namespace Configs {

struct ProfileFeedConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ProfileFeedConfig";
    int32_t MaxEventsInFeed = 0;
    float FakeViewChance = 0.0f;

    MEMBERS(MEMBER(MaxEventsInFeed), MEMBER(FakeViewChance), MEMBERS_OF(BaseConfig))
};

struct AchievementVisual {
    Text AchievementTemplateId;
    Text Description; ///< The key of the news text.

    MEMBERS(MEMBER(AchievementTemplateId), MEMBER(Description))
};

struct ProfileFeedVisualConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ProfileFeedVisualConfig";
    List<std::shared_ptr<AchievementVisual>> AchievementVisuals = EMPTY;

    MEMBERS(MEMBER(AchievementVisuals), MEMBERS_OF(BaseConfig))
};

struct JournalFakeEvent {
    Text Id = "";
    Text Value = ""; ///< The key of the news text.

    MEMBERS(MEMBER(Id), MEMBER(Value))
};

/// News that the phone makes up by itself.
struct JournalFakeEventsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "JournalFakeEventsConfig";
    int64_t ShowIntervalInMinutes = 0;
    List<std::shared_ptr<JournalFakeEvent>> Events = EMPTY;

    /// Checks that no id comes twice.
    bool Validate() const override;

    MEMBERS(MEMBER(ShowIntervalInMinutes), MEMBER(Events), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages

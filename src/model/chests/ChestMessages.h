#pragma once

#include <cstdint>
#include <memory>

#include "model/RewardResponse.h"

namespace Shared::Messages {

struct MainMenuChest;
struct WinChest;

namespace RewardLine {

struct GetWinChestsRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GetWinChestsResponse : BaseMessage {
    RESPONSE(GetWinChestsResponse)
    List<std::shared_ptr<WinChest>> Chests; ///< All win chests that the player has.

    MEMBERS(MEMBER(Chests), MEMBERS_OF(BaseMessage))
};

/// A request about one of the player's win chests.
struct WinChestRequest : BaseMessage {
    Text WinChestId;

    CATEGORY(Meta)
    MEMBERS(MEMBER(WinChestId), MEMBERS_OF(BaseMessage))
};

/// Starts the timer after which the chest can be opened.
struct StartWinChestUnlockRequest : WinChestRequest { };
struct StartWinChestUnlockResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    DateTime UnlockDate;
    int32_t UnlockTimestamp = 0;

    MEMBERS(MEMBER(UnlockDate), MEMBER(UnlockTimestamp), MEMBERS_OF(DeltaResponse))
};

/// Opens the chest at once for gold.
struct UnlockChestWithHardRequest : WinChestRequest { };
struct UnlockChestWithHardResponse : RewardResponse {
    using RewardResponse::RewardResponse;
};

/// Opens the chest once its time has run.
struct ClaimWinChestRewardRequest : WinChestRequest { };
struct ClaimWinChestRewardResponse : RewardResponse {
    using RewardResponse::RewardResponse;
};

/// The tutorial hands out a chest of its own; it becomes the player's only one.
struct GiveTutorialWinChestRequest : BaseMessage {
    /// The points of the season that come with the chest, as the first match's result says.
    static constexpr int32_t REWARD_POINTS = 7;

    CATEGORY(Meta)
};
struct GiveTutorialWinChestResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    std::shared_ptr<Messages::WinChest> WinChest;

    MEMBERS(MEMBER(WinChest), MEMBERS_OF(DeltaResponse))
};

} // namespace RewardLine

namespace MainMenuChests {

/// The free chest of the main menu.
struct GetMainMenuChestRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GetMainMenuChestResponse : BaseMessage {
    RESPONSE(GetMainMenuChestResponse)
    std::shared_ptr<MainMenuChest> Chest;

    MEMBERS(MEMBER(Chest), MEMBERS_OF(BaseMessage))
};

struct ClaimMainMenuChestRewardRequest : BaseMessage {
    CATEGORY(Meta)
};
struct ClaimMainMenuChestRewardResponse : RewardResponse {
    using RewardResponse::RewardResponse;
};

} // namespace MainMenuChests
} // namespace Shared::Messages

#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "model/BaseConfig.h"
#include "model/RewardResponse.h"
#include "model/entities/EntityType.h"

namespace Shared::Messages {

namespace Entities::Templates {
struct ItemWithCount;
}

namespace WheelOfFortune {

/// The player faces the free wheel while holding a free ticket, else the paid one.
enum class SpinnerType : int32_t { None, Free, Paid };

struct SpinTicket {
    SpinnerType Type;
    int32_t Count = 0;
    std::optional<int32_t> LastGivenTimestamp;

    explicit SpinTicket(SpinnerType type = SpinnerType::None)
        : Type(type)
    {
    }

    BUILT_FROM_MEMBERS
    MEMBERS(MEMBER(Type), MEMBER(Count), MEMBER(LastGivenTimestamp))
};

/// One wheel. The server draws what is on it and what it stops at.
struct SpinnerTemplate {
    struct SpinnerDropTable {
        using DeclaredIn = SpinnerTemplate;

        Entities::EntityRarity Rarity{};
        Text EntityId = "";
        uint32_t Weight = 0;
        int32_t Count = 0;

        MEMBERS(MEMBER(Rarity), MEMBER(EntityId), MEMBER(Weight), MEMBER(Count))
    };

    struct RoomSpinnerDropTable {
        using DeclaredIn = SpinnerTemplate;

        int32_t Room = 0;
        List<std::shared_ptr<SpinnerDropTable>> ItemsDropTable = EMPTY;

        MEMBERS(MEMBER(Room), MEMBER(ItemsDropTable))
    };

    uint64_t GoldPrice = 0; ///< The gold for one spin.
    List<std::shared_ptr<RoomSpinnerDropTable>> ItemsDropTable = EMPTY;

    /// Gives the drop table of the first row for the room. Fails without one.
    const List<std::shared_ptr<SpinnerDropTable>>& GetDropTableByRoom(int32_t room) const;

    MEMBERS(MEMBER(GoldPrice), MEMBER(ItemsDropTable))
};

namespace Config {

struct WheelOfFortuneConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "WheelOfFortuneConfig";
    uint32_t MaxFreeTickets = 1; ///< The most free tickets that a player can hold.
    std::shared_ptr<SpinnerTemplate> FreeSpinner = std::make_shared<SpinnerTemplate>();
    std::shared_ptr<SpinnerTemplate> PaidSpinner = std::make_shared<SpinnerTemplate>();

    MEMBERS(MEMBER(MaxFreeTickets), MEMBER(FreeSpinner), MEMBER(PaidSpinner), MEMBERS_OF(Configs::BaseConfig))
};

} // namespace Config

namespace Requests {

/// Asks which wheel the player faces, and what is on it.
struct GetSpinnerItemsRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GetSpinnerItemsResponse : BaseMessage {
    RESPONSE(GetSpinnerItemsResponse)
    WheelOfFortune::SpinnerType SpinnerType{};
    List<std::shared_ptr<Entities::Templates::ItemWithCount>> Items; ///< The prizes in the order of the segments.

    MEMBERS(MEMBER(SpinnerType), MEMBER(Items), MEMBERS_OF(BaseMessage))
};

struct BuySpinnerTicketRequest : BaseMessage {
    SpinnerType Type{};

    CATEGORY(Meta)
    MEMBERS(MEMBER(Type), MEMBERS_OF(BaseMessage))
};
struct BuySpinnerTicketResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Spends a ticket of the wheel that the player faces.
struct SpinSpinnerRequest : BaseMessage {
    CATEGORY(Meta)
};
struct SpinSpinnerResponse : RewardResponse {
    using RewardResponse::RewardResponse;
};

} // namespace Requests
} // namespace WheelOfFortune
} // namespace Shared::Messages

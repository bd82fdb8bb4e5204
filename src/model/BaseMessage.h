#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/TypeName.h"
#include "model/Members.h"

namespace Shared::Messages {

/// What went wrong on the server: general codes, sign-in from 10000, meta-game from 20000, match and features from
/// 30000.
enum class ErrorType : int32_t {
    Ok = 0,
    UnknownException = 1,
    Error = 2,
    Disconnected = 3,
    NoConnection = 4,
    AuthenticationError = 10000,
    AuthenticationErrorInvalidVersion = 10001,
    AuthenticationErrorNeedUpdateVersion = 10002,
    MetagameException = 20000,
    NotEnoughUpgradeCards = 20001,
    NotEnoughUpgradeSilver = 20002,
    NotEnoughUpgradeGold = 20003,
    FullyUpgraded = 20004,
    PresetNotFound = 20005,
    PresetIsInvalid = 20006,
    EntityExpired = 20007,
    NotEnoughResources = 20008,
    BadConfig = 20009,
    EntityNotFound = 20010,
    PlayerNameTooShort = 20011,
    PlayerNameTooLong = 20012,
    PlayerNameInvalidSymbols = 20013,
    PlayerNameFoulWord = 20014,
    MatchException = 30000,
    PurchaseException = 31000,
    AlreadyPurchased = 31001,
    ChestNotOpened = 31002,
    AdHandlingException = 31003,
    WinChestsException = 31004,
    RewardLineException = 31005,
    NotEnoughGold = 31006,
    NotEnoughSilver = 31007,
    QuestsException = 31008,
    PveException = 31009,
    AdRewardLineException = 31010,
    WheelOfFortuneException = 31011,
    AlreadyGiven = 31012,
    DonateDailyRewardNotAvailable = 31013,
    DonateDailyNotUnlocked = 31014,
    MatchAlreadyEnded = 31015,
};

/// Why a request failed.
struct BaseError {
    Text Message;
    int32_t _Type = 0; ///< The code as it travels, which may be one that this client has no name for.

    BaseError() = default;
    explicit BaseError(ErrorType error)
        : _Type(static_cast<int32_t>(error))
    {
    }
    ErrorType Type() const { return static_cast<ErrorType>(_Type); }

    MEMBERS(MEMBER(Message), MEMBER(_Type))
};

namespace Testing {

/// Lets the server repeat a situation exactly. Null in normal play; the client only reads it.
struct BaseReproduceContext {
    int32_t Seed = 0; ///< The seed of the server's random draws.

    virtual ~BaseReproduceContext() = default;
    MEMBERS(MEMBER(Seed))
};

} // namespace Testing

/// What a request does with a preset, an attribute or a name.
enum class Operation : int32_t { Get, Set, Delete };

enum class MessageCategory : int32_t { None, Meta, Match, Auth };

/// The request id of a message that was not sent yet.
inline constexpr int32_t DEFAULT_REQUEST_ID = -1;

/// Everything exchanged with the game server: a request, the response with the same request id, or a push, whose id is
/// negative. The network client numbers the requests as it sends them.
struct BaseMessage {
    int32_t RequestId;
    Text Hash; ///< A free text of the server.
    std::shared_ptr<BaseError> Error; ///< The error is null when the request succeeded.
    std::shared_ptr<Testing::BaseReproduceContext> ReproduceContext;
    Text ConfigVersion; ///< The version of the server's game configuration, such as "12.3".

    explicit BaseMessage(int32_t requestId = DEFAULT_REQUEST_ID)
        : RequestId(requestId)
    {
    }
    virtual ~BaseMessage() = default;

    virtual MessageCategory Category() const { return MessageCategory::None; }
    /// Gives the text for logs: "[REQ:{id} Type: {class}]", in some classes with more.
    virtual std::string ToString() const;

    MEMBERS(MEMBER(RequestId), MEMBER(Hash), MEMBER(Error), MEMBER(ReproduceContext), MEMBER(ConfigVersion))
};

/// Stands first in a response or push: each is made with the id of the request that it answers.
#define RESPONSE(Name)                                                                                                 \
    explicit Name(int32_t requestId = 0)                                                                               \
        : BaseMessage(requestId)                                                                                       \
    {                                                                                                                  \
    }                                                                                                                  \
    BUILT_FROM_MEMBERS

/// Says what a message belongs to: `CATEGORY(Meta)`.
#define CATEGORY(name)                                                                                                 \
    ::Shared::Messages::MessageCategory Category() const override { return ::Shared::Messages::MessageCategory::name; }

/// A failure without anything else to say; the reason is in `Error`.
struct ErrorResponse : BaseMessage {
    RESPONSE(ErrorResponse)
    std::string ToString() const override;
};

namespace Models {

/// One part of the player's model: currencies, inventory, quests... It is known by its class.
struct IPlayerSharedComponent {
    virtual ~IPlayerSharedComponent() = default;
};

} // namespace Models

/// Responses to requests that changed the player have this base beside `BaseMessage`. Each component replaces the one
/// of the same class. `struct X : BaseMessage, IResponseWithComponentsDelta` lists `MEMBER(ChangedComponents)` at its
/// place.
struct IResponseWithComponentsDelta {
    List<std::shared_ptr<Models::IPlayerSharedComponent>> ChangedComponents;

protected:
    IResponseWithComponentsDelta() = default;
    virtual ~IResponseWithComponentsDelta() = default;
};

/// A response that tells what changed and no more, as most do:
/// `struct CheatGoldResponse : DeltaResponse { using DeltaResponse::DeltaResponse; };`
struct DeltaResponse : BaseMessage, IResponseWithComponentsDelta {
    RESPONSE(DeltaResponse)

    MEMBERS(MEMBER(ChangedComponents), MEMBERS_OF(BaseMessage))
};

/// Marks the requests of the developer console that change an account.
struct ICheatRequest {
protected:
    ICheatRequest() = default;
    virtual ~ICheatRequest() = default;
};

namespace BaseMessageHelpers {

/// A null message has the category `None`.
MessageCategory GetMessageCategory(const BaseMessage* baseMessage);

} // namespace BaseMessageHelpers

} // namespace Shared::Messages

// Some features have their messages here.
namespace Orvel::Vesk::Serializer::Prototypes::Messages {

using Shared::Messages::BaseMessage;
using Shared::Messages::DeltaResponse;

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages

template <>
struct Engine::NamedValues<Shared::Messages::ErrorType> {
    static std::string_view Name(Shared::Messages::ErrorType value);
};

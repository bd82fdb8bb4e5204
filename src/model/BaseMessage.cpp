/*
 * Writes the log texts of messages and failed responses, sorts messages by category, and gives the
 * error codes their names.
 */
#include "model/BaseMessage.h"

#include "engine/base/Format.h"

namespace Shared::Messages {

std::string BaseMessage::ToString() const
{
    // A message that was not sent yet prints its default id, as in "[REQ:-1 Type: ...]".
    return Engine::Format("[REQ:{0} Type: {1}]", RequestId, Engine::TypeNameOf(*this));
}

std::string ErrorResponse::ToString() const
{
    // `Error` may be null even here. An empty `BaseError` then stands in, whose code 0 reads as
    // `Ok`, so that logging never follows a null pointer.
    const BaseError error = Error ? *Error : BaseError();
    return Engine::Format("ErrorResponse: {0} - {1}", error.Type(), error.Message);
}

MessageCategory BaseMessageHelpers::GetMessageCategory(const BaseMessage* baseMessage)
{
    // The category comes from a virtual call, so null must be caught before it.
    return baseMessage ? baseMessage->Category() : MessageCategory::None;
}

} // namespace Shared::Messages

std::string_view Engine::NamedValues<Shared::Messages::ErrorType>::Name(Shared::Messages::ErrorType value)
{
    using enum Shared::Messages::ErrorType;
    // This list is kept by hand beside the enumeration: a code added to `ErrorType` must be added
    // here as well. The value may also be in neither, since `BaseError::Type` casts whatever
    // number arrived.
    return EnumList<Ok, UnknownException, Error, Disconnected, NoConnection, AuthenticationError,
                    AuthenticationErrorInvalidVersion, AuthenticationErrorNeedUpdateVersion, MetagameException,
                    NotEnoughUpgradeCards, NotEnoughUpgradeSilver, NotEnoughUpgradeGold, FullyUpgraded, PresetNotFound,
                    PresetIsInvalid, EntityExpired, NotEnoughResources, BadConfig, EntityNotFound, PlayerNameTooShort,
                    PlayerNameTooLong, PlayerNameInvalidSymbols, PlayerNameFoulWord, MatchException, PurchaseException,
                    AlreadyPurchased, ChestNotOpened, AdHandlingException, WinChestsException, RewardLineException,
                    NotEnoughGold, NotEnoughSilver, QuestsException, PveException, AdRewardLineException,
                    WheelOfFortuneException, AlreadyGiven, DonateDailyRewardNotAvailable, DonateDailyNotUnlocked,
                    MatchAlreadyEnded>::Name(value);
}

/*
 * Picks the token list of a store by its exact name, then searches that list alone for the room.
 */
#include "model/events/RoomUnlockEvents.h"

#include "model/session/SessionMessages.h"

namespace Orvel::Vesk::Serializer::Prototypes::Messages::Adjust {

std::shared_ptr<RoomUnlockEventsConfig::RoomToken> RoomUnlockEventsConfig::GetByStore(std::string_view store,
                                                                                      int32_t room) const
{
    const auto find = [room](const auto& tokens) { return Shared::Messages::FindBy(tokens, &RoomToken::Room, room); };
    if (store == StoreNames::Ios)
        return find(AppleTokens);
    if (store == StoreNames::Android)
        return find(AndroidTokens);
    if (store == StoreNames::Amazon)
        return find(AmazonTokens);
    // An unknown store gives the same null as a room without a token, so the caller cannot tell
    // the two apart.
    return nullptr;
}

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages::Adjust

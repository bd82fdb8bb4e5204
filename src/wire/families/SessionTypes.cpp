/*
 * Supplies the wire layer with the types of a session: signing in, errors, config announcements
 * and lists, player attributes and tokens. It also lists the base types of messages and configs.
 */
#include "model/BaseConfig.h"
#include "model/player/PlayerAttributes.h"
#include "model/player/PlayerSharedModel.h"
#include "model/session/SessionMessages.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using Shared::Messages::Configs::BaseConfig;

Wire::Rows Wire::SessionTypes()
{
    // BaseMessage and BaseConfig both have the number 0, which works as a pair only because
    // messages and configs are told apart by kind. ErrorResponse (29) and HandleLoginRequest (140)
    // stand without a counterpart, so a request and its response cannot be assumed for each
    // number.
    static constexpr Row ROWS[] = {
        Message<BaseMessage>(0),
        Config<BaseConfig>(0),
        Message<AuthMessageRequest>(1),
        Message<AuthMessageResponse>(2),
        Message<PlayerAttributesRequest>(15),
        Message<PlayerAttributesResponse>(16),
        Message<WipePlayerRequest>(23),
        Message<WipePlayerResponse>(24),
        Message<ErrorResponse>(29),
        Message<ConfigAnnounceRequest>(31),
        Message<ConfigAnnounceResponse>(32),
        Message<ConfigListRequest>(37),
        Message<ConfigListResponse>(38),
        Message<SetPlayerSourceRequest>(58),
        Message<SetPlayerSourceResponse>(59),
        Message<GetPlayerTokensRequest>(82),
        Message<GetPlayerTokensResponse>(83),
        Message<SendClientInfoRequest>(136),
        Message<SendClientInfoResponse>(137),
        Message<HandleLoginRequest>(140),
        Message<SetAdsetRequest>(198),
        Message<SetAdsetResponse>(199),
        Record<AuthToken>(),
        Record<BaseError>(),
        Record<ConfigAnnounceEntity>(),
        Record<ConfigListEntity>(),
    };
    return ROWS;
}

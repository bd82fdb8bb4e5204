#pragma once

#include "core/local_match/LocalMatchRouter.h"

namespace Network {

/// Plays a match alone, in any room that the player can enter.
class PracticeNetworkRouter final : public LocalMatchRouter {
public:
    PracticeNetworkRouter(Client::IPlayerData& playerData, int32_t roomId)
        : LocalMatchRouter(playerData)
        , _roomId(roomId)
    {
    }

    CustomNetworkMode CustomMode() const override { return CustomNetworkMode::Practice; }

private:
    int32_t Room() const override { return _roomId; }

    const int32_t _roomId;
};

} // namespace Network

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Shared::Messages {
struct BaseMessage;
}

namespace Client {

/// The phone's part in the lava event: joining, and the faces that stand for the other players. Everything that counts
/// is decided by the server.
class EventModule final : public Engine::Object {
public:
    EventModule(IPlayerData& playerData, Network::NetworkLayer& network)
        : _playerData(playerData)
        , _network(network)
    {
    }

    /// Gives how many steps over the lava had been taken when they were last shown after a match. The answer is -1
    /// before the first.
    int32_t LastShowedEventStage();
    void SetLastShowedEventStage(int32_t stage);

    /// Asks for the things that a new day may have begun: its free spin, reward and lava event.
    void CheckEvents();
    /// Asks the server to let the player in, and draws new opponents. Gives the request that was sent.
    std::shared_ptr<Shared::Messages::BaseMessage> StartLavaEvent();
    /// Gives the ids of the others' pictures. They stay the same until the next event.
    const std::vector<std::string>& GetGeneratedAvatars();
    bool IsLavaEventUnlocked() const;

private:
    void GenerateAvatars();

    IPlayerData& _playerData;
    Network::NetworkLayer& _network;
    std::vector<std::string> _avatarIds;
    int32_t _lastShowedEventStage = -1; ///< The stage that was last shown, which is -1 before it was read.
};

} // namespace Client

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

/// The lava event, as far as the phone has a say in it: joining, and whose faces stand for the other players. All that
/// counts is decided by the server.
class EventModule final : public Engine::Object {
public:
    EventModule(IPlayerData& playerData, Network::NetworkLayer& network)
        : _playerData(playerData)
        , _network(network)
    {
    }

    /// How many steps over the lava had been taken when they were last shown after a match; -1 before the first.
    int32_t LastShowedEventStage();
    void SetLastShowedEventStage(int32_t stage);

    /// Asks for what a new day may have begun: its free spin, reward and lava event.
    void CheckEvents();
    /// Asks the server to let the player in, and draws new opponents. Returns what was sent.
    std::shared_ptr<Shared::Messages::BaseMessage> StartLavaEvent();
    /// Ids of the others' pictures. They stay the same until the next event.
    const std::vector<std::string>& GetGeneratedAvatars();
    bool IsLavaEventUnlocked() const;

private:
    void GenerateAvatars();

    IPlayerData& _playerData;
    Network::NetworkLayer& _network;
    std::vector<std::string> _avatarIds;
    int32_t _lastShowedEventStage = -1; ///< -1 before it was read
};

} // namespace Client

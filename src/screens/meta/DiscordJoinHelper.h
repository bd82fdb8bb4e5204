#pragma once

#include "core/services/Forward.h"
#include "engine/base/Action.h"

namespace Client {

/// Invites players to the game's chat server. It never does.
class DiscordJoinHelper final : public Engine::Object {
public:
    explicit DiscordJoinHelper(CoreLoop::CoreServices& /*services*/) { }

    bool CanShowPopupOrReward() const { return false; }
    void StartDiscordFlow(const Engine::Action<>& callback) { callback(); }
};

} // namespace Client

#pragma once

#include "app/states/MatchState.h"

namespace Client::CoreLoop {

/// Plays a level of a sponsor's tower, which its router knows.
class PVEGameState final : public MatchState {
public:
    using MatchState::MatchState;

    void SetParameters(std::shared_ptr<Shared::Messages::MatchSyncResponse> /*parameters*/) override { }
    void OnEnter() override;
};

} // namespace Client::CoreLoop

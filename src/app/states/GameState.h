/*
 * Keeps the sync response from SetParameters until OnExit; OnEnter reads it at once, so the
 * parameters must be set before the state is entered.
 */
#pragma once

#include "app/states/MatchState.h"

namespace Client::CoreLoop {

/// Plays a match against another player.
class GameState final : public MatchState {
public:
    using MatchState::MatchState;

    void SetParameters(std::shared_ptr<Shared::Messages::MatchSyncResponse> parameters) override
    {
        _matchSyncResponse = std::move(parameters);
    }
    void OnEnter() override;
    void OnExit() override;

private:
    void OnGameEnded();

    std::shared_ptr<Shared::Messages::MatchSyncResponse> _matchSyncResponse;
};

} // namespace Client::CoreLoop

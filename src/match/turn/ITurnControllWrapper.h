#pragma once

#include <memory>

#include "engine/base/Action.h"
#include "model/match/PlayerMatchData.h"

namespace Gameplay {

using Shared::Messages::PlayerFrameData;
using Shared::Messages::ReplayTurnData;

/// Leads through one throw after the other, of a player who is there or of one who was recorded. The calls come in the
/// order `Start`, `Throw`, `GetReplay`, `Stop`.
class ITurnControllWrapper : public Engine::Object {
public:
    virtual ~ITurnControllWrapper() = default;

    virtual void Start(const PlayerFrameData& playerFrameData) = 0;
    /// Plays the throw. The callback comes once, when the result is settled.
    virtual void Throw(Engine::Action<> onThrowEnded, bool showTurnLabel) = 0;
    /// Chooses the ball for this throw, by its template's id.
    virtual void SetSelectedBall(const Engine::Text& selectedBallID) = 0;
    virtual std::shared_ptr<ReplayTurnData> GetReplay() = 0;
    /// Calls back when the throw may be passed over. The player's own throw is never cut short, and a recorded one is
    /// cut short only by `Stop`.
    virtual void Skip(Engine::Action<> onSkipped) = 0;
    /// Ends the throw, also in the middle of it.
    virtual void Stop() = 0;

    virtual void Update(float deltaTime) = 0;
    virtual void FixedUpdate(float fixedDeltaTime) = 0;
};

} // namespace Gameplay

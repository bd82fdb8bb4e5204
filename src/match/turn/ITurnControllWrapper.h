#pragma once

#include <memory>

#include "engine/base/Action.h"
#include "model/match/PlayerMatchData.h"

namespace Gameplay {

using Shared::Messages::PlayerFrameData;
using Shared::Messages::ReplayTurnData;

/// One throw after the other, of a player who is there or of one who was recorded: `Start`, `Throw`, `GetReplay`,
/// `Stop`.
class ITurnControllWrapper : public Engine::Object {
public:
    virtual ~ITurnControllWrapper() = default;

    virtual void Start(const PlayerFrameData& playerFrameData) = 0;
    /// The callback comes once, when it is settled what the throw has brought.
    virtual void Throw(Engine::Action<> onThrowEnded, bool showTurnLabel) = 0;
    /// The ball for this throw, by its template's id.
    virtual void SetSelectedBall(const Engine::Text& selectedBallID) = 0;
    virtual std::shared_ptr<ReplayTurnData> GetReplay() = 0;
    /// The callback comes when the throw may be passed over. The player's own is never cut short, and a recorded one is
    /// by `Stop` alone.
    virtual void Skip(Engine::Action<> onSkipped) = 0;
    /// Also in the middle of a throw.
    virtual void Stop() = 0;

    virtual void Update(float deltaTime) = 0;
    virtual void FixedUpdate(float fixedDeltaTime) = 0;
};

} // namespace Gameplay

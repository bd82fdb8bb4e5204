#pragma once

#include <string_view>
#include <vector>

#include "core/data/constants/FamePoints.h"
#include "core/services/Forward.h"
#include "lane/ObjectHolder.h"
#include "match/events/GameplayEvent.h"

namespace Gameplay {

using Game::Constants::FamePointsValuesTypes;

/// The things that reactions to events may touch. Each kind of match has its own context, and calls for things that it
/// does not have do nothing.
class IEventContext {
public:
    std::vector<GameplayEvent> FrameEvents; ///< The events since the last frame, the latest last.

    IEventContext(Gameplay::ObjectHolder& objectHolder, Client::IPlayerData& playerData)
        : _objectHolder(objectHolder)
        , _playerData(playerData)
    {
    }
    virtual ~IEventContext() = default;

    Gameplay::ObjectHolder& ObjectHolder() const { return _objectHolder; }
    Client::IPlayerData& PlayerData() const { return _playerData; }

    virtual void PlayThrowResultFX(Shared::Messages::ThrowResult /*throwResult*/) { }
    virtual void StopFullScreenExtraFX() { }
    virtual void SwitchFPTableState(bool /*show*/) { }
    virtual void PlaySpeedFX(float /*throwPower*/) { }
    virtual void StopSpeedFX() { }

    // --- Fame points of this turn

    virtual int32_t FamePoints() const { return 0; }
    virtual void SetFamePoints(int32_t /*famePoints*/) { }
    virtual void StopFamepointPrediction() { }
    virtual int32_t CalculateFamepointValue(FamePointsValuesTypes /*type*/, float /*conditionValue*/) { return 0; }
    virtual float GetFamepointForCurrentThrowStatus() { return 0.0f; }
    virtual void AddThrowFamepoints(FamePointsValuesTypes /*type*/, int32_t /*value*/, std::string_view /*text*/) { }

private:
    Gameplay::ObjectHolder& _objectHolder;
    Client::IPlayerData& _playerData;
};

} // namespace Gameplay

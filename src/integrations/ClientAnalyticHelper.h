#pragma once

#include <cstdint>

#include "core/services/Forward.h"
#include "integrations/AnalyticParameters.h"

namespace Client {

/// What every event tells about the player.
class ClientAnalyticHelper final {
public:
    /// Without player data it tells what holds for nobody.
    ClientAnalyticHelper(IPlayerData* playerData, const Tutorial::TutorialModule* tutorialModule)
        : _playerData(playerData)
        , _tutorialModule(tutorialModule)
    {
    }

    void FillBaseAnalyticParams(AnalyticParameters& data) const;

    /// -1 while the tutorial has not come to its sixth stage.
    int64_t GetTotalGames() const;
    /// Some events are told only at milestones: at each of the first twenty, then ever more rarely.
    static bool NeedTrackEventForValue(int64_t value);
    /// To which events of the shop and of matches add their own.
    static AnalyticParameters PlayerStats(IPlayerData& playerData);

private:
    IPlayerData* _playerData;
    const Tutorial::TutorialModule* _tutorialModule;
};

} // namespace Client

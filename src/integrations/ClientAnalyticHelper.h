#pragma once

#include <cstdint>

#include "core/services/Forward.h"

namespace Client {

/// Numbers about the player that several events tell.
class ClientAnalyticHelper final {
public:
    ClientAnalyticHelper(IPlayerData& playerData, Tutorial::TutorialModule& tutorialModule,
                         QuestModule& /*questModule*/)
        : _playerData(playerData), _tutorialModule(tutorialModule)
    {
    }

    /// -1 while the tutorial has not come to its sixth stage.
    int64_t GetTotalGames() const;
    /// Some events are told only at milestones: at each of the first twenty, then ever more rarely.
    static bool NeedTrackEventForValue(int64_t value);

private:
    IPlayerData& _playerData;
    Tutorial::TutorialModule& _tutorialModule;
};

} // namespace Client

#pragma once

#include <cstdint>

#include "core/services/Forward.h"
#include "integrations/AnalyticParameters.h"

namespace Client {

/// Gives the values that every event tells about the player.
class ClientAnalyticHelper final {
public:
    /// Takes the player's data. Without them the values are those for no player.
    ClientAnalyticHelper(IPlayerData* playerData, const Tutorial::TutorialModule* tutorialModule)
        : _playerData(playerData)
        , _tutorialModule(tutorialModule)
    {
    }

    void FillBaseAnalyticParams(AnalyticParameters& data) const;

    /// Gives the number of games, or -1 while the tutorial has not come to its sixth stage.
    int64_t GetTotalGames() const;
    /// Answers whether a number is a milestone. Some events are told only at these: at each of the first twenty, and
    /// then ever more rarely.
    static bool NeedTrackEventForValue(int64_t value);
    /// Gives the player's stats. Events of the shop and of matches add their own values to them.
    static AnalyticParameters PlayerStats(IPlayerData& playerData);

private:
    IPlayerData* _playerData;
    const Tutorial::TutorialModule* _tutorialModule;
};

} // namespace Client

#pragma once

#include <memory>
#include <vector>

#include "match_rules/ScoreSheet.h"
#include "model/match/PlayerMatchData.h"

namespace Shared::Messages {

/// Works on one player's side of a match: takes the recorded turns and keeps the score. It is a cheap view of the
/// record.
class PlayerMatch final {
public:
    explicit PlayerMatch(PlayerMatchData& data)
        : _data(&data)
    {
    }

    static std::shared_ptr<PlayerMatchData> Create(int32_t roomId, ControlType controlType,
                                                   std::shared_ptr<ShortPlayerData> playerData,
                                                   std::shared_ptr<PlayerRpgCharacteristics> playerRpgCharacteristics,
                                                   List<std::shared_ptr<MatchPinLayout>> pinLayouts, Text sequence);
    /// Makes a player as the server describes them.
    static std::shared_ptr<PlayerMatchData> Create(const MatchMetaData& syncData);
    static std::shared_ptr<MatchMetaData>
    CreateMetaData(int32_t roomId, ControlType controlType, std::shared_ptr<ShortPlayerData> playerData,
                   std::shared_ptr<PlayerRpgCharacteristics> playerRpgCharacteristics,
                   List<std::shared_ptr<MatchPinLayout>> pinLayouts, Text sequence);

    /// The answer is null in a record that came without an id.
    static Text IdOf(const MatchMetaData& metaData)
    {
        return metaData.PlayerData ? metaData.PlayerData->PlayerId : Text();
    }
    Text Id() const { return IdOf(*_data->MetaData); }
    ScoreSheet Sheet() const { return ScoreSheet(*_data->MetaData->MatchData); }

    void SyncMetaData(const MatchMetaData& syncData);

    /// The answer is false when the replay does not count, because it is damaged or of a throw that the sheet is not
    /// at. It is then kept as invalid. A replay that is held already changes nothing.
    bool AddPlayerTurn(const std::shared_ptr<ReplayTurnData>& replay);

    /// Gives the valid replays only.
    std::vector<std::shared_ptr<ReplayTurnData>> GetReplaysForFrame(int32_t frameNumber) const;
    std::shared_ptr<ReplayTurnData> GetReplayTurnData(int32_t frameNumber, int32_t throwNumber) const;
    /// Gives the replay at this place, valid or not, or null out of range.
    std::shared_ptr<ReplayTurnData> GetReplayTurnData(int32_t throwIndex) const;

    /// Tells how quickly the player throws: 1 for slow, 5 for brisk, 3 for hasty.
    int32_t GetMatchQuality() const;
    /// Gives the longest mean time of a throw that the quality allows, or 0 for an unknown quality.
    static float SecondsOfQuality(int32_t quality);

private:
    void Insert(const std::shared_ptr<ReplayTurnData>& replay);

    PlayerMatchData* _data;
};

} // namespace Shared::Messages

#pragma once

#include <memory>
#include <vector>

#include "match_rules/ScoreSheet.h"
#include "model/match/PlayerMatchData.h"

namespace Shared::Messages {

/// A player's side of a match at work: takes the recorded turns, keeps the score. A cheap view of the record.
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
    /// A player as the server describes them.
    static std::shared_ptr<PlayerMatchData> Create(const MatchMetaData& syncData);
    static std::shared_ptr<MatchMetaData>
    CreateMetaData(int32_t roomId, ControlType controlType, std::shared_ptr<ShortPlayerData> playerData,
                   std::shared_ptr<PlayerRpgCharacteristics> playerRpgCharacteristics,
                   List<std::shared_ptr<MatchPinLayout>> pinLayouts, Text sequence);

    /// Null in a record that came without one.
    static Text IdOf(const MatchMetaData& metaData)
    {
        return metaData.PlayerData ? metaData.PlayerData->PlayerId : Text();
    }
    Text Id() const { return IdOf(*_data->MetaData); }
    ScoreSheet Sheet() const { return ScoreSheet(*_data->MetaData->MatchData); }

    void SyncMetaData(const MatchMetaData& syncData);

    /// False when the replay does not count: it is damaged, or of a throw that the sheet is not at. It is then kept as
    /// invalid. A replay that is held already changes nothing.
    bool AddPlayerTurn(const std::shared_ptr<ReplayTurnData>& replay);

    /// Valid ones only.
    std::vector<std::shared_ptr<ReplayTurnData>> GetReplaysForFrame(int32_t frameNumber) const;
    std::shared_ptr<ReplayTurnData> GetReplayTurnData(int32_t frameNumber, int32_t throwNumber) const;
    /// By its place, valid or not; null out of range.
    std::shared_ptr<ReplayTurnData> GetReplayTurnData(int32_t throwIndex) const;

    /// How quickly the player throws: 1 for slow, 5 for brisk, 3 for hasty.
    int32_t GetMatchQuality() const;
    /// The mean time of a throw that a quality stands for, at most; 0 for a quality that there is not.
    static float SecondsOfQuality(int32_t quality);

private:
    void Insert(const std::shared_ptr<ReplayTurnData>& replay);

    PlayerMatchData* _data;
};

} // namespace Shared::Messages

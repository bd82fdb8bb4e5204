#pragma once

#include <memory>
#include <string>

#include "model/match/PlayerMatchData.h"

namespace Shared::Messages::ReplayRecording {

/// A whole match of one player, kept in a file to be played again in tests and in the tutorial.
struct RecordedReplay {
    Text Id = ""; ///< also the file's name; set when it is saved
    std::shared_ptr<PlayerMatchData> MatchData;
    Text CreatedDate = "";

    MEMBERS_BY_INDEX(MEMBER(Id), MEMBER(MatchData), MEMBER(CreatedDate))
};

/// Keeps recorded matches.
struct IReplayStorage {
    virtual ~IReplayStorage() = default;
    /// Where the record went.
    virtual std::string SaveReplay(RecordedReplay& recordedReplay) = 0;
    /// Null when nothing can be read there.
    virtual std::shared_ptr<RecordedReplay> LoadReplay(const std::string& path) = 0;
};

} // namespace Shared::Messages::ReplayRecording

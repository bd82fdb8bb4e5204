#pragma once

#include <memory>
#include <string>

#include "model/match/PlayerMatchData.h"

namespace Shared::Messages::ReplayRecording {

/// A whole match of one player, kept in a file to be played again in tests and in the tutorial.
struct RecordedReplay {
    Text Id = ""; ///< The id, which is also the file's name. It is set when the record is saved.
    std::shared_ptr<PlayerMatchData> MatchData;
    Text CreatedDate = "";

    MEMBERS_BY_INDEX(MEMBER(Id), MEMBER(MatchData), MEMBER(CreatedDate))
};

/// Keeps recorded matches.
struct IReplayStorage {
    virtual ~IReplayStorage() = default;
    /// Answers where the record was saved.
    virtual std::string SaveReplay(RecordedReplay& recordedReplay) = 0;
    /// The answer is null when nothing can be read there.
    virtual std::shared_ptr<RecordedReplay> LoadReplay(const std::string& path) = 0;
};

} // namespace Shared::Messages::ReplayRecording

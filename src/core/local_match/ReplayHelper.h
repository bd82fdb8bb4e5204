#pragma once

#include <memory>
#include <string>
#include <vector>

#include "model/match/RecordedReplay.h"

/// Whole matches of the local player, each in a file of the folder "Replays", for developers to play against and to
/// collect. A match of the game's own content is read in the same way.
class ReplayHelper final {
public:
    using RecordedReplay = Shared::Messages::ReplayRecording::RecordedReplay;

    // --- Developers' switches
    static inline bool ShouldPlayCharacterAnim = true;
    static inline bool ShouldSaveReplay = false; ///< Matches are recorded and kept.
    static inline bool EndlessTurnTime = false; ///< No throw is cut short.

    /// The match of the tutorial's opponent.
    static constexpr const char* TUTORIAL_SECOND_STAGE_SLINGSHOT_REPLAY_FOLDER =
        "Replays/TutorialSecondStage/Slingshot";

    /// Names the record by its match and the time. The answer is its path, or nothing when it could not be written.
    static std::string SaveRecordedReplay(RecordedReplay& record);

    /// Loads the record from a file, or else from the built-in resource of this path. The answer is null when neither
    /// is there or can be read.
    static std::shared_ptr<RecordedReplay> LoadRecordedReplay(const std::string& filePath);
    /// Loads a replay and replaces a file of the older format by one of today's. `modifiedPath` tells where that lies.
    static std::shared_ptr<RecordedReplay> LoadRecordedReplay(const std::string& filePath, std::string& modifiedPath);

    /// Writes the match once more, as if it had been recorded with today's version.
    static void UpdateReplayVersion(const std::string& filePath);
    static void DeleteAllReplays();
    /// Gives the files that can be read.
    static std::vector<std::string> GetAllReplayFiles();
};

/// Keeps recorded matches in the files of `ReplayHelper`.
struct ReplayHelperProxy final : Shared::Messages::ReplayRecording::IReplayStorage {
    std::string SaveReplay(ReplayHelper::RecordedReplay& recordedReplay) override
    {
        return ReplayHelper::SaveRecordedReplay(recordedReplay);
    }
    std::shared_ptr<ReplayHelper::RecordedReplay> LoadReplay(const std::string& path) override
    {
        return ReplayHelper::LoadRecordedReplay(path);
    }
};

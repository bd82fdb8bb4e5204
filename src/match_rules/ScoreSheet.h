#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "match_rules/FrameInfo.h"
#include "model/match/MatchData.h"

namespace Shared::Messages {

/// Lays three frames over a player's throws and scores them. A cheap view: make one wherever a sheet is asked. Frame
/// and throw numbers count from 1, throw indices from 0; out of range they answer 0, false or nothing.
///
/// Frames 1 and 2 end after a strike or two throws and take their bonus from the throws that follow. Frame 3 makes its
/// bonus throws itself.
class ScoreSheet final {
public:
    explicit ScoreSheet(MatchData& data);
    /// Makes a new sheet with the first throw waiting at a full rack.
    static std::shared_ptr<MatchData> Create();

    // --- Playing

    /// Ends the throw that waits, and makes the next one. Any other index changes nothing, and neither does any throw
    /// after the match.
    void SetThrowPinsUpAndProceedGame(const List<int32_t>& pinsUp, int32_t throwIndex, bool isPerfectThrow,
                                      const Text& selectedBall, const Text& pinLayout);
    void SetThrowFamePoints(int32_t famePoints, int32_t throwIndex);
    /// Takes over what the server knows. Throws that only this sheet has stay.
    void Sync(const MatchData& syncData);

    // --- Throws

    int32_t ThrowCount() const { return _data->Throws.Count(); }
    const ThrowData& GetLastThrow() const { return *_data->Throws.back(); }
    /// Gives the index of a throw that the sheet has reached, made or waiting.
    std::optional<int32_t> FindThrow(int32_t frameNumber, int32_t throwNumber) const;
    /// Gives the index of the throw, or of the frame's first throw, or 0 when the frame was not reached.
    int32_t GetThrowIndex(int32_t frameNumber, int32_t throwNumber) const;
    /// Gives the pins that the throw starts on. Only the throw that waits has an answer.
    List<int32_t> GetThrowPinsUp(int32_t throwIndex) const;
    int32_t GetThrowCountWithAllStartPinsUpFor(int32_t frameNumber, int32_t throwNumber) const;
    List<Text> GetPlayedBalls() const;

    int32_t GetFamePoints() const { return GetFamePointsTillThrowIndex(ThrowCount() - 1); }
    int32_t GetFamePointsTillThrowIndex(int32_t throwIndex) const;
    int32_t GetFamePointsTill(int32_t frameNumber, int32_t throwNumber) const;
    int32_t GetFamePointsTill(int32_t frameNumber) const;

    // --- Frames

    int32_t FrameCount() const { return _frameCount; }
    int32_t GetScore() const;
    /// Answers whether the turn goes to the next player after this throw.
    bool IsFrameClosedFor(int32_t frameNumber, int32_t throwNumber) const;
    bool IsMatchCompletedFor(int32_t frameNumber, int32_t throwNumber) const;
    /// Gives the score of every frame that was begun, from the throws made.
    std::vector<FrameInfo> GetFrameInfo() const { return GetFrameInfoTillThrowIndex(LastMadeThrow()); }
    std::vector<FrameInfo> GetFrameInfoTillThrowIndex(int32_t throwIndex) const;
    std::vector<FrameInfo> GetFrameInfoTill(int32_t frameNumber, int32_t throwNumber) const;
    /// Gives the scores as they stood when this frame closed.
    std::vector<FrameInfo> GetFrameInfoTill(int32_t frameNumber) const;

private:
    const ThrowData& Throw(int32_t index) const { return *_data->Throws[static_cast<size_t>(index)]; }
    bool HasFrame(int32_t frameNumber) const { return frameNumber >= 1 && frameNumber <= _frameCount; }
    int32_t Start(int32_t frameNumber) const { return _frameStarts[static_cast<size_t>(frameNumber - 1)]; }
    bool IsStrike(int32_t start) const;
    int32_t LastMadeThrow() const;
    ThrowResult First(int32_t index) const;
    ThrowResult Second(int32_t index, ThrowResult previous) const;
    /// Gives the frame's score as if the throws after `last` had not been made.
    FrameInfo StateTill(int32_t start, int32_t last) const;
    /// Gives the throw that ended the frame, or the latest it has.
    int32_t GetCloseThrowIndex(int32_t frameNumber) const;
    void LayFrames();
    void AddThrow(const List<int32_t>& startPinsUp);

    MatchData* _data;
    std::array<int32_t, 3> _frameStarts{}; ///< The index of each frame's first throw.
    int32_t _frameCount = 0;
};

} // namespace Shared::Messages

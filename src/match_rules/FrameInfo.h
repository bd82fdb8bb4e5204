#pragma once

#include <array>
#include <cstdint>

#include "model/match/ThrowResult.h"

namespace Shared::Messages {

/// One scored throw of a frame.
struct ThrowInfo {
    enum class ThrowScoreType : int32_t {
        None,
        CurrentFrame,
        ExtraFromNextOneFrame, ///< The first bonus throw.
        ExtraFromNextSecondFrame, ///< The second bonus throw, which follows when the first was a strike.
    };

    int32_t Score = 0; ///< The pins of the throw, or -1 while it is not yet made.
    ThrowScoreType Type{};
    ThrowResult Result{};

    friend bool operator==(const ThrowInfo&, const ThrowInfo&) = default;
};

/// The score of a frame at one moment. This copy does not change when the frame is scored again.
class FrameInfo final {
public:
    static constexpr int32_t MAX_THROW_SCORE_COUNT = 3;
    static constexpr int32_t INVALID_SCORE = -1;
    static constexpr ThrowInfo NO_THROW{INVALID_SCORE, ThrowInfo::ThrowScoreType::None, ThrowResult::None};

    bool IsClosed = false; ///< The frame's own throws are over.
    bool IsCompleted = false; ///< The frame's bonus throws are in as well.

    /// Fills the next free place. A fourth throw is left out.
    void AddThrowScore(int32_t score, ThrowInfo::ThrowScoreType type, ThrowResult result);

    /// These give the score with the bonus throws, and without them.
    int32_t FullScore() const;
    int32_t FrameScore() const;
    /// Answers whether the first throw was made and classified.
    bool IsValid() const;

    /// Throws count from 1. The answer is `None` for a throw that a frame cannot have.
    ThrowResult GetThrowResult(int32_t throwNumber) const;
    /// All values are zero when there is no throw.
    ThrowInfo GetLastThrowInfo() const;
    ThrowResult GetLastThrowResult() const { return GetLastThrowInfo().Result; }
    const std::array<ThrowInfo, MAX_THROW_SCORE_COUNT>& ThrowInfos() const { return _throws; }

    void CloneStatesFrom(const FrameInfo& other);
    /// Gives the throw to animate: the first one that scores more than it did in `previous`.
    ThrowInfo CalculateThrowInfoDelta(const FrameInfo& previous) const;

    friend bool operator==(const FrameInfo&, const FrameInfo&) = default;

private:
    std::array<ThrowInfo, MAX_THROW_SCORE_COUNT> _throws{NO_THROW, NO_THROW, NO_THROW};
};

} // namespace Shared::Messages

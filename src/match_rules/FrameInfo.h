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
        ExtraFromNextOneFrame, ///< a bonus throw
        ExtraFromNextSecondFrame, ///< the second bonus throw, after a strike as the first
    };

    int32_t Score = 0; ///< pins; -1 for a throw not yet made
    ThrowScoreType Type{};
    ThrowResult Result{};

    friend bool operator==(const ThrowInfo&, const ThrowInfo&) = default;
};

/// How a frame stands at one moment: a copy that never changes when the frame is scored again.
class FrameInfo final {
public:
    static constexpr int32_t MAX_THROW_SCORE_COUNT = 3;
    static constexpr int32_t INVALID_SCORE = -1;
    static constexpr ThrowInfo NO_THROW{INVALID_SCORE, ThrowInfo::ThrowScoreType::None, ThrowResult::None};

    bool IsClosed = false; ///< the frame's own throws are over
    bool IsCompleted = false; ///< its bonus throws are in as well

    /// Fills the next free place; a fourth throw is left out.
    void AddThrowScore(int32_t score, ThrowInfo::ThrowScoreType type, ThrowResult result);

    /// With the bonus throws, and without.
    int32_t FullScore() const;
    int32_t FrameScore() const;
    /// The first throw was made and classified.
    bool IsValid() const;

    /// Counts from 1; `None` for a throw that a frame cannot have.
    ThrowResult GetThrowResult(int32_t throwNumber) const;
    /// All zero when there is none.
    ThrowInfo GetLastThrowInfo() const;
    ThrowResult GetLastThrowResult() const { return GetLastThrowInfo().Result; }
    const std::array<ThrowInfo, MAX_THROW_SCORE_COUNT>& ThrowInfos() const { return _throws; }

    void CloneStatesFrom(const FrameInfo& other);
    /// The first throw that scores more than it did in `previous`: the one to animate.
    ThrowInfo CalculateThrowInfoDelta(const FrameInfo& previous) const;

    friend bool operator==(const FrameInfo&, const FrameInfo&) = default;

private:
    std::array<ThrowInfo, MAX_THROW_SCORE_COUNT> _throws{NO_THROW, NO_THROW, NO_THROW};
};

} // namespace Shared::Messages

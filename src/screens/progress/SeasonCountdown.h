#pragma once

#include <array>
#include <cstdint>

#include "foundation/GameTimer.h"

namespace Engine {
class Label;
}

namespace UISystem {

/// Shows how long a season still lasts: days, hours and minutes, each on a label of its own. It stops with the
/// application's state.
class SeasonCountdown final : public Engine::Object {
public:
    using Digits = std::array<Engine::Ref<Engine::Label>, 3>;

    Engine::Event<> OnEnded;

    SeasonCountdown();

    /// Counts down to a Unix time. When it has passed, the answer is false, and the labels stay empty.
    bool Start(int64_t endTimestamp, const Digits& digits);
    void Stop() { _timer.Reset(); }

private:
    void ShowTimeLeft();

    GameTimer _timer;
    Digits _digits;
};

} // namespace UISystem

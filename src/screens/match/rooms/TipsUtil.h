#pragma once

#include "engine/base/Event.h"
#include "engine/base/Object.h"

namespace UISystem {

/// Advice for those who wait, one tip after another.
class TipsUtil final : public Engine::Object {
public:
    static constexpr float TIPS_CHANGE_TIME = 2.0f; ///< seconds

    Engine::Event<const char*> NewTipChoosen;

    /// One at once, and another after each interval; 0 for the usual one.
    void StartTips(float interval = 0.0f);
    void StopTips();
    void UpdateTipsText();
};

} // namespace UISystem

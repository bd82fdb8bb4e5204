#pragma once

#include "engine/base/Event.h"
#include "engine/base/Object.h"

namespace UISystem {

/// Shows advice to those who wait, one tip after another.
class TipsUtil final : public Engine::Object {
public:
    static constexpr float TIPS_CHANGE_TIME = 2.0f; ///< seconds

    Engine::Event<const char*> NewTipChoosen;

    /// Shows a tip at once, and another after each interval. An interval of 0 stands for the usual one.
    void StartTips(float interval = 0.0f);
    void StopTips();
    void UpdateTipsText();
};

} // namespace UISystem

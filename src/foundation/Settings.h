#pragma once

#include "foundation/BindType.h"
#include "model/ControlType.h"

/// The player's own choices. Each is read from the stored settings on first use, and written there at every change.
class Settings final {
public:
    static BindType<bool>& Vibration();
    static BindType<Shared::Messages::ControlType>& ControlType();
    static BindType<bool>& IsChatEnabled();

    static inline bool IsDebugUIEnable = false;
};

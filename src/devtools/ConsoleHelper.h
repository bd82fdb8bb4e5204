#pragma once

#include "core/services/Forward.h"

namespace Client {

class LeaguePromotionModule;

/// The frames a second and what else developers watch while they play.
struct DebugUI {
    static inline bool Enable = false;
};

/// The developers' commands. The console opens without any of its own.
class ConsoleHelper final {
public:
    static void SetupConsoleGlobalCommmand(CoreLoop::CoreServices& coreLoop);
    /// Those that only make sense in the main menu.
    static void AddMetaMenuCommands(CoreLoop::CoreServices& /*coreLoop*/, LeaguePromotionModule& /*leaguePromotion*/) {
    }
    static void RemoveMetaMenuCommands() { }
};

} // namespace Client

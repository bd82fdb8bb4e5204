#pragma once

#include <memory>

#include "core/services/Forward.h"

class ConsoleCommands;

namespace Client {

class LeaguePromotionModule;
class PlayerData;

/// The frames a second and what else developers watch while they play.
struct DebugUI {
    static inline bool Enable = false;
};

/// The developers' commands: those of the whole game, and those that only make sense in the main menu.
class ConsoleHelper final {
public:
    /// In a new console: what others have added to the old one is gone.
    static void SetupConsoleGlobalCommmand(CoreLoop::CoreServices& services, PlayerData& playerData);
    static void AddMetaMenuCommands(LeaguePromotionModule& leaguePromotion);
    static void RemoveMetaMenuCommands();

private:
    static std::unique_ptr<ConsoleCommands> _globalCommands;
    static std::unique_ptr<ConsoleCommands> _metaMenuCommands;
};

} // namespace Client

#pragma once

#include <memory>

#include "core/services/Forward.h"

class ConsoleCommands;

namespace Client {

class LeaguePromotionModule;
class PlayerData;

/// The developers' commands: those of the whole game, and those that only make sense in the main menu.
class ConsoleHelper final {
public:
    /// In a new console: what others have added to the old one is gone.
    static void SetupConsoleGlobalCommmand(CoreLoop::CoreServices& services, PlayerData& playerData);
    static void AddMetaMenuCommands(CoreLoop::CoreServices& services, LeaguePromotionModule& leaguePromotion);
    static void RemoveMetaMenuCommands();

private:
    static std::unique_ptr<ConsoleCommands> _globalCommands;
    static std::unique_ptr<ConsoleCommands> _metaMenuCommands;
};

} // namespace Client

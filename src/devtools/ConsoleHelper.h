#pragma once

#include <memory>

#include "core/services/Forward.h"

class ConsoleCommands;

namespace Client {

class LeaguePromotionModule;
class PlayerData;

/// The developers' commands. Some are there in the whole game, and some only in the main menu, where they make sense.
class ConsoleHelper final {
public:
    /// Fills a new console. Commands that others have added to the old one are gone.
    static void SetupConsoleGlobalCommmand(CoreLoop::CoreServices& services, PlayerData& playerData);
    static void AddMetaMenuCommands(CoreLoop::CoreServices& services, LeaguePromotionModule& leaguePromotion);
    static void RemoveMetaMenuCommands();

private:
    static std::unique_ptr<ConsoleCommands> _globalCommands;
    static std::unique_ptr<ConsoleCommands> _metaMenuCommands;
};

} // namespace Client

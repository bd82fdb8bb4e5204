#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/device/Files.h"

/// The terminal that the game was started in. Whoever plays reads there what matters to them, and nothing else.
class PlayersTerminal final {
public:
    /// From here to the end of the program, what the game, its server and the system's libraries print goes into the
    /// folder's "log.txt", or into "log-2.txt" while another game writes there. The log of the run before stays beside
    /// it, as it may tell why that run ended. Gives the log's path, which is empty where nothing can be written; then
    /// there is no log.
    std::string KeepLogIn(const std::string& folder);

    /// The log has the line, too.
    void Tell(std::string_view line) const;

private:
    int _terminal = 1; ///< The terminal's file descriptor.
    std::optional<Engine::FileClaim> _log;
};

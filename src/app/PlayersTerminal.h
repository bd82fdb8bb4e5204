#pragma once

#include <string>
#include <string_view>

/// The terminal that the game was started in. Whoever plays reads there what matters to them, and nothing else: what
/// the game, its server and the system's libraries print goes into a file, from here to the end of the program.
class PlayersTerminal final {
public:
    /// Makes the terminal of a developer, who reads the log there.
    PlayersTerminal() = default;
    /// Keeps the log of the run before beside the new one, as it may tell why that run ended.
    explicit PlayersTerminal(const std::string& folder);

    void Tell(std::string_view line) const;
    /// The path is empty where no file can be written. Then everything goes to the terminal.
    const std::string& LogFile() const { return _logFile; }

private:
    std::string _logFile;
    int _terminal = 1; ///< The terminal's file descriptor.
};

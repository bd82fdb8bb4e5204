#pragma once

#include <string>
#include <string_view>

/// The terminal that the game was started in. Whoever plays reads there what matters to them, and nothing else: what
/// the game, its server and the system's libraries print goes into a file, from here to the end of the program.
class PlayersTerminal final {
public:
    /// Of a developer, who reads the log there.
    PlayersTerminal() = default;
    /// The log of the run before is kept beside it: it may tell why that one ended.
    explicit PlayersTerminal(const std::string& folder);

    void Tell(std::string_view line) const;
    /// Empty where none can be written: then everything goes to the terminal.
    const std::string& LogFile() const { return _logFile; }

private:
    std::string _logFile;
    int _terminal = 1; ///< file descriptor
};

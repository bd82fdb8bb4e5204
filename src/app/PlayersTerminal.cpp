/*
 * Moves the program's standard output and error into a log file and keeps a duplicate of the old
 * output, through which Tell still reaches the player.
 */
#include "app/PlayersTerminal.h"

#include <cstdio>

#include <fcntl.h>
#include <unistd.h>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"

namespace {

void PrintTo(const std::string& path)
{
    const int file = open(path.c_str(), O_WRONLY | O_APPEND | O_CLOEXEC);
    dup2(file, STDOUT_FILENO);
    dup2(file, STDERR_FILENO);
    close(file);
}

} // namespace

std::string PlayersTerminal::KeepLogIn(const std::string& folder)
{
    // If other games hold "log.txt" and "log-2.txt", the third claims "log-3.txt".
    std::string name = folder + "/log";
    for (int game = 2; !_log.emplace(name + ".txt").IsGranted(); ++game)
        name = Engine::Format("{0}/log-{1}", folder, game);
    const std::string log = name + ".txt";
    std::rename(log.c_str(), (name + "-before.txt").c_str());
    // Duplicated before PrintTo replaces descriptor 1, or the way back to the terminal would be
    // lost.
    _terminal = fcntl(STDOUT_FILENO, F_DUPFD_CLOEXEC, 0);
    PrintTo("/dev/null");
    // A full disk takes an empty file, but not the next one.
    const std::string start = Engine::Clock::UtcNow().ToString() + '\n';
    if (!Engine::WriteFile(log, start, Engine::FileAccess::OwnerOnly))
        return "";
    PrintTo(log);
    return log;
}

void PlayersTerminal::Tell(std::string_view line) const
{
    const std::string text = std::string(line) + '\n';
    dprintf(_terminal, "%s", text.c_str());
    // Before KeepLogIn both descriptors are 1, and the line would appear twice.
    if (_terminal != STDOUT_FILENO)
        dprintf(STDOUT_FILENO, "%s", text.c_str());
}

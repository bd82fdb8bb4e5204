#include "app/PlayersTerminal.h"

#include <cstdio>

#include <fcntl.h>
#include <unistd.h>

#include "engine/device/Files.h"

PlayersTerminal::PlayersTerminal(const std::string& folder)
    : _logFile(folder + "/log.txt")
    , _terminal(fcntl(STDOUT_FILENO, F_DUPFD_CLOEXEC, 0))
{
    Engine::CreateFolder(folder);
    std::rename(_logFile.c_str(), (folder + "/log-before.txt").c_str());
    const int log = open(_logFile.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (log < 0) {
        _logFile.clear();
        return;
    }
    dup2(log, STDOUT_FILENO);
    dup2(log, STDERR_FILENO);
    close(log);
}

void PlayersTerminal::Tell(std::string_view line) const { dprintf(_terminal, "%s\n", std::string(line).c_str()); }

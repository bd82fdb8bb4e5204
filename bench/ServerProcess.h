#pragma once

#include <csignal>
#include <cstdint>
#include <cstdlib>

#include <sys/wait.h>
#include <unistd.h>

/// Runs a local server in a process of its own, on a free port, so that only the client's side is counted.
template <class Server>
class ServerProcess final {
public:
    template <class... Args>
    explicit ServerProcess(const Args&... args)
    {
        int ends[2];
        if (pipe(ends) != 0)
            std::abort();
        _process = fork();
        if (_process == 0) {
            const Server server(args...);
            const uint16_t port = server.Port();
            if (write(ends[1], &port, sizeof port) == sizeof port)
                pause();
            std::_Exit(0);
        }
        if (read(ends[0], &Port, sizeof Port) != sizeof Port)
            std::abort();
    }
    ServerProcess(const ServerProcess&) = delete;
    ServerProcess& operator=(const ServerProcess&) = delete;
    ~ServerProcess()
    {
        kill(_process, SIGKILL);
        waitpid(_process, nullptr, 0);
    }

    uint16_t Port = 0;

private:
    pid_t _process;
};

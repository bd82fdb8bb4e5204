#include <cstdio>
#include <cstdlib>
#include <functional>
#include <string>

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <benchmark/benchmark.h>

#include "bench/InstalledClient.h"
#include "bench/ServerProcess.h"
#include "local_server/GameServer.h"
#include "tests/foundation/TemporaryFolder.h"

namespace {

/// What one process used from its start to its end. Waiting costs nothing here.
struct Cost {
    double CpuSeconds = 0.0;
    double PeakMegabytes = 0.0;
    bool IsSuccess = false;
};

/// Runs the work in a process of its own, so that neither the server nor an earlier run counts.
Cost CostOf(const std::function<bool()>& work)
{
    const pid_t process = fork();
    if (process == 0)
        std::_Exit(work() ? 0 : 1);
    int status = 0;
    rusage usage{};
    wait4(process, &status, 0, &usage);
    const auto seconds = [](const timeval& time) { return time.tv_sec + time.tv_usec / 1e6; };
    return {seconds(usage.ru_utime) + seconds(usage.ru_stime), usage.ru_maxrss / 1024.0, status == 0};
}

bool StartClient()
{
    Engine::World world;
    return StartInstalledClient(world);
}

/// The start of an installed client to its main menu, and the second one, which has the configs already.
void Start(benchmark::State& state)
{
    const TemporaryFolder content;
    const TemporaryFolder phone;
    const ServerProcess<LocalServer::GameServer> server;
    Engine::Folders().BuiltInContent = content.Path;
    Engine::Folders().Persistent = phone.Path;
    CostOf([&] {
        InstallClient(server.Port);
        return true;
    });

    for (auto _ : state) {
        const Cost empty = CostOf([] { return true; });
        const Cost first = CostOf(&StartClient);
        const Cost second = CostOf(&StartClient);
        if (!first.IsSuccess || !second.IsSuccess) {
            state.SkipWithError("The client did not come to its main menu");
            break;
        }
        state.counters["first_cpu_s"] = first.CpuSeconds;
        state.counters["peak_MB"] = first.PeakMegabytes;
        state.counters["second_by_first_cpu"] = second.CpuSeconds / first.CpuSeconds;
        state.counters["peak_by_empty_process"] = first.PeakMegabytes / empty.PeakMegabytes;
    }
}
BENCHMARK(Start)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <numeric>
#include <string>
#include <vector>

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <benchmark/benchmark.h>

#include "app/CoreLoopStateMachine.h"
#include "app/MonoCoreLoop.h"
#include "bench/InstalledClient.h"
#include "bench/ServerProcess.h"
#include "core/data/ConfigSystem.h"
#include "core/data/PlayerData.h"
#include "local_server/GameServer.h"
#include "screens/menu/NavigationMenuController.h"
#include "screens/system/AuthorizationWindowController.h"
#include "tests/foundation/TemporaryFolder.h"
#include "ui/windows/WindowsPool.h"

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

/// A phone with the game, and a server for it.
struct Installation {
    Installation()
    {
        Engine::Folders().BuiltInContent = Content.Path;
        Engine::Folders().Persistent = Phone.Path;
        CostOf([&] {
            InstallClient(Server.Port);
            return true;
        });
    }

    const TemporaryFolder Content;
    const TemporaryFolder Phone;
    const ServerProcess<LocalServer::GameServer> Server;
};

/// The start of an installed client to its main menu, and the second one, which has the configs already.
void Start(benchmark::State& state)
{
    const Installation installation;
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

/// How a start divides that has everything it needs on the phone, from the accepted terms to the open menu, in frames
/// as long as they take: each part as a share of the whole.
void CachedStart(benchmark::State& state)
{
    using Client::CoreLoop::CoreLoopState;
    const Installation installation;
    CostOf(&StartClient);

    for (auto _ : state) {
        using Clock = std::chrono::steady_clock;
        Engine::World world;
        Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) {});
        RegisterGameClasses(world.Classes());
        InstallResources(world);
        StartGame(world);
        AcceptAgreement(world);
        auto& client = world.FindBehaviour<Client::CoreLoop::MonoCoreLoop>()->StateMachine();
        bool areConfigsRead = false;
        client.ConfigSystem().OnConfigSystemInited.Add([&] { areConfigsRead = true; });
        const auto isOpen = [](auto* window) {
            using Window = std::remove_pointer_t<decltype(window)>;
            return UISystem::WindowsPool::Instance().GetActiveController<Window>() != nullptr;
        };
        const std::pair<const char*, std::function<bool()>> parts[] = {
            {"", [&] { return isOpen(static_cast<UISystem::AuthorizationWindowController*>(nullptr)); }}, // the terms
            {"packages", [&] { return client.CurrentStateType() == CoreLoopState::Authorization; }},
            {"signing_in", [&] { return client.PlayerData().IsAuthorized().Get(); }},
            {"configs", [&] { return areConfigsRead; }},
            {"last_of_the_bar", [&] { return client.CurrentStateType() == CoreLoopState::MainMenu; }},
            {"menu", [&] { return isOpen(static_cast<UISystem::NavigationMenuController*>(nullptr)); }},
        };
        std::vector<double> seconds;
        auto last = Clock::now();
        for (const auto& [name, isDone] : parts) {
            const auto start = last;
            while (!isDone() && last - start < std::chrono::seconds(30)) {
                const auto now = Clock::now();
                world.Step(std::chrono::duration<float>(now - last).count());
                last = now;
            }
            seconds.push_back(std::chrono::duration<double>(last - start).count());
        }
        const double whole = std::accumulate(seconds.begin() + 1, seconds.end(), 0.0);
        for (size_t i = 1; i < seconds.size(); ++i)
            state.counters[parts[i].first] = seconds[i] / whole;
        state.counters["whole_s"] = whole;
        world.Quit();
    }
}
BENCHMARK(CachedStart)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace

#include <array>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <numeric>
#include <span>
#include <string>
#include <vector>

#include <sys/mman.h>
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

/// The resources that a process used from its start to its end. Waiting costs nothing here.
struct Cost {
    double CpuSeconds = 0.0;
    double PeakMegabytes = 0.0;
    bool IsSuccess = false;
};

/// Runs the work in a process of its own, so that neither the server nor an earlier run counts. This one must never
/// run a client itself: those made later would lack its threads.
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

/// Measures the start of an installed client to its main menu, and the second start, which has the configs already.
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

// The first part, which has no name, is the wait for the bar.
constexpr std::array PARTS{"", "packages", "signing_in", "configs", "last_of_the_bar", "menu"};

/// Starts the client in frames as long as they take, and tells how many seconds each part took.
bool TimeStart(std::span<double, PARTS.size()> seconds)
{
    using Client::CoreLoop::CoreLoopState;
    using Clock = std::chrono::steady_clock;
    Engine::World world;
    Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) { });
    RegisterGameClasses(world.Classes());
    InstallResources(world);
    StartGame(world);
    auto& client = world.FindBehaviour<Client::CoreLoop::MonoCoreLoop>()->StateMachine();
    bool areConfigsRead = false;
    client.ConfigSystem().OnConfigSystemInited.Add([&] { areConfigsRead = true; });
    const auto isOpen = [](auto* window) {
        using Window = std::remove_pointer_t<decltype(window)>;
        return UISystem::WindowsPool::Instance().GetActiveController<Window>() != nullptr;
    };
    const std::array<std::function<bool()>, PARTS.size()> ends{
        [&] { return isOpen(static_cast<UISystem::AuthorizationWindowController*>(nullptr)); },
        [&] { return client.CurrentStateType() == CoreLoopState::Authorization; },
        [&] { return client.PlayerData().IsAuthorized().Get(); },
        [&] { return areConfigsRead; },
        [&] { return client.CurrentStateType() == CoreLoopState::MainMenu; },
        [&] { return isOpen(static_cast<UISystem::NavigationMenuController*>(nullptr)); },
    };
    auto last = Clock::now();
    for (size_t part = 0; part < PARTS.size(); ++part) {
        const auto start = last;
        while (!ends[part]()) {
            if (last - start > std::chrono::seconds(30))
                return false;
            const auto now = Clock::now();
            world.Step(std::chrono::duration<float>(now - last).count());
            last = now;
        }
        seconds[part] = std::chrono::duration<double>(last - start).count();
    }
    return true;
}

/// Measures how a start divides that has everything it needs on the phone, from the first sight of the bar to the open
/// menu: each part as a share of the whole.
void CachedStart(benchmark::State& state)
{
    const Installation installation;
    CostOf(&StartClient);
    using Seconds = std::array<double, PARTS.size()>;
    void* shared = mmap(nullptr, sizeof(Seconds), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto& seconds = *new (shared) Seconds{};
    for (auto _ : state) {
        if (!CostOf([&] { return TimeStart(seconds); }).IsSuccess) {
            state.SkipWithError("The client did not come to its main menu");
            break;
        }
        const double whole = std::accumulate(seconds.begin() + 1, seconds.end(), 0.0);
        for (size_t i = 1; i < seconds.size(); ++i)
            state.counters[PARTS[i]] = seconds[i] / whole;
        state.counters["whole_s"] = whole;
    }
    munmap(shared, sizeof(Seconds));
}
BENCHMARK(CachedStart)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace

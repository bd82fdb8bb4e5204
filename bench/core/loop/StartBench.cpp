#include <cstdio>
#include <cstdlib>
#include <functional>
#include <string>

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "app/GameClasses.h"
#include "bench/ServerProcess.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "foundation/ProjectConfiguration.h"
#include "local_server/GameServer.h"
#include "resources/InstallResources.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tools/content_builder/DefaultViews.h"
#include "tools/content_builder/WriteContent.h"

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
    Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) {});
    Engine::World world;
    RegisterGameClasses(world.Classes());
    InstallResources(world);
    StartGame(world);
    return ReachMainMenu(world);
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
        ContentSource source = ContentSource::Read("content");
        Engine::World classes;
        RegisterGameClasses(classes.Classes());
        AddDefaultViews(source, classes.Classes());
        WriteContent(source, content.Path);
        ConfigurationData configuration;
        configuration.ServerAdress = Engine::Format("ws://127.0.0.1:{0}/ws", server.Port);
        configuration.UseVersiontoURLAddress = false;
        configuration.Version = "1.7.3";
        ConfigurationData::SaveData(phone.Path + "/config.xml", configuration);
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

#include <ctime>
#include <filesystem>
#include <string>

#include <benchmark/benchmark.h>

#include "bench/InstalledClient.h"
#include "bench/ServerProcess.h"
#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "local_server/GameServer.h"
#include "screens/arsenal/ArsenalMenuController.h"
#include "tests/foundation/TemporaryFolder.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/windows/WindowsPool.h"

namespace {

constexpr int BALLS = 300;
constexpr int FRAMES = 600;
constexpr float FRAME = 1.0f / 60.0f;

/// The server's data with many more balls. The player owns all of them and has never looked at them, and they have no
/// names and pictures.
struct CrowdedData {
    const TemporaryFolder Folder;

    CrowdedData()
    {
        std::filesystem::copy("local_server/data", Folder.Path);
        Insert("items.json", "\"Ball\": [", R"({
            "$repeat": {"ball": [1, {0}]}, "Id": "ball_{ball}", "SortOrder": "{ball}", "Rarity": "Epic",
            "Category": "Power", "StartLevel": 1,
            "LevelParams": [{"$repeat": {"level": [1, 10]}, "Level": "{level}", "UpgradeCards": 10}]},)");
        Insert("new_player.json", "\"Arsenal\": [", R"({
            "$repeat": {"ball": [1, {0}]}, "$type": "BallItem", "TemplateId": "ball_{ball}", "Type": "Ball", "Level": 3,
            "CardsCount": 12},)");
    }

private:
    void Insert(const char* file, const std::string& place, std::string entry) const
    {
        const std::string count = "{0}";
        entry.replace(entry.find(count), count.size(), std::to_string(BALLS));
        const std::string path = Folder.Path + "/" + file;
        std::string text = Engine::ReadFile(path).value();
        Engine::WriteFile(path, text.insert(text.find(place) + place.size(), entry));
    }
};

double CpuSeconds() { return static_cast<double>(std::clock()) / CLOCKS_PER_SEC; }

/// Compares a frame of the page while its list runs from end to end with one in which it stands.
void Scroll(benchmark::State& state)
{
    const CrowdedData data;
    const TemporaryFolder content;
    const TemporaryFolder phone;
    const ServerProcess<LocalServer::GameServer> server(
        LocalServer::GameServer::Options{.DataFolder = data.Folder.Path});
    Engine::Folders().BuiltInContent = content.Path;
    Engine::Folders().Persistent = phone.Path;
    InstallClient(server.Port);

    Engine::Screen::SetSize(1080, 1920);
    Engine::World world;
    if (!StartInstalledClient(world)) {
        state.SkipWithError("The client did not come to its main menu");
        return;
    }
    const auto page = UISystem::WindowsPool::Instance().GetActiveController<UISystem::ArsenalMenuController>();
    UISystem::UIDynamicScrollView& list = *page->LocalView()->ArsenalScroll;
    const auto run = [&](int frames) {
        const double start = CpuSeconds();
        for (int i = 0; i < frames; ++i)
            world.Step(FRAME);
        return (CpuSeconds() - start) / frames;
    };
    const int last = page->ScrollToBall(Engine::Format("ball_{0}", BALLS));
    for (auto _ : state) {
        list.ScrollToIndex(0, /*animated=*/false);
        run(FRAMES / 10); // After these frames nothing has to be made any more.
        const double still = run(FRAMES);
        double moving = 0.0;
        for (int row = 0; row < last; ++row) {
            list.ScrollToIndex(row, /*animated=*/false);
            moving += run(1);
        }
        state.counters["rows"] = last;
        state.counters["moving_frame_ms"] = moving / last * 1000.0;
        state.counters["moving_by_still_frame"] = moving / last / still;
    }
}
BENCHMARK(Scroll)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace

// This program counts how often the graphics chip works out a pixel's colour in one frame, by what is on the screen: 1
// is a picture of which nothing is painted over. The driver counts it, alike on all machines up to a tenth; only a
// match's result differs by who won.

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <string_view>

#include "app/Game.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/view/Display.h"
#include "foundation/quality/QualityManager.h"
#include "local_server/HomeServer.h"
#include "tests/engine/view/ShadedPixels.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"

using namespace Engine;

namespace {

constexpr int WIDTH = 540, HEIGHT = 960;

/// A station of a tour whose picture is counted, and what it shows.
struct Station {
    std::string_view Name;
    std::string_view Shows;
    float Rest; ///< The seconds until the picture stands still and no popup lies over it.
};
constexpr Station STATIONS[] = {
    {"WheelOfFortune", "the lucky wheel over the menu", 1.0f},
    {"menu", "the menu", 0.0f},
    {"rooms", "the choice of a lane", 1.0f},
    {"balls", "the lane, choosing a ball", 2.0f},
    {"throw", "a throw", 0.0f},
    {"result-seen", "the result of a match", 10.0f},
};

void Count(Player& player, std::string_view shows)
{
    using namespace Client::Quality;
    constexpr int FRAMES = 4;
    QualityManagerSource::Instance().SetQuality(LevelOfQuality::Medium);
    const auto display = Display::OpenHidden(WIDTH, HEIGHT);
    if (!display || !CanCountShadedPixels())
        Player::GiveUp(shows, "cannot be counted: there is no driver that counts");
    player.World().Step(0.0f); // The first frame also brings everything to the card.
    const uint64_t shaded = CountShadedPixels([&] {
        for (int frame = 0; frame < FRAMES; ++frame)
            player.World().Step(Player::FRAME);
    });
    std::printf("%5.1f  %.*s\n", static_cast<double>(shaded) / (FRAMES * WIDTH * HEIGHT),
                static_cast<int>(shows.size()), shows.data());
}

void CountSettings(Player& player)
{
    player.Tap("SettingsBtn");
    player.Wait(1.0f);
    Count(player, "settings over the lane");
    player.Tap("BtnLeaveMatch");
    player.Wait(1.0f);
    Count(player, "a question over them");
    player.Tap("Play");
    player.Tap("BtnClose");
    player.Wait(1.0f);
}

} // namespace

int main()
{
    Log::SetSink([](const auto&...) { });
    Random::Shared() = Random(7); // The throws are the same each time.
    const TemporaryFolder phone;
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
    Folders() = {phone.Path, program, program + "/content"};
    const LocalServer::HomeServer server({.Port = 0, .Tutorial = false});
    World world;
    InstallGame(world, server.Address());
    Screen::SetSize(WIDTH, HEIGHT);
    StartGame(world);

    Player player(world, "");
    player.Photograph = [&](std::string_view name) {
        const auto station = std::ranges::find(STATIONS, name, &Station::Name);
        if (station == std::end(STATIONS))
            return;
        player.Wait(station->Rest);
        Count(player, station->Shows);
        if (name == "balls")
            CountSettings(player);
    };
    int result = 0;
    try {
        std::puts("shaded fragments per pixel, at 540 x 960 and medium quality");
        SignIn(player);
        LookAround(player, /*opensPages=*/false);
        PlayMatch(player);
    } catch (const std::exception& trouble) {
        std::fprintf(stderr, "%s\n", trouble.what());
        result = 1;
    }
    world.Quit();
    return result;
}

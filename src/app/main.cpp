#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "app/FrameLoop.h"
#include "app/Game.h"
#include "app/LanePicture.h"
#include "engine/device/Audio.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/view/Display.h"
#include "engine/view/Picture.h"
#include "foundation/ProjectConfiguration.h"
#include "lane/scene/UnitAnimator.h"
#include "local_server/GameServer.h"
#include "local_server/HomeServer.h"

using namespace Engine;
using LocalServer::GameServer;

namespace {

constexpr const char* HELP =
    "play                   opens a window\n"
    "play --picture FILE    writes what it would show, as a PNG file; needs no screen\n"
    "play --lane ROOM       shows the lane of a room, 1 to 12, in place of the game; with --picture only\n"
    "     --moment MOMENT    of the throw there: aim, pull, flight, pins or bowler\n"
    "play --developer       switches the developers' tools on\n"
    "play --port N          has its server listen there, so that several can play on one machine\n";

/// Seconds of game time after which everything in the scene has come to rest.
constexpr float PICTURE_SECONDS = 1.5f;
constexpr int PICTURE_WIDTH = 1080;
constexpr int PICTURE_HEIGHT = 1920;

struct Options {
    std::string Picture; ///< file to write; empty for a window
    std::string Lane; ///< a room's number; empty for the game
    std::string Moment = "aim";
    LocalServer::HomeServer::Options Server;
};

std::optional<Options> ReadOptions(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = arguments[i];
        if (option == "--picture" && i + 1 < count)
            options.Picture = arguments[++i];
        else if (option == "--lane" && i + 1 < count)
            options.Lane = arguments[++i];
        else if (option == "--moment" && i + 1 < count)
            options.Moment = arguments[++i];
        else if (option == "--port" && i + 1 < count && (options.Server.Port = GameServer::ReadPort(arguments[i + 1])))
            ++i;
        else if (option == "--developer")
            options.Server.Developers = true;
        else
            return std::nullopt;
    }
    if (!options.Lane.empty() && options.Picture.empty())
        return std::nullopt;
    options.Server.Tutorial = options.Picture.empty(); // a picture is to show the menu
    return options;
}

/// The player's own files lie where the desktop keeps those of all programs, the rest beside the program.
void SetFolders()
{
    const char* dataHome = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    const std::string data = dataHome && *dataHome ? dataHome : std::string(home ? home : ".") + "/.local/share";
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
    Folders() = {data + "/bowling", program, program + "/content"};
}

int Play(World& world)
{
    const auto window = Display::OpenWindow("Bowling", 540, 960);
    StartGame(world); // after the window, which tells what the graphics are
    if (window) {
        Audio::Open();
    } else {
        std::fputs("There is no screen here. \"--picture FILE\" writes a picture all the same.\n", stderr);
        std::fputs("The game runs on without one, and takes its terms as accepted.\n", stderr);
        AcceptAgreement(world);
        PrintStates(world);
    }
    RunFrames(world, window.get());
    return 0;
}

int WritePicture(World& world, const Options& options)
{
    Screen::SetSize(PICTURE_WIDTH, PICTURE_HEIGHT);
    if (options.Lane.empty()) {
        StartGame(world);
        if (!ReachMainMenu(world)) {
            std::fputs("The game did not come to its main menu.\n", stderr);
            return 1;
        }
        // The bowler is loaded while the menu is there already.
        RunFramesUntil(world, [&] { return world.FindBehaviour<Gameplay::CharacterRoot>() != nullptr; });
        SkipSeconds(world, PICTURE_SECONDS);
    } else if (!ShowLane(world, options.Lane, options.Moment)) {
        std::fputs("There is no such room, or no such moment.\n", stderr);
        return 2;
    }
    const auto display = Display::OpenHidden(PICTURE_WIDTH, PICTURE_HEIGHT);
    if (!display)
        return 1;
    world.Step(0.0f);
    return SavePicture(*display->Picture(), options.Picture) ? 0 : 1;
}

} // namespace

int main(int count, char** arguments)
{
    const std::optional<Options> options = ReadOptions(count, arguments);
    if (!options) {
        std::fputs(HELP, stderr);
        return 2;
    }
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // a log in a file is to hold the last lines before a crash
    SetFolders();
    const LocalServer::HomeServer server(options->Server);
    World world;
    InstallGame(world, server.Address());
    if (options->Server.Developers)
        ProjectConfiguration::Instance().SwitchDeveloperToolsOn();
    return options->Picture.empty() ? Play(world) : WritePicture(world, *options);
}

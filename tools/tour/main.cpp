/*
 * Runs the tour from the command line. The options are read first, then Play starts a local
 * server, a world that talks to its address and a Player on top of both. The options choose the
 * route: the lessons, random touches, or a look at the menu around a whole match. An exception on
 * the route is printed and makes the exit code 1, after a last picture if there is an album.
 */
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "app/Game.h"
#include "app/GameFolders.h"
#include "engine/base/Clock.h"
#include "engine/device/ProgramOptions.h"
#include "engine/scene/World.h"
#include "local_server/HomeServer.h"
#include "tools/PhoneScreen.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"

using namespace Engine;

namespace {

constexpr const char* HELP =
    "tour [--tutorial] [--fidget TOUCHES [--seed NUMBER]] [--line SECONDS] [--size WIDTHxHEIGHT]\n"
    "     [--notch PIXELS] [--pull WIDTHxHEIGHT] [--frames | FOLDER]\n"
    "Plays the game as somebody new to it, without a screen: a whole match, and then each page of the menu with the\n"
    "windows behind its buttons; or the tutorial, to the last lesson in the arsenal. It writes a picture of each\n"
    "station into the folder. Without one it only plays.\n"
    "--fidget touches the screen at random, and stops where there is no way back to the menu or a balance is wrong;\n"
    "with --tutorial the menu, so many times in each lesson, and it stops where one leads nowhere.\n"
    "--line holds each answer of the server back for so long in the game's time, or with 0.1-2 by chance.\n"
    "--pull takes a second picture of each, for which the window is pulled wider or narrower, and then back.\n"
    "--frames tells which frames took the processor longest, without their drawing.\n";

// The defaults stand for the plain tour: an empty album means no pictures, and zero touches mean
// no fidgeting. The seed is fixed at 1 unless another is given.
struct Options {
    std::string Album;
    bool Tutorial = false;
    bool TellsFrames = false;
    PhoneScreen Screen;
    std::optional<std::pair<int, int>> PulledTo;
    int Touches = 0;
    uint64_t Seed = 1;
    LocalServer::LineDelay Delay;
};

// Each branch that needs a value takes the next argument and moves `i` past it. From "--fidget 200
// --seed 7 shots" come 200 touches, the seed 7 and the album "shots". An option that lacks its
// value at the end of the line falls through to the last branch, which throws.
Options ReadOptions(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = arguments[i];
        if (option == "--tutorial")
            options.Tutorial = true;
        else if (option == "--frames")
            options.TellsFrames = true;
        else if (option[0] != '-' && options.Album.empty())
            options.Album = option;
        else if (option == "--fidget" && i + 1 < count)
            options.Touches = std::atoi(arguments[++i]);
        else if (option == "--seed" && i + 1 < count)
            options.Seed = std::strtoull(arguments[++i], nullptr, 10);
        else if (std::optional<LocalServer::LineDelay> delay;
                 option == "--line" && i + 1 < count && (delay = LocalServer::LineDelay::Read(arguments[i + 1])))
            options.Delay = *delay, ++i;
        else if (PhoneScreen pulled; option == "--pull" && i + 1 < count && pulled.Read("--size", arguments[++i]))
            options.PulledTo.emplace(pulled.Width, pulled.Height);
        else if (i + 1 == count || !options.Screen.Read(option, arguments[++i]))
            throw WrongOption{option};
    }
    return options;
}

int Play(const Options& options)
{
    // The folder has to exist before the first picture is written, and parent folders are made as
    // well.
    if (!options.Album.empty())
        std::filesystem::create_directories(options.Album);
    const NewPhone phone;
    // The server's boxes have to open by the game's time, too, which runs faster here.
    Clock::HoldWallClock(Clock::UtcNow());
    // The server is the one that `./play` starts, on a port of its own beside whatever else plays here.
    const LocalServer::HomeServer server({.Port = 0, .Tutorial = options.Tutorial, .Delay = options.Delay});
    // The world comes after the server because it needs its address. As locals they are destroyed
    // in reverse order, so the server outlives the world and the player.
    World world;
    InstallGame(world, server.Address());
    // The screen is set before the game starts, so that the first windows already meet the chosen
    // size.
    options.Screen.Use();
    StartGame(world);

    Player player(world, options.Album);
    player.PulledTo = options.PulledTo;
    int result = 0;
    try {
        SignIn(player);
        // With both options given, the random touches happen inside the lessons, so this case has
        // to be asked before either one alone.
        if (options.Tutorial && options.Touches > 0) {
            FidgetInLessons(player, options.Touches, options.Seed);
        } else if (options.Tutorial) {
            Learn(player);
        } else if (options.Touches > 0) {
            Fidget(player, options.Touches, options.Seed, LocalServer::HomeServer::StateFile());
        } else {
            // This first call only closes what lies over the menu, so that the match can be
            // started from there.
            LookAround(player, /*opensPages=*/false);
            PlayMatch(player);
            // Pages are opened only when pictures or frame times will come of it.
            LookAround(player, /*opensPages=*/options.TellsFrames || !options.Album.empty());
        }
    } catch (const std::exception& trouble) {
        std::fprintf(stderr, "%s\n", trouble.what());
        // The picture shows where the tour stopped. If it cannot be drawn or written, that
        // exception leaves Play and is caught in main.
        player.TakePicture("end");
        result = 1;
    }
    // Standing after the catch, the list is printed for a tour that failed, too.
    if (options.TellsFrames)
        player.TellDearestFrames(40);
    world.Quit();
    return result;
}

} // namespace

int main(int count, char** arguments)
{
    const Options options = ReadProgramOptions(count, arguments, HELP, &ReadOptions);
    // Catches what Play throws outside its own try block, such as a folder that cannot be created.
    try {
        return Play(options);
    } catch (const std::exception& trouble) {
        std::fprintf(stderr, "%s\n", trouble.what());
        return 1;
    }
}

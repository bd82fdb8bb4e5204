#include <cstdio>
#include <exception>
#include <string>
#include <string_view>

#include "app/FrameLoop.h"
#include "app/Game.h"
#include "app/GameFolders.h"
#include "app/LanePicture.h"
#include "app/PlayersTerminal.h"
#include "engine/device/Audio.h"
#include "engine/device/Files.h"
#include "engine/device/ProgramOptions.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/view/Display.h"
#include "engine/view/Picture.h"
#include "foundation/ProjectConfiguration.h"
#include "lane/scene/UnitAnimator.h"
#include "local_server/GameServer.h"
#include "local_server/HomeServer.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using LocalServer::GameServer;

namespace {

constexpr const char* HELP =
    "play                   opens a window\n"
    "./play --tour FOLDER   plays by itself, and writes pictures of what there is to see\n"
    "play --picture FILE    writes what it would show, as a PNG file; needs no screen\n"
    "play --lane ROOM       shows the lane of a room, 1 to 12, in place of the game; with --picture only\n"
    "     --moment MOMENT    of the throw there: aim, pull, flight, pins or bowler\n"
    "play --developer       switches the developers' tools on\n"
    "play --port N          has its server listen there, where another program has port 7777\n"
    "play --line SECONDS    plays on a slow line: each answer takes so long, or with 0.1-2 something between\n";

/// The seconds of game time after which everything in the scene has come to rest.
constexpr float PICTURE_SECONDS = 1.5f;
constexpr int PICTURE_WIDTH = 1080;
constexpr int PICTURE_HEIGHT = 1920;

struct Options {
    std::string Picture; ///< The picture's file, or an empty text for a window.
    std::string Lane; ///< The number of a room, or an empty text for the game.
    std::string Moment = "aim";
    LocalServer::HomeServer::Options Server;
};

Options ReadOptions(int count, char** arguments)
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
        else if (std::optional<LocalServer::LineDelay> delay;
                 option == "--line" && i + 1 < count && (delay = LocalServer::LineDelay::Read(arguments[i + 1])))
            options.Server.Delay = *delay, ++i;
        else if (option == "--developer")
            options.Server.Developers = true;
        else
            throw WrongOption{option};
    }
    if (!options.Lane.empty() && options.Picture.empty())
        throw WrongOption{"--lane", "needs --picture FILE"};
    if (!options.Picture.empty()) {
        options.Server.Tutorial = false; // The picture shows the menu, and not the tutorial.
        options.Server.Port = options.Server.Port.value_or(0);
    }
    return options;
}

/// What one run of the game needs, in the order in which it comes and goes.
struct Run {
    const LocalServer::HomeServer Server;
    Engine::World World;

    explicit Run(const LocalServer::HomeServer::Options& options)
        : Server(options)
    {
        InstallGame(World, Server.Address());
        if (options.Developers)
            ProjectConfiguration::Instance().SwitchDeveloperToolsOn();
    }
};

int Play(const Options& options, PlayersTerminal& terminal)
{
    UsePlayersFolders();
    const std::string& folder = Folders().Persistent;
    const std::string log = options.Server.Developers ? "" : terminal.KeepLogIn(folder);
    Run run(options.Server);
    if (!log.empty())
        terminal.Tell("If something goes wrong, start the game again: what you have won is kept.\n"
                      "The log is in "
                      + log);
    else if (!options.Server.Developers)
        terminal.Tell("Nothing can be written in " + folder + ": what you win is forgotten when the game ends.");
    const auto window = Display::OpenWindow("Bowling", 540, 960);
    StartGame(run.World); // This comes after the window, which tells what the graphics can do.
    if (window) {
        Audio::Open();
    } else {
        terminal.Tell("There is no screen here. \"--picture FILE\" writes a picture all the same.\n"
                      "The game runs on without one, and takes its terms as accepted.");
        AcceptAgreement(run.World);
        TellStates(run.World, terminal);
    }
    if (run.Server.IsGuest())
        terminal.Tell("The game is open in another window already, or another program has its port.\n"
                      "If it cannot connect, start it with \"--port 7778\".");
    RunFrames(run.World, window.get());
    return 0;
}

/// The menu greets a new player with one popup after the other.
void CloseWhatIsNew(World& world)
{
    constexpr int MAX_POPUPS = 20;
    UISystem::WindowsPool& windows = UISystem::WindowsPool::Instance();
    for (int popup = 0; popup < MAX_POPUPS && !windows.IsMetaCoreAlone(); ++popup) {
        windows.CloseAllWindowsExceptMetaCore();
        SkipSeconds(world, PICTURE_SECONDS);
    }
}

/// Takes the picture. The answer tells what went wrong, and is empty when the picture is there.
std::string TakePicture(World& world, const Options& options)
{
    Screen::SetSize(PICTURE_WIDTH, PICTURE_HEIGHT);
    if (options.Lane.empty()) {
        StartGame(world);
        if (!ReachMainMenu(world))
            return "The game did not come to its main menu.";
        // The bowler comes a little later than the scene.
        RunFramesUntil(world, [&] { return world.FindBehaviour<Gameplay::CharacterRoot>() != nullptr; });
        SkipSeconds(world, PICTURE_SECONDS);
        CloseWhatIsNew(world);
    } else if (!ShowLane(world, options.Lane, options.Moment)) {
        return "There is no such room, or no such moment.";
    }
    const auto display = Display::OpenHidden(PICTURE_WIDTH, PICTURE_HEIGHT);
    if (!display)
        return "Nothing can be drawn here.";
    world.Step(0.0f);
    return SavePicture(*display->Picture(), options.Picture) ? "" : options.Picture + " cannot be written.";
}

int WritePicture(const Options& options, PlayersTerminal& terminal)
{
    const NewPhone phone; // A phone of its own keeps it apart from whatever else plays on this machine.
    if (!options.Server.Developers)
        terminal.KeepLogIn(Folders().Persistent);
    Run run(options.Server);
    const std::string trouble = TakePicture(run.World, options);
    if (trouble.empty())
        return 0;
    terminal.Tell(trouble + " With \"--developer\" the log is written here.");
    return 1;
}

} // namespace

int main(int count, char** arguments)
{
    const Options options = ReadProgramOptions(count, arguments, HELP, &ReadOptions);
    // When the log goes to a file, its last lines before a crash must be in there.
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    PlayersTerminal terminal;
    try {
        return options.Picture.empty() ? Play(options, terminal) : WritePicture(options, terminal);
    } catch (const std::exception& trouble) {
        terminal.Tell(trouble.what());
        return 1;
    }
}

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "app/FrameLoop.h"
#include "app/Game.h"
#include "app/GameClasses.h"
#include "engine/device/Audio.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/view/Display.h"
#include "engine/view/Picture.h"
#include "resources/InstallResources.h"

using namespace Engine;

namespace {

constexpr const char* HELP =
    "play                   opens a window\n"
    "play --picture FILE    writes what it would show, as a PNG file; needs no screen\n"
    "play --demonstration   shows the engine's own lane in place of the game\n";

/// Seconds of game time after which everything in the scene has come to rest.
constexpr float PICTURE_SECONDS = 1.5f;
constexpr int PICTURE_WIDTH = 1080;
constexpr int PICTURE_HEIGHT = 1920;

struct Options {
    std::string Picture; ///< file to write; empty for a window
    bool IsDemonstration = false;
};

std::optional<Options> ReadOptions(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = arguments[i];
        if (option == "--picture" && i + 1 < count)
            options.Picture = arguments[++i];
        else if (option == "--demonstration")
            options.IsDemonstration = true;
        else
            return std::nullopt;
    }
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

int Play(World& world, bool isDemonstration)
{
    const auto window = Display::OpenWindow("Bowling", 540, 960);
    if (window) {
        Audio::Open();
    } else {
        std::fputs("There is no screen here. \"--picture FILE\" writes a picture all the same.\n", stderr);
        if (isDemonstration)
            return 1;
        std::fputs("The game runs on without one, and takes its terms as accepted.\n", stderr);
        AcceptAgreement(world);
        PrintStates(world);
    }
    RunFrames(world, window.get());
    return 0;
}

int WritePicture(World& world, const std::string& file, bool isDemonstration)
{
    Screen::SetSize(PICTURE_WIDTH, PICTURE_HEIGHT);
    if (!isDemonstration && !ReachMainMenu(world)) {
        std::fputs("The game did not come to its main menu.\n", stderr);
        return 1;
    }
    SkipSeconds(world, PICTURE_SECONDS);
    const auto display = Display::OpenHidden(PICTURE_WIDTH, PICTURE_HEIGHT);
    if (!display)
        return 1;
    world.Step(0.0f);
    return SavePicture(*display->Picture(), file) ? 0 : 1;
}

} // namespace

int main(int count, char** arguments)
{
    const std::optional<Options> options = ReadOptions(count, arguments);
    if (!options) {
        std::fputs(HELP, stderr);
        return 2;
    }
    SetFolders();
    World world;
    RegisterGameClasses(world.Classes());
    InstallResources(world);
    if (options->IsDemonstration)
        world.LoadScene("Demonstration");
    else
        StartGame(world);
    return options->Picture.empty() ? Play(world, options->IsDemonstration)
                                    : WritePicture(world, options->Picture, options->IsDemonstration);
}

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <string>
#include <string_view>

#include "app/Game.h"
#include "app/GameClasses.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "foundation/ProjectConfiguration.h"
#include "local_server/GameServer.h"
#include "resources/InstallResources.h"
#include "screens/system/ChinaAgreementWindowController.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"

using namespace Engine;

namespace {

constexpr const char* HELP =
    "tour [FOLDER | --frames]\n"
    "Plays the game as somebody new to it, without a screen: a whole match, and then each page of the menu with the\n"
    "windows behind its buttons. It writes a picture of each station into the folder. Without one it only plays.\n"
    "--frames tells which frames took the processor longest, without their drawing.\n";

/// The game finds this server in place of the one that it was built for.
void ConnectTo(const LocalServer::GameServer& server)
{
    ConfigurationData configuration = ProjectConfiguration::Instance().StaticData();
    configuration.ServerAdress = server.Address();
    configuration.DefaultLoggingLevel = Logger::LoggingLevel::Error;
    ConfigurationData::SaveData(Folders().Persistent + "/config.xml", configuration);
    ProjectConfiguration::Instance() = ProjectConfiguration();

    using UISystem::ChinaAgreementWindowController;
    const std::string site = "http://127.0.0.1:" + std::to_string(server.Port()) + "/publisher/";
    ChinaAgreementWindowController::PRIVACY_AGREEMENT_URL = site + "privacy";
    ChinaAgreementWindowController::USER_AGREEMENT_URL = site + "agreement";
}

} // namespace

int main(int count, char** arguments)
{
    const bool tellsFrames = count == 2 && std::string_view(arguments[1]) == "--frames";
    if (count > 2 || (count == 2 && arguments[1][0] == '-' && !tellsFrames)) {
        std::fputs(HELP, stderr);
        return 2;
    }
    const std::string album = count == 2 && !tellsFrames ? arguments[1] : "";
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
    std::string phone = std::filesystem::temp_directory_path() / "bowling.XXXXXX";
    Folders() = {mkdtemp(phone.data()), program, program + "/content"}; // nobody has played on it yet

    const LocalServer::GameServer server({.Events = true, .SeasonPass = true});
    World world;
    RegisterGameClasses(world.Classes());
    InstallResources(world);
    ConnectTo(server);
    StartGame(world);

    Player player(world, album);
    int result = 0;
    try {
        SignIn(player);
        LookAround(player, /*opensPages=*/false);
        PlayMatch(player);
        LookAround(player, /*opensPages=*/tellsFrames || !album.empty());
    } catch (const std::exception& trouble) {
        std::fprintf(stderr, "%s\n", trouble.what());
        player.TakePicture("end");
        result = 1;
    }
    if (tellsFrames)
        for (const auto& [milliseconds, after] : player.DearestFrames(40))
            std::printf("%6.1f ms  %s\n", milliseconds, after.c_str());
    world.Quit();
    DeleteFolder(Folders().Persistent);
    return result;
}

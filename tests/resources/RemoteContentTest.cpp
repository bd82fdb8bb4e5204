/*
 * Serves content from a loopback server and checks that the resource system downloads it once,
 * keeps it and tries again after bad answers. The fixture writes the content to a folder of the
 * server, and Answer reads each requested file from there. Tests set Damaged or Refused to spoil
 * one path, wait until enough requests have come in, and then clear it to let the load succeed.
 */
#include "engine/base/Format.h"
#include "resources/PersistentDataPath.h"
#include "tests/engine/device/LoopbackServer.h"
#include "tests/resources/ResourceTest.h"

namespace {

/// Puts the content on a server. The application brought nothing along.
class RemoteContentTest : public ResourceTest {
protected:
    RemoteContentTest()
    {
        ContentSource source = Packages({{"Assets/game/Pin.prefab", R"({"Name": "Pin"})"}});
        source.Archives["texts"] = {{"en/a.txt", "Aim"}};
        source.Plan.Groups[0].Archives = {"texts"};
        WriteContent(source, _onServer.Path);
        WriteContent({}, content.Path);
        // Even empty content leaves a build folder behind. It is removed so that everything has to
        // come from the server.
        Engine::DeleteFolder(content.Path + "/ResourcesBuild");
    }

    std::string Answer(const std::string& request)
    {
        // Takes the path from between "GET " and the next space: "GET /Archives/texts.zip
        // HTTP/1.1" has that space at 23, which leaves 19 characters.
        const std::string path = request.substr(4, request.find(' ', 4) - 4);
        const auto file = Engine::ReadFile(_onServer.Path + "/ResourcesBuild" + path);
        if (!file || path == Refused.load())
            return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
        return LoopbackServer::Ok(path == Damaged.load() ? "damaged" : *file);
    }
    size_t Requests(const std::string& path) const
    {
        // The space after the path keeps longer paths that begin the same from being counted.
        return std::ranges::count_if(server.Requests(),
                                     [&](const auto& request) { return request.starts_with("GET " + path + ' '); });
    }

    // These are atomic because tests change them while the server is running. Only the pointer is
    // kept, so the string has to live on, as literals do.
    std::atomic<const char*> Refused = "";
    std::atomic<const char*> Damaged = "";

private:
    TemporaryFolder _onServer;

protected:
    // Declared last, so that it is built after the members Answer reads and destroyed before them.
    LoopbackServer server{[this](const std::string& request) { return Answer(request); }};
};

constexpr const char* GAME = "/AssetBundles/Windows/game";
constexpr const char* TEXTS = "/Archives/texts.zip";

} // namespace

TEST_F(RemoteContentTest, DownloadsWhatItHasNotYet)
{
    ResourceSystem& resources = Start(server.Address());
    Load(resources, "game");
    EXPECT_TRUE(resources.LoadAsset<Engine::SceneObject>("Assets/game/Pin.prefab"));
    EXPECT_EQ(resources.LoadResourceFile("texts/en/a.txt")->ReadAllText(), "Aim");
    EXPECT_EQ(resources.LoadingProgress().CurrentBundleSource, AssetBundles::SourceType::Remote);

    // A second start finds the files on the device, so the counts of requests stay at 1.
    Load(Start(server.Address()), "game");
    EXPECT_EQ(Requests(GAME), 1u);
    EXPECT_EQ(Requests(TEXTS), 1u);
    EXPECT_EQ(Errors(), 0u) << log.Text();
}

TEST_F(RemoteContentTest, StartsOnceTheListsOfTheContentAreGood)
{
    for (const char* list : {"/AssetBundles/Windows/Windows", "/AssetBundles/Windows/BundleInfoIndex.json"}) {
        SCOPED_TRACE(list);
        // Without this stamp the index must be fetched anew in the second round too, although the
        // content is the same.
        Engine::DeleteFile(PersistentDataPath::persistentDataPath() + "/BundleInfoIndex.json.hash");
        Damaged = list;
        // Start can't be used here, because it waits for a system that becomes ready.
        InstallResources(world);
        ResourceSystem::Initialize(server.Address(), /*reinit=*/true);
        // The server counts over both rounds, so only two requests beyond this number prove that a
        // bad list was asked for again.
        const size_t before = Requests(list);
        EXPECT_TRUE(Run([&] { return Requests(list) >= before + 2; })) << log.Text();
        EXPECT_FALSE(ResourceSystem::Instance()->IsReady());
        Damaged = "";
        EXPECT_TRUE(Run([&] { return ResourceSystem::Instance()->IsReady(); })) << log.Text();
    }
}

TEST_F(RemoteContentTest, TriesAgainUntilTheFilesAreGood)
{
    ResourceSystem& resources = Start(server.Address());
    Damaged = GAME;
    Refused = TEXTS;
    resources.LoadBundleBall("game");
    EXPECT_TRUE(Run([&] { return Requests(GAME) >= 2 && Requests(TEXTS) >= 2; }));
    EXPECT_FALSE(resources.IsBundleBallAvailable("game"));
    EXPECT_GE(Errors(), 2u);
    Damaged = "";
    Refused = "";
    // The group is not requested a second time: the load that failed goes on by itself once the
    // answers are good.
    EXPECT_TRUE(Run([&] { return resources.IsBundleBallAvailable("game"); })) << log.Text();
    EXPECT_TRUE(resources.LoadAsset<Engine::SceneObject>("Assets/game/Pin.prefab"));
}

/*
 * Runs the config system against a local socket server and checks what it asks for, what it keeps
 * on the disk and what it survives. Exchange stands for a start of the game: it makes a new
 * ConfigSystem while folder, server and connection stay, so only files and offered hashes carry
 * over. Answer plays the server and notes in Fetched which configs were requested. Other tests
 * hand answers straight to the layer, without a connection. The last two need no exchange and read
 * configs through ConfigLocator from TestConfigs.
 */
#include "core/data/ConfigSystem.h"

#include <gtest/gtest.h>

#include "core/data/ConfigLocator.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "local_server/SocketServer.h"
#include "model/fame/Towers.h"
#include "model/match/PinLayouts.h"
#include "model/match/Rooms.h"
#include "model/session/SessionMessages.h"
#include "network/CordelSchedule.h"
#include "network/NetworkLayer.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/engine/base/WaitUntil.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"

using namespace Client;
using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using LocalServer::Json;
using LocalServer::Message;
using Shared::EMPTY;

namespace {

constexpr int ROOMS = 3; ///< The union code of `RoomsConfig`, from the registry.

/// Gives each test a phone with a folder of its own, and a server that offers some configs.
class ConfigSystemTest : public testing::Test {
protected:
    ConfigSystemTest() { World.Create<Network::CordelSchedule>("Bridge"); }
    ~ConfigSystemTest() override
    {
        // The locator was given a bare pointer to Configs, so it must let go before that member is
        // destroyed.
        ConfigLocator::ProvideConfig(nullptr);
        Engine::Folders().Persistent = PreviousFolder;
    }

    // Each answer repeats the id of its request. Code 31 gets the names and hashes of all that is
    // offered, and code 1 nothing but the id. Other requests get the data of the configs they
    // name.
    std::vector<Message> Answer(const Message& request)
    {
        Json body{{"RequestId", request.Body["RequestId"]}};
        if (request.Code == 1)
            return {{2, body}};
        body["Configs"] = Json::array();
        if (request.Code == 31) {
            for (const auto& [name, hash] : Offered)
                body["Configs"].push_back({{"ConfigName", name}, {"Hash", hash}});
            return {{32, body}};
        }
        for (const auto& name : request.Body["ConfigNames"]) {
            // Names are noted in the order of the request, each with a space behind it. The
            // announced list comes from a sorted map, which is why the tests expect
            // "PinLayoutConfig RoomsConfig ".
            Fetched += name.get<std::string>() + " ";
            const std::string bytes = name == "Broken" ? "\xc1" : Config;
            body["Configs"].push_back({{"ConfigName", name},
                                       {"Hash", Offered[name.get<std::string>()]},
                                       {"ConfigData", Json::binary({bytes.begin(), bytes.end()})}});
        }
        return {{38, body}};
    }

    template <class Condition>
    bool WaitFor(Condition condition)
    {
        // The world moves on only while somebody steps it, so waiting has to do that too.
        return WaitUntil(condition, [this] { World.Step(0.002f); });
    }
    /// Starts the game anew and runs it to the end of the exchange.
    void Exchange()
    {
        Fetched.clear();
        Configs = std::make_unique<ConfigSystem>();
        // The assignment above has destroyed the system of the last run, so the locator needs the
        // new one before anything asks it for a config.
        ConfigLocator::ProvideConfig(Configs.get());
        // Later runs in a test use the connection of the first.
        if (!Layer.IsConected()) {
            Layer.Connect("ws://127.0.0.1:" + std::to_string(Server.Port()) + "/ws", Engine::App().Version, EMPTY,
                          EMPTY);
            EXPECT_TRUE(WaitFor([&] { return Layer.IsConected(); }));
        }
        // Before Init nothing may be given out, not even what lies on the disk, because its hash
        // has not yet been compared with the server's.
        EXPECT_FALSE(ConfigLocator::GetTypedConfig<RoomsConfig>());
        Configs->Init(Layer);
        EXPECT_TRUE(WaitFor([&] { return Configs->IsInited(); }));
    }
    // "ConfigData" gives the path of the index, which lies beside the configs and lists their
    // hashes.
    std::string PathOf(const std::string& name) const { return Folder.Path + "/LocalConfig/" + name + ".bytes"; }

    TestLog Log;
    const TemporaryFolder Folder;
    // This initializer also switches the game to the temporary folder. It stands after Folder,
    // whose path it needs, and before the members that may use the disk.
    const std::string PreviousFolder = std::exchange(Engine::Folders().Persistent, Folder.Path);
    std::map<std::string, std::string> Offered{{"RoomsConfig", "1"}, {"PinLayoutConfig", "1"}};
    // One room with the id 4, packed under the code of RoomsConfig. The server sends these bytes
    // for PinLayoutConfig as well, which therefore never decodes as what its name says.
    std::string Config = LocalServer::Pack({ROOMS, {{"RoomsGame", {{{"RoomId", 4}}}}, {"Hash", "h"}}});
    std::string Fetched;
    Engine::World World;
    // The server calls Answer, which uses the members above, so it is declared after them and
    // stops before they are gone.
    LocalServer::SocketServer Server{[this](const Message& request) { return Answer(request); }};
    std::unique_ptr<ConfigSystem> Configs;
    Network::NetworkLayer Layer{{std::chrono::milliseconds(5), std::chrono::milliseconds(10)}};
};

} // namespace

// The first run finds an empty disk and fetches both configs, the second finds equal hashes and
// fetches nothing. After the hash of one goes from "1" to "2", the third fetches that one alone.
TEST_F(ConfigSystemTest, FetchesOnlyWhatChanged)
{
    Exchange();
    EXPECT_EQ(Fetched, "PinLayoutConfig RoomsConfig ");
    const auto rooms = ConfigLocator::GetTypedConfig<RoomsConfig>();
    ASSERT_TRUE(rooms);
    EXPECT_EQ(rooms->RoomsGame[0]->RoomId, 4);

    Exchange();
    EXPECT_EQ(Fetched, "");
    EXPECT_TRUE(ConfigLocator::GetTypedConfig<RoomsConfig>()) << "from the disk";

    Offered["RoomsConfig"] = "2";
    Exchange();
    EXPECT_EQ(Fetched, "RoomsConfig ");
}

TEST_F(ConfigSystemTest, FetchesAnewWhatCannotBeRead)
{
    // The server's second config holds rooms under the name of pin layouts.
    Exchange();
    // This failed read is what marks the config as unusable, so the next run asks for it again.
    // Nobody reads it in that run, so the one after it takes the stored file as good and asks only
    // for the damaged rooms.
    EXPECT_FALSE(ConfigLocator::GetTypedConfig<PinLayoutConfig>());
    Exchange();
    EXPECT_EQ(Fetched, "PinLayoutConfig ");

    Engine::WriteFile(PathOf("RoomsConfig"), "\xc1\xc1");
    Exchange();
    EXPECT_EQ(Fetched, "RoomsConfig ");
    EXPECT_TRUE(ConfigLocator::GetTypedConfig<RoomsConfig>()) << "damaged on the disk, nobody misses it";

    // This index gives RoomsConfig the very hash that the server offers, but its check values are
    // zeros. It must not be believed, and both configs are fetched.
    Engine::WriteFile(PathOf("ConfigData"), R"({"Version":2,"Check":"0","Infos":[["RoomsConfig","1","0"]]})");
    Exchange();
    EXPECT_EQ(Fetched, "PinLayoutConfig RoomsConfig ");
}

// A config that could not be saved still serves the current run but must not be listed as stored.
// Otherwise the next run would find an equal hash and no file.
TEST_F(ConfigSystemTest, FetchesAnewWhatIsNotOnTheDisk)
{
    Engine::CreateFolder(PathOf("RoomsConfig")); // No file can take the folder's place.
    Exchange();
    EXPECT_NE(Log.Text().find("during config save: Exception:"), std::string::npos) << Log.Text();
    EXPECT_TRUE(ConfigLocator::GetTypedConfig<RoomsConfig>()) << "this run has it";
    Exchange();
    EXPECT_EQ(Fetched, "RoomsConfig ") << "the next one has not";

    // The way is free now, but the run before could not save its copy either, so one more fetch is
    // needed.
    Engine::DeleteFolder(PathOf("RoomsConfig"));
    Exchange();
    EXPECT_EQ(Fetched, "RoomsConfig ");
    EXPECT_TRUE(ConfigLocator::GetTypedConfig<RoomsConfig>());

    // The index still lists the config here, so the hash alone must not be enough.
    Engine::DeleteFile(PathOf("RoomsConfig"));
    Exchange();
    EXPECT_EQ(Fetched, "RoomsConfig ");
}

// The entry of a config must leave the index before its file is replaced. If the game stopped
// between the two steps, the index would otherwise vouch for a file with the wrong content.
TEST_F(ConfigSystemTest, TrustsNoNewFileForAnOldHash)
{
    Exchange();
    const auto before = Engine::ReadFile(PathOf("ConfigData"));
    Offered["RoomsConfig"] = "2";
    std::optional<std::string> between;
    // The failed write is logged while the exchange is under way, which gives the test a moment to
    // read the index between the two steps.
    const Engine::Log::Listener listener = [&](const std::string& line, const std::string&, Engine::LogType) {
        if (line.starts_with("Could not write"))
            between = Engine::ReadFile(PathOf("ConfigData"));
    };
    Engine::Log::AddListener(listener);
    // The file of the first run has to go first, since a folder cannot take its name while it is
    // there.
    Engine::DeleteFile(PathOf("RoomsConfig"));
    // The log tells in the middle of the exchange that the folder refuses the file.
    Engine::CreateFolder(PathOf("RoomsConfig"));
    Exchange();
    Engine::Log::RemoveListener(listener);
    // Stays empty if the awaited line was never logged, and then there is nothing to compare.
    ASSERT_TRUE(between);
    EXPECT_NE(between, before);
    // Only the entry that is about to change is gone, while the other config keeps its place.
    EXPECT_EQ(between->find("RoomsConfig"), std::string::npos) << *between;
    EXPECT_NE(between->find("PinLayoutConfig"), std::string::npos);
}

TEST_F(ConfigSystemTest, WritesNowhereElse)
{
    // Names that lead out of the folder, hold a line break, or differ from the index only in case,
    // which is the same file on some file systems.
    const char* names[] = {"../Outside", "..", "configdata", "", "Rooms\nConfig"};
    for (const char* name : names)
        Offered[name] = "1";
    Exchange();
    EXPECT_EQ(Fetched, "PinLayoutConfig RoomsConfig ") << "the others are not even asked for";

    // The same names now come in a list that nobody asked for, so leaving them out of the request
    // is not protection enough.
    const auto unasked = std::make_shared<ConfigListResponse>();
    for (const char* name : names)
        unasked->Configs.push_back(std::make_shared<ConfigListEntity>(ConfigListEntity{name, "1", {}}));
    Layer.OnReceve(unasked);
    EXPECT_EQ(Engine::FilesIn(Folder.Path).size(), 0u);
    EXPECT_EQ(Engine::FilesIn(Folder.Path + "/LocalConfig").size(), 3u) << "two configs and the index";
    // This path leads back to a file that exists, so a refusal can only come from the name.
    EXPECT_FALSE(Configs->GetOrLoadConfig<RoomsConfig>("../LocalConfig/RoomsConfig"));
    Exchange();
    EXPECT_EQ(Fetched, "") << "the index is as it was";
}

TEST_F(ConfigSystemTest, SignsInAnewAfterAnAnswerWithoutConfigs)
{
    // The list is there but empty, so that the error alone has to make the answer count as failed.
    const auto failed = [](const auto& answer) {
        answer->Configs = EMPTY;
        answer->Error = std::make_shared<BaseError>(ErrorType::Error);
        return answer;
    };
    const std::pair<const char*, Network::MessagePtr> cases[] = {
        {"an announce with an error", failed(std::make_shared<ConfigAnnounceResponse>())},
        {"an announce without a list", std::make_shared<ConfigAnnounceResponse>()},
        {"a list with an error", failed(std::make_shared<ConfigListResponse>())},
        {"configs without a list", std::make_shared<ConfigListResponse>()},
    };
    std::vector<int32_t> disconnects;
    Layer.OnDisconnect.Add([&](int32_t code) { disconnects.push_back(code); });
    for (const auto& [name, answer] : cases) {
        SCOPED_TRACE(name);
        disconnects.clear();
        // Each case has a fresh system and gets its answer by hand, as the layer is not connected
        // in this test.
        ConfigSystem configs;
        configs.Init(Layer);
        Layer.OnReceve(answer);
        World.Step(0.01f);
        // Exactly one disconnect is expected. Leaving the system uninitialised without one would
        // let the game wait for ever.
        EXPECT_EQ(disconnects, std::vector<int32_t>{-1});
        EXPECT_FALSE(configs.IsInited());
    }
}

TEST_F(ConfigSystemTest, KeepsToTheLatestExchange)
{
    ConfigSystem configs;
    int completed = 0;
    configs.OnConfigSystemInited.Add([&] { ++completed; });
    configs.Init(Layer);
    // The second call replaces the first, so the one answer below completes one exchange and not
    // two.
    configs.Init(Layer);
    const auto nothingNew = std::make_shared<ConfigAnnounceResponse>();
    // An empty list is a valid answer that leaves nothing to fetch, unlike a missing one.
    nothingNew->Configs = EMPTY;
    Layer.OnReceve(nothingNew);
    EXPECT_EQ(completed, 1);

    Layer.OnConfigVersionChanged.Raise(/*isMajorVersionChanged=*/false);
    EXPECT_TRUE(configs.NeedConfigReload());
    // The configs at hand stay in use until the new exchange is over.
    EXPECT_TRUE(configs.IsInited());
    Layer.OnReceve(nothingNew);
    EXPECT_FALSE(configs.NeedConfigReload());

    // A hash may be anything that the server says, even bytes that are no text.
    const auto list = std::make_shared<ConfigListResponse>();
    list->Configs = {nullptr, std::make_shared<ConfigListEntity>(ConfigListEntity{"RoomsConfig", "\xff", {}})};
    Layer.OnReceve(list);
    // One for the first answer, one for that after the version change and one for this list, whose
    // null entry and odd hash must not stop it.
    EXPECT_EQ(completed, 3);
}

// One unreadable pattern costs only its own entry. "34, 32" is read in spite of the space, "34,3x"
// is left out and named in the log.
TEST(ConfigLocator, LeavesOutRacksThatCannotBeRead)
{
    const TestLog log;
    Engine::World world;
    const auto racks = std::make_shared<PinLayoutConfig>();
    for (const auto& [id, pattern] : {std::pair("Blank", "34, 32"), {"Damaged", "34,3x"}, {"Whole", "44"}})
        racks->Layouts.push_back(std::make_shared<PinLayout>(PinLayout{id, "", pattern}));
    const auto towers = std::make_shared<PVELevelConfig>();
    // The pattern also serves as the id of its level. The level with "44,?" is dropped as a whole,
    // so one of two remains.
    for (const char* pattern : {"44,?", "44"}) {
        const auto frame = std::make_shared<PVEFrame>();
        frame->PinLayout.push_back(std::make_shared<PinTypeLayout>(PinTypeLayout{PinType::StandartPin, pattern}));
        towers->PVELevels.push_back(std::make_shared<PVELevel>());
        towers->PVELevels.back()->PVELevelId = pattern;
        towers->PVELevels.back()->Frames.push_back(frame);
    }
    const TestConfigs configs({racks, towers});
    const auto read = ConfigLocator::GetTypedConfig<PinLayoutConfig>();
    EXPECT_TRUE(read->GetLayout("Blank") && read->GetLayout("Whole"));
    EXPECT_FALSE(read->GetLayout("Damaged"));
    EXPECT_NE(log.Text().find("Damaged"), std::string::npos);
    EXPECT_EQ(ConfigLocator::GetTypedConfig<PVELevelConfig>()->PVELevels.Count(), 1);
}

// The weak pointer shows who keeps the config alive. After the read it is the locator, and
// borrowing passes that hold on, so the config goes with the borrower.
TEST(ConfigLocator, TakesBackWhatWasBorrowed)
{
    Engine::World world;
    const TestConfigs configs({std::make_shared<RoomsConfig>()});
    const std::weak_ptr<RoomsConfig> decoded = ConfigLocator::GetTypedConfig<RoomsConfig>();
    auto borrowed = ConfigLocator::BorrowTypedConfig<RoomsConfig>();
    {
        // Moves the only hold into this block, at whose end the config must be freed.
        const auto other = std::exchange(borrowed, nullptr);
        EXPECT_EQ(other, decoded.lock());
    }
    EXPECT_TRUE(decoded.expired()) << "with the last holder";
    EXPECT_TRUE(ConfigLocator::GetTypedConfig<RoomsConfig>()) << "and reads it anew";
    // A config that was never provided gives null and not an empty object.
    EXPECT_FALSE(ConfigLocator::BorrowTypedConfig<PinLayoutConfig>());
}

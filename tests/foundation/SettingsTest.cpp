#include <sys/stat.h>

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"

using Shared::Messages::ControlType;

TEST(PlayerStorage, KeepsListsAndSwitches)
{
    using Items = std::vector<std::string>;
    PlayerStorage::DeleteAll();
    EXPECT_TRUE(PlayerStorage::GetBool("switch", true));
    PlayerStorage::SetInt("switch", 2);
    EXPECT_FALSE(PlayerStorage::GetBool("switch", true));
    PlayerStorage::SetBool("switch", true);
    EXPECT_EQ(PlayerStorage::GetInt("switch"), 1);

    PlayerStorage::SetList("list", {"a", "", "b"});
    EXPECT_EQ(PlayerStorage::GetString("list"), "a||b");
    EXPECT_EQ(PlayerStorage::GetList("list"), (Items{"a", "", "b"}));
    PlayerStorage::SetList("list", {""});
    EXPECT_EQ(PlayerStorage::GetList("list"), Items{});
    PlayerStorage::DeleteKey("list");
    EXPECT_FALSE(PlayerStorage::HasKey("list"));
}

namespace {

class ProjectConfigurationTest : public testing::Test {
protected:
    ProjectConfigurationTest()
    {
        Engine::Folders().Persistent = folder.Path + "/persistent";
        world.Content().SetSource(&content);
    }
    ~ProjectConfigurationTest() override { Engine::Folders() = old; }

    const Engine::FolderPaths old = Engine::Folders();
    const TemporaryFolder folder;
    const std::string persistent = folder.Path + "/persistent/config.xml";
    TestLog log;
    Engine::MemoryContent content;
    Engine::World world;
    std::string& builtIn = content.Files["config"];
};

} // namespace

TEST_F(ProjectConfigurationTest, PrefersThePersistentFileOverTheBuiltInOne)
{
    builtIn = R"(<ConfigurationData Version="1.2.3" ControlType="Swipe" VersiontoURLAddress="v"/>)";
    ConfigurationData expected;
    expected.Version = "1.2.3";
    expected.ControlType = ControlType::Swipe;
    expected.VersionToURLAdress = "v";
    EXPECT_EQ(ProjectConfiguration().StaticData(), expected);

    Engine::WriteFile(persistent, R"(<ConfigurationData DebugMode="user" VersionToURLAdress="ignored"/>)");
    expected = {};
    expected.DebugMode = DebugMode::user;
    ProjectConfiguration configuration;
    EXPECT_EQ(configuration.StaticData(), expected);
    EXPECT_EQ(log.Text(), "");

    configuration.ResaveLocalConfigFromResources();
    EXPECT_EQ(ProjectConfiguration().StaticData().Version, "1.2.3");
}

TEST_F(ProjectConfigurationTest, KeepsTheDevelopersToolsFromPlayersUnlessTold)
{
    builtIn = *Engine::ReadFile("content/BuiltIn/config.xml");
    ProjectConfiguration configuration;
    EXPECT_EQ(configuration.StaticData().DebugMode, DebugMode::user);
    EXPECT_FALSE(configuration.StaticData().DebugUIEnable);
    configuration.SwitchDeveloperToolsOn();
    EXPECT_EQ(configuration.StaticData().DebugMode, DebugMode::developer);
    EXPECT_TRUE(configuration.StaticData().DebugUIEnable);
}

TEST_F(ProjectConfigurationTest, ComesBackFromItsFile)
{
    ConfigurationData data;
    data.AdjustIOSKey = "a<b & \"c\"\n";
    data.BuildStore = BuildStore::EGS;
    data.DefaultLoggingLevel = Logger::LoggingLevel::None;
    ConfigurationData::SaveData(persistent, data);
    EXPECT_EQ(ConfigurationData::LoadData(persistent), data);
    EXPECT_TRUE(Engine::ReadFile(persistent)->starts_with("<ConfigurationData\n  DebugMode=\"developer\"\n"));
    EXPECT_EQ(Engine::ReadFile(persistent)->find("AppmetricaKey"), std::string::npos);

    ConfigurationData copy;
    ConfigurationData::ApplyDictionary(ConfigurationData::ToDictionary(data), copy);
    // Absent texts travel as empty ones.
    copy.AppsFlayerIOSKey = copy.AppsFlayerAndroidKey = copy.AdjustAmazonKey = nullptr;
    copy.AdjustAndroidKey = copy.IosAppID = copy.AppmetricaKey = nullptr;
    EXPECT_EQ(copy, data);
}

TEST_F(ProjectConfigurationTest, StartsWithDefaultsWhenItCannotBeReadAndTellsNoSecrets)
{
    for (const char* bad : {"<ConfigurationData AdjustIOSKey=\"secret\" DebugMode=\"secret\"/>",
                            "<ConfigurationData AdjustIOSKey=\"secret\"", "<Other QuorIosKey=\"secret\"/>", "secret",
                            "<ConfigurationData DebugUIEnable=\"secret\"/>"}) {
        SCOPED_TRACE(bad);
        log.Lines.clear();
        Engine::WriteFile(persistent, bad);
        EXPECT_EQ(ProjectConfiguration().StaticData(), ConfigurationData());
        Engine::DeleteFile(persistent);
        builtIn = bad;
        EXPECT_EQ(ProjectConfiguration().StaticData(), ConfigurationData());
        ASSERT_EQ(log.Lines.size(), 2u);
        EXPECT_TRUE(log.Lines[0].Text.starts_with("Can't load config at path " + persistent + "\n"));
        EXPECT_TRUE(log.Lines[1].Text.starts_with("Can't load config from text ERROR: "));
        EXPECT_EQ(log.Text().find("secret"), std::string::npos);
    }
}

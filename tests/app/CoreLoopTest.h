#pragma once

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "foundation/PlayerStorage.h"
#include "integrations/QuickSDKIntegration.h"
#include "local_server/GameServer.h"
#include "tests/app/ClientRun.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"
#include "tools/content_builder/CoachMatch.h"
#include "tools/content_builder/DefaultViews.h"
#include "tools/content_builder/WriteContent.h"

/// Gives each test a phone on which the game was never run, with the real content and the local server.
class CoreLoopTest : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        if (Content)
            return;
        Content = std::make_unique<TemporaryFolder>();
        ContentSource source = ContentSource::Read("content");
        Engine::World world;
        RegisterGameClasses(world.Classes());
        AddDefaultViews(source, world.Classes());
        RecordCoachMatch(source, world);
        WriteContent(source, Content->Path);
    }

    explicit CoreLoopTest(LocalServer::GameServer::Options options = {})
        : Server(std::move(options))
    {
        Engine::Folders().BuiltInContent = Content->Path;
        PlayerStorage::DeleteAll();
        Engine::DeleteFolder(Engine::Folders().Persistent + "/LocalConfig");
        PlayOn(Server.Address());
    }

    /// Sets the server of the runs that begin from here on.
    static void PlayOn(const std::string& address, const std::string& versionFile = "")
    {
        ConfigurationData configuration;
        configuration.ServerAdress = address;
        configuration.UseVersiontoURLAddress = !versionFile.empty();
        configuration.VersionToURLAdress = versionFile;
        configuration.BuildStore = BuildStore::Android;
        ConfigurationData::SaveData(Engine::Folders().Persistent + "/config.xml", configuration);
    }

    std::string VersionFile() const { return "http://127.0.0.1:" + std::to_string(Server.Port()) + "/version.json"; }

    /// Gives two ways to fail: the server answers this request with an error, or breaks down at it.
    static std::vector<LocalServer::GameServer::GameFaults> Refusals(const std::string& request)
    {
        return {{.FailingRequest = request}, {.ImpossibleRequest = request}};
    }

    static inline std::unique_ptr<TemporaryFolder> Content;
    TestLog Log;
    LocalServer::GameServer Server;
};

/// The player has come to the main menu.
class MainMenuTest : public CoreLoopTest {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
        Run.Frames(20); // The scene is there after these frames.
    }

    ClientRun Run;
};

/// Plays on the developers' server, which takes cheats.
class CheatingTest : public CoreLoopTest {
protected:
    CheatingTest()
        : CoreLoopTest({.Developers = true})
    {
    }
};

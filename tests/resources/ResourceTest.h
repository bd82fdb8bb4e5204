#pragma once

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "resources/InstallResources.h"
#include "resources/ResourceSystem.h"
#include "tests/engine/base/WaitUntil.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"
#include "tools/content_builder/WriteContent.h"

/// Gives each test an empty world with content of its own, on a device that has never run the game.
class ResourceTest : public testing::Test {
protected:
    ResourceTest()
    {
        Engine::Clock::Reset();
        Engine::Clock::HoldWallClock(Engine::DateTime::FromUnixSeconds(1'700'000'000));
        Engine::DeleteFolder(Engine::Folders().Persistent);
        Engine::CreateFolder(Engine::Folders().Persistent);
        Engine::Folders().BuiltInContent = content.Path;
    }

    /// Makes a package for the first folder below "Assets" of each of these files, and a group of the same name for
    /// each package.
    static ContentSource Packages(Files files)
    {
        ContentSource source;
        source.Plan.Version = "1";
        source.BuiltIn["Greeting"] = "hello";
        for (const auto& [path, file] : files) {
            const std::string name = path.substr(7, path.find('/', 7) - 7);
            if (source.Plan.Packages.empty() || source.Plan.Packages.back().Name != name) {
                source.Plan.Packages.push_back({name, {"Assets/" + name + '/'}});
                source.Plan.Groups.push_back({.Name = name, .AssetBundles = {name}});
            }
        }
        source.Packaged = std::move(files);
        return source;
    }

    template <class Condition>
    bool Run(Condition isDone)
    {
        return WaitUntil(isDone, [this] { world.Step(0.1f); });
    }

    /// Starts the resource system as at the start of the game.
    ResourceSystem& Start(const std::string& address = {})
    {
        InstallResources(world);
        ResourceSystem::Initialize(address, /*reinit=*/true);
        ResourceSystem& resources = *ResourceSystem::Instance();
        EXPECT_TRUE(Run([&] { return resources.IsReady(); })) << log.Text();
        return resources;
    }
    /// Loads a group until it is done, whether it succeeds or not.
    void Load(ResourceSystem& resources, const std::string& group)
    {
        bool isDone = false;
        resources.LoadBundleBall(group, [&isDone] { isDone = true; });
        EXPECT_TRUE(Run([&] { return isDone; })) << group;
    }
    size_t Errors() const
    {
        return std::ranges::count_if(log.Lines, [](const auto& line) { return line.Type >= Engine::LogType::Error; });
    }

    TestLog log;
    TemporaryFolder content;
    Engine::World world;
};

#pragma once

#include "app/FrameLoop.h"
#include "app/GameClasses.h"
#include "app/LanePicture.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "lane/ObjectHolder.h"
#include "resources/InstallResources.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tools/content_builder/WriteContent.h"

/// A world that can show the match's scene, with the real content, without a server and without a picture.
struct LaneWorld {
    const TemporaryFolder& Files = Content(); // Packing the content takes a world of its own, so it comes first.
    Engine::World World;

    LaneWorld()
    {
        Engine::Clock::Reset();
        Engine::Random::Shared() = Engine::Random(7);
        RegisterGameClasses(World.Classes());
        Engine::Folders().BuiltInContent = Files.Path;
        InstallResources(World);
    }
    ~LaneWorld() { World.Quit(); }

    Gameplay::ObjectHolder& Scene() const { return *World.FindBehaviour<Gameplay::ObjectHolder>(); }

private:
    static const TemporaryFolder& Content()
    {
        static const auto folder = [] {
            auto made = std::make_unique<TemporaryFolder>();
            WriteContent(ContentSource::Read("content"), made->Path);
            return made;
        }();
        return *folder;
    }
};

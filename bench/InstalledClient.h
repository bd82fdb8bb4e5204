#pragma once

#include <cstdint>
#include <string>

#include "app/Game.h"
#include "app/GameClasses.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "foundation/ProjectConfiguration.h"
#include "resources/InstallResources.h"
#include "tools/content_builder/DefaultViews.h"
#include "tools/content_builder/WriteContent.h"

/// Puts the game's content, and the settings for a server on this port, into the engine's folders.
inline void InstallClient(uint16_t serverPort)
{
    ContentSource source = ContentSource::Read("content");
    {
        Engine::World classes;
        RegisterGameClasses(classes.Classes());
        AddDefaultViews(source, classes.Classes());
    }
    WriteContent(source, Engine::Folders().BuiltInContent);
    ConfigurationData configuration;
    configuration.ServerAdress = Engine::Format("ws://127.0.0.1:{0}/ws", serverPort);
    configuration.UseVersiontoURLAddress = false;
    configuration.DefaultLoggingLevel = Logger::LoggingLevel::Warning;
    configuration.DefaultStackTraceLevel = Logger::StackTraceLevel::Error;
    ConfigurationData::SaveData(Engine::Folders().Persistent + "/config.xml", configuration);
}

/// Runs the client to its main menu, without its log. The answer is false when it does not get there.
inline bool StartInstalledClient(Engine::World& world)
{
    Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) { });
    RegisterGameClasses(world.Classes());
    InstallResources(world);
    StartGame(world);
    return ReachMainMenu(world);
}

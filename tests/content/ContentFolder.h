#pragma once

#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "engine/scene/Content.h"
#include "local_server/Recipes.h"

/// The game's content as people write it, without packing it first. Files that recipes make are missing.
class ContentFolder final : public Engine::IContentSource {
public:
    std::optional<std::string> Read(std::string_view path) override
    {
        for (const char* place : {"BuiltIn/{0}.json", "BuiltIn/{0}.glsl", "BuiltIn/{0}", "{0}"})
            if (auto file = Engine::ReadFile("content/" + Engine::Format(place, path)))
                return LocalServer::ExpandText(std::move(*file));
        return std::nullopt;
    }
    std::string ScenePath(std::string_view name) override { return "Scenes/" + std::string(name); }
};

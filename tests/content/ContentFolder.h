#pragma once

#include "engine/device/Files.h"
#include "engine/scene/Content.h"

/// The built-in content as people write it, without packing it first.
class ContentFolder final : public Engine::IContentSource {
public:
    std::optional<std::string> Read(std::string_view path) override
    {
        for (const char* extension : {".json", ".glsl", ""})
            if (auto file = Engine::ReadFile("content/BuiltIn/" + std::string(path) + extension))
                return file;
        return std::nullopt;
    }
    std::string ScenePath(std::string_view name) override { return "Scenes/" + std::string(name); }
};

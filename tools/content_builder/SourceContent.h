/*
 * Answers the world's reads from content in memory, between the constructor, which sets it as the
 * world's source, and the destructor, which sets null.
 */
#pragma once

#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "tools/content_builder/ContentSource.h"

/// Makes the world read from the source while this lives, as it reads from packages in the game.
class SourceContent final : public Engine::IContentSource {
public:
    SourceContent(const ContentSource& source, Engine::World& world)
        : _source(source)
        , _world(world)
    {
        _world.Content().SetSource(this);
    }
    // A copy that died first would take the source away from the world.
    SourceContent(const SourceContent&) = delete;
    SourceContent& operator=(const SourceContent&) = delete;
    ~SourceContent() { _world.Content().SetSource(nullptr); }

    std::optional<std::string> Read(std::string_view path) override
    {
        // The first map that has the path wins, so BuiltIn hides the same path in Studio.
        for (const Files* files : {&_source.BuiltIn, &_source.Packaged, &_source.Studio})
            if (const auto found = files->find(std::string(path)); found != files->end())
                return found->second;
        return std::nullopt;
    }

private:
    const ContentSource& _source;
    Engine::World& _world;
};

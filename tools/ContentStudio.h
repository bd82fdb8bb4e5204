#pragma once

#include <string>

#include "app/GameClasses.h"
#include "tools/content_builder/DefaultViews.h"
#include "tools/content_builder/MakeMedia.h"
#include "tools/content_builder/SourceContent.h"

/// Opens the game's content as it stands in its folder, to look at it.
struct ContentStudio {
    explicit ContentStudio(const std::string& folder)
        : Source(ContentSource::Read(folder))
    {
        RegisterGameClasses(World.Classes());
        MakeMedia(Source);
        AddDefaultViews(Source, World.Classes());
    }

    Engine::World World;
    ContentSource Source;

private:
    SourceContent _content{Source, World};
};

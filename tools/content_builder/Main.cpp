#include <cstdio>
#include <exception>
#include <future>

#include "app/GameClasses.h"
#include "engine/scene/World.h"
#include "tools/content_builder/CheckContent.h"
#include "tools/content_builder/CoachMatch.h"
#include "tools/content_builder/DefaultViews.h"
#include "tools/content_builder/MakeMedia.h"
#include "tools/content_builder/WriteContent.h"

/// Packs the game's content, with the pictures and sounds that media_builder made: `content_builder SOURCE MEDIA
/// TARGET`. It reports what the content names wrongly, and packs the rest.
int main(int count, char** arguments)
{
    if (count != 4) {
        std::fprintf(stderr, "Usage: %s SOURCE MEDIA TARGET\n", arguments[0]);
        return 2;
    }
    try {
        Engine::World world;
        RegisterGameClasses(world.Classes());
        ContentSource source = ContentSource::Read(arguments[1]);
        MadeMedia made = MadeMedia::LeftIn(arguments[2]);
        MakeMedia(source, made);
        AddDefaultViews(source, world.Classes());
        RecordCoachMatch(source, world);
        // Writing takes as long as checking, and neither changes the source.
        auto written = std::async(std::launch::async, [&] { WriteContent(source, arguments[3]); });
        const ContentFaults faults = CheckContent(source, world);
        for (const std::string& line : faults.Lines)
            std::fprintf(stderr, "%s\n", line.c_str());
        for (const auto& [name, path] : faults.UnknownClasses)
            std::fprintf(stderr, "%s: nothing reads %s yet\n", path.c_str(), name.c_str());
        written.get();
        return 0;
    } catch (const std::exception& exception) {
        std::fprintf(stderr, "%s\n", exception.what());
        return 1;
    }
}

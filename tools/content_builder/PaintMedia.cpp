#include <cstdio>
#include <exception>
#include <filesystem>

#include "engine/scene/World.h"
#include "engine/view/RegisterView.h"
#include "tools/content_builder/MakeMedia.h"

/// media_builder SOURCE TARGET: makes the content's pictures and sounds, which only the engine and their own
/// descriptions change.
int main(int, char** arguments)
{
    try {
        std::filesystem::remove_all(arguments[2]);
        std::filesystem::create_directories(arguments[2]);
        Engine::World world;
        Engine::RegisterView(world.Classes());
        ContentSource source = ContentSource::Read(arguments[1]);
        MakeMedia(source, arguments[2]);
        return 0;
    } catch (const std::exception& exception) {
        std::fprintf(stderr, "%s\n", exception.what());
        return 1;
    }
}

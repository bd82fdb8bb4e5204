#include <cstdio>
#include <exception>
#include <link.h>

#include "engine/device/Files.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/World.h"
#include "engine/view/Painting.h"
#include "foundation/utilities/MD5Helper.h"
#include "tools/content_builder/MakeMedia.h"

namespace {

/// Gives a digest that differs for each program that may paint otherwise: of its own code and that of its libraries.
std::string DigestOfThisProgram()
{
    std::string digests;
    const auto add = [](dl_phdr_info* part, size_t, void* all) {
        const std::string path = *part->dlpi_name ? part->dlpi_name : "/proc/self/exe";
        if (const auto code = Engine::ReadFile(path)) // The system's own part has no file.
            *static_cast<std::string*>(all) += MD5Helper::GetMd5Hash(*code);
        return 0;
    };
    dl_iterate_phdr(add, &digests);
    return MD5Helper::GetMd5Hash(digests);
}

} // namespace

/// Makes those of the content's pictures and sounds that are not there yet: `media_builder SOURCE TARGET`. It knows as
/// little as it can, as any change in it has all of them painted anew.
int main(int count, char** arguments)
{
    if (count != 3) {
        std::fprintf(stderr, "Usage: %s SOURCE TARGET\n", arguments[0]);
        return 2;
    }
    try {
        Engine::World world;
        world.Classes().AddAssets<Engine::Painting>();
        ContentSource source = ContentSource::Read(arguments[1]);
        MadeMedia made(arguments[2], DigestOfThisProgram());
        MakeMedia(source, made);
        made.Finish();
        return 0;
    } catch (const std::exception& exception) {
        std::fprintf(stderr, "%s\n", exception.what());
        return 1;
    }
}

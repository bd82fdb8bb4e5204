#include "resources/SpriteAtlasLateLoader.h"

#include "engine/base/Format.h"
#include "resources/ResourceSystem.h"

Engine::Event<const std::string&, const SpriteAtlasLateLoader::Taker&>& SpriteAtlasLateLoader::AtlasRequested()
{
    // The event is never destroyed: the resource system takes its leave of it at the very end of the program.
    static auto& event = *new Engine::Event<const std::string&, const Taker&>;
    return event;
}

SpriteAtlasLateLoader::SpriteAtlasLateLoader()
{
    AtlasRequested().Add({*this, &SpriteAtlasLateLoader::HandleAtlasRequested});
}

void SpriteAtlasLateLoader::HandleAtlasRequested(const std::string& atlasName, const Taker& callback)
{
    const ResourceSystem* resources = ResourceSystem::Instance();
    if (resources && resources->IsReady())
        callback(resources->LoadAsset<Engine::Texture>(Engine::Format(SPRITE_ATLAS_PATH_FORMAT, atlasName)));
}

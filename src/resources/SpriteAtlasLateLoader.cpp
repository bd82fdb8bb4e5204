#include "resources/SpriteAtlasLateLoader.h"

#include "engine/base/Format.h"
#include "resources/ResourceSystem.h"

Engine::Event<const std::string&, const SpriteAtlasLateLoader::Taker&>& SpriteAtlasLateLoader::AtlasRequested()
{
    static Engine::Event<const std::string&, const Taker&> event;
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
        callback(resources->LoadAsset<Engine::Asset>(Engine::Format(SPRITE_ATLAS_PATH_FORMAT, atlasName)));
}

#pragma once

#include <memory>
#include <string>

#include "engine/base/Event.h"
#include "engine/picture/Texture.h"

/// Brings the atlas of a picture that is needed before its atlas is.
class SpriteAtlasLateLoader final : public Engine::Object {
public:
    static constexpr const char* SPRITE_ATLAS_PATH_FORMAT = "Assets/AssetBundles/Atlases/{0}.spriteatlas";

    using Taker = Engine::Action<std::shared_ptr<Engine::Texture>>;
    /// Raised with the name of an atlas that somebody needs. The taker is called before `Raise` returns, or never.
    static Engine::Event<const std::string&, const Taker&>& AtlasRequested();

    SpriteAtlasLateLoader();
    ~SpriteAtlasLateLoader() { AtlasRequested().RemoveByTarget(this); }

private:
    void HandleAtlasRequested(const std::string& atlasName, const Taker& callback);
};

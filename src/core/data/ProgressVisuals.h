#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/picture/Sprite.h"
#include "engine/scene/Fields.h"

// The looks of players, fame levels, sponsors and leagues. Every lookup answers null when the table has no entry.

namespace Client {

using Engine::List;
using Engine::Text;

struct AvatarData {
    Text ID;
    std::shared_ptr<Engine::Sprite> AvatarTexture;

    FIELDS(FIELD(ID), OPTIONAL(AvatarTexture))
};

class VisualPlayerConfig final : public Engine::Asset {
public:
    List<Client::AvatarData> AvatarData;
    List<Client::AvatarData> TutorialAvatarData; ///< The avatars of the opponents that the tutorial makes up.

    /// A player whose avatar this client does not know shows the first one. The answer is null only when there are no
    /// avatars at all.
    const Client::AvatarData* GetAvatarData(std::string_view id) const;
    std::shared_ptr<Engine::Sprite> GetAvatarTexture(std::string_view id) const;

    FIELDS(FIELD(AvatarData), FIELD(TutorialAvatarData))
};

/// A picture or an object beside the road of fame.
struct FameDecorVisualData {
    std::shared_ptr<Engine::Sprite> Decor;
    Engine::Ref<Engine::SceneObject> Prefab;
    List<Engine::Vector4> PositionOffset;

    FIELDS(OPTIONAL(Decor), TEMPLATE(Prefab), FIELD(PositionOffset))
};

struct FameStepVisualData {
    Text ID;
    Text Title;
    List<FameDecorVisualData> Decors;

    FIELDS(FIELD(ID), FIELD(Title), FIELD(Decors))
};

struct FameLevelVisualData {
    int32_t ID = 0; ///< The number of the fame level.
    Text Title;
    std::shared_ptr<Engine::Sprite> Background;
    std::shared_ptr<Engine::Sprite> Separator;
    std::shared_ptr<Engine::Sprite> Bridge;
    Engine::Color FameColor;
    List<FameDecorVisualData> FamelevelDecors;
    List<FameStepVisualData> FameStepVisualDatas;

    const FameStepVisualData* GetStepData(std::string_view id) const;

    FIELDS(FIELD(ID), FIELD(Title), OPTIONAL(Background), OPTIONAL(Separator), OPTIONAL(Bridge), FIELD(FameColor),
           FIELD(FamelevelDecors), FIELD(FameStepVisualDatas))
};

class VisualFameLevelConfig final : public Engine::Asset {
public:
    Engine::Color LockedFameColor;
    List<FameLevelVisualData> FameLevelVisualDatas;
    List<FameDecorVisualData> StartFillerDecors; ///< The decorations before the first level.
    List<FameDecorVisualData> FinishFillerDecors; ///< The decorations after the last level.

    const FameLevelVisualData* GetFameLvlData(int32_t id) const;

    /// A tool for designers: every decoration that shows `_image` becomes `_object`, and back.
    void ReplaceImageWithGO();
    void ReplaceGOWithImage();

    FIELDS(FIELD(LockedFameColor), FIELD(FameLevelVisualDatas), FIELD(StartFillerDecors), FIELD(FinishFillerDecors),
           OPTIONAL(_image), TEMPLATE(_object))

private:
    template <class Change>
    void ForEachDecor(const Change& change);

    std::shared_ptr<Engine::Sprite> _image;
    Engine::Ref<Engine::SceneObject> _object;
};

struct SponsorVisualData {
    Text ID;
    Text Name;
    std::shared_ptr<Engine::Sprite> Texture;

    FIELDS(FIELD(ID), FIELD(Name), OPTIONAL(Texture))
};

class VisualSponsorConfig final : public Engine::Asset {
public:
    List<SponsorVisualData> SponsorVisualDatas;

    const SponsorVisualData* GetSponsorData(std::string_view id) const;

    FIELDS(FIELD(SponsorVisualDatas))
};

/// The textures that `LeagueVisualConfigData` names.
class VIsualNewLeagueConfig final : public Engine::Asset {
public:
    /// Finds a texture by its file's name. A glow goes before a gloss mask.
    std::shared_ptr<Engine::Texture> GetLeagueTexture(std::string_view name) const;

    FIELDS(FIELD(_leagueGlows), FIELD(_leagueGlossMasks))

private:
    List<std::shared_ptr<Engine::Texture>> _leagueGlows;
    List<std::shared_ptr<Engine::Texture>> _leagueGlossMasks;
};

} // namespace Client

/*
 * Looks up entries in the tables of looks, and swaps a picture for a prefab, or back, in the
 * decorations of the fame road. Lookups that return plain pointers point into the config's own
 * lists, so the results hold only while the config lives and those lists stay unchanged. Both
 * replacing methods leave the walk over the decorations to ForEachDecor and supply only the change
 * for one of them.
 */
#include "core/data/ProgressVisuals.h"

#include "engine/scene/SceneObject.h"
#include "model/Lookups.h"

using Shared::Messages::FindBy;

namespace Client {

const AvatarData* VisualPlayerConfig::GetAvatarData(std::string_view id) const
{
    // The regular avatars are searched first, so they win when both lists hold the same id.
    if (const auto* avatar = FindBy(AvatarData, &Client::AvatarData::ID, id))
        return avatar;
    if (const auto* avatar = FindBy(TutorialAvatarData, &Client::AvatarData::ID, id))
        return avatar;
    // The fallback comes from the regular list alone; tutorial avatars never stand in for an
    // unknown id.
    return AvatarData.empty() ? nullptr : &AvatarData.front();
}

std::shared_ptr<Engine::Sprite> VisualPlayerConfig::GetAvatarTexture(std::string_view id) const
{
    const auto* avatar = GetAvatarData(id);
    return avatar ? avatar->AvatarTexture : nullptr;
}

const FameStepVisualData* FameLevelVisualData::GetStepData(std::string_view id) const
{
    return FindBy(FameStepVisualDatas, &FameStepVisualData::ID, id);
}

const FameLevelVisualData* VisualFameLevelConfig::GetFameLvlData(int32_t id) const
{
    return FindBy(FameLevelVisualDatas, &FameLevelVisualData::ID, id);
}

template <class Change>
void VisualFameLevelConfig::ForEachDecor(const Change& change)
{
    // Both must be set: a null image would match every decoration without a picture, and the way
    // back reads the object's name.
    if (!_image || !_object)
        return;
    std::ranges::for_each(StartFillerDecors, change);
    for (FameLevelVisualData& level : FameLevelVisualDatas) {
        std::ranges::for_each(level.FamelevelDecors, change);
        for (FameStepVisualData& step : level.FameStepVisualDatas)
            std::ranges::for_each(step.Decors, change);
    }
    std::ranges::for_each(FinishFillerDecors, change);
}

void VisualFameLevelConfig::ReplaceImageWithGO()
{
    ForEachDecor([this](FameDecorVisualData& decor) {
        if (decor.Decor != _image)
            return;
        decor.Decor = nullptr;
        decor.Prefab = _object;
    });
}

void VisualFameLevelConfig::ReplaceGOWithImage()
{
    ForEachDecor([this](FameDecorVisualData& decor) {
        // Prefabs are matched by name, while pictures are matched by pointer. Any prefab with the
        // same name is therefore replaced, including one that was never a picture, so this is not
        // an exact undo.
        if (!decor.Prefab || decor.Prefab->Name != _object->Name)
            return;
        decor.Prefab = nullptr;
        decor.Decor = _image;
    });
}

const SponsorVisualData* VisualSponsorConfig::GetSponsorData(std::string_view id) const
{
    return FindBy(SponsorVisualDatas, &SponsorVisualData::ID, id);
}

std::shared_ptr<Engine::Texture> VIsualNewLeagueConfig::GetLeagueTexture(std::string_view name) const
{
    const auto glow = FindBy(_leagueGlows, &Engine::Texture::Name, name);
    return glow ? glow : FindBy(_leagueGlossMasks, &Engine::Texture::Name, name);
}

} // namespace Client

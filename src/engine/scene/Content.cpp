/*
 * Loads assets and templates through the source and keeps them by path, so that a repeated request
 * gets the same object. An asset is either built from data or handed the raw file. Templates are
 * built in the world's template scene, and `Forget` drops both kinds.
 */
#include "engine/scene/Content.h"

#include "engine/base/Log.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"

namespace Engine {

namespace {

void SetPath(Asset& asset, std::string_view path)
{
    asset.Path = path;
    // Without a slash, `rfind` gives `npos`, and adding 1 wraps to 0, so nothing is cut.
    // "ui/Button.png" becomes "Button".
    path.remove_prefix(path.rfind('/') + 1);
    asset.Name = path.substr(0, path.rfind('.'));
}

} // namespace

std::optional<std::string> Content::Read(std::string_view path) const
{
    return _source ? _source->Read(path) : std::nullopt;
}

std::shared_ptr<Asset> Content::Load(std::string_view path, const AssetClass& type)
{
    for (auto [found, end] = _assets.equal_range(std::string(path)); found != end; ++found)
        if (type.Includes(*found->second))
            return found->second;
    const std::optional<std::string> file = Read(path);
    if (!file)
        return nullptr;

    // A class of plain data may have files of its own kind too, such as a picture for a sprite.
    const bool isData = file->find_first_not_of(" \t\r\n") == file->find('{');
    std::shared_ptr<Asset> asset;
    // Abstract classes have no `Create`, so their files must be data. A blank file counts as data
    // too, as both searches give `npos`.
    if (!type.Create || (isData && World::Current().Classes().FindAsset(type))) {
        asset = ReadAsset(*file, path, type);
    } else {
        asset = type.Create();
        SetPath(*asset, path);
        if (!asset->Read(*file))
            Log::Error("{0} is no {1}", path, ShortName(type.Name()));
    }
    if (!asset || !type.Includes(*asset))
        return nullptr;
    Add(path, asset);
    return asset;
}

void Content::Add(std::string_view path, std::shared_ptr<Asset> asset)
{
    SetPath(*asset, path);
    _assets.emplace(path, std::move(asset));
}

SceneObject* Content::LoadTemplate(std::string_view path)
{
    // The place is taken while the template is being read, as it cannot hold itself.
    const auto [found, isNew] = _templates.try_emplace(std::string(path));
    // While a template is being read, a request for the same path ends here with null instead of
    // reading forever.
    if (!isNew)
        return found->second.Get();
    SceneObject* object = nullptr;
    if (const std::optional<std::string> file = Read(path))
        object = ReadObject(*file, path, World::Current().TemplateScene());
    // The path is looked up anew, as reading may have loaded other templates and made `found`
    // invalid.
    if (object)
        _templates[std::string(path)] = object;
    else
        _templates.erase(std::string(path));
    return object;
}

void Content::Forget(std::string_view path)
{
    const std::string key(path);
    _assets.erase(key);
    if (const auto found = _templates.find(key); found != _templates.end()) {
        const Ref<SceneObject> object = found->second;
        _templates.erase(found);
        if (object)
            object->DestroyNow();
    }
}

} // namespace Engine

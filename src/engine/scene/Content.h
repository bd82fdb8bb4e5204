#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/Ref.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// The place where files come from: content packages in the game, memory in a test.
class IContentSource {
public:
    virtual ~IContentSource() = default;
    /// Gives the whole file, or nothing when there is no such file.
    virtual std::optional<std::string> Read(std::string_view path) = 0;
    /// Gives the file of a scene that is known by its bare name.
    virtual std::string ScenePath(std::string_view name) { return "scenes/" + std::string(name) + ".json"; }
};

/// A source whose files are in memory.
class MemoryContent final : public IContentSource {
public:
    std::map<std::string, std::string, std::less<>> Files;

    std::optional<std::string> Read(std::string_view path) override
    {
        const auto found = Files.find(path);
        return found == Files.end() ? std::nullopt : std::optional(found->second);
    }
};

/// The assets and templates that were loaded, by path.
class Content final {
public:
    /// Sets the source, which stays its owner's. It must outlive the world, or be replaced.
    void SetSource(IContentSource* source) { _source = source; }
    IContentSource* Source() const { return _source; }
    std::optional<std::string> Read(std::string_view path) const;

    /// Gives the asset of a path, the same one each time. It is null when there is no such file or it holds another
    /// class. Some files can be read as several classes: a picture is a sprite to one, a texture to another.
    template <std::derived_from<Asset> T>
    std::shared_ptr<T> Load(std::string_view path)
    {
        return std::dynamic_pointer_cast<T>(Load(path, AssetClassOf<T>()));
    }
    std::shared_ptr<Asset> Load(std::string_view path, const AssetClass& type);

    /// Gives the object of a template file for `Instantiate`, the same one each time. It is never active itself. It is
    /// null when there is no such file.
    SceneObject* LoadTemplate(std::string_view path);

    /// Takes in an asset that was not made from a file.
    void Add(std::string_view path, std::shared_ptr<Asset> asset);
    /// Forgets a path, so that the next load reads the file again. A template is destroyed; an asset lives on with
    /// those who hold it.
    void Forget(std::string_view path);

private:
    IContentSource* _source = nullptr;
    /// Each path has one asset for each class that was asked for.
    std::unordered_multimap<std::string, std::shared_ptr<Asset>> _assets;
    std::unordered_map<std::string, Ref<SceneObject>> _templates;
};

} // namespace Engine

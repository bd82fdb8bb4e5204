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

/// Where files come from: content packages in the game, memory in a test.
class IContentSource {
public:
    virtual ~IContentSource() = default;
    /// The whole file, or none when there is no such file.
    virtual std::optional<std::string> Read(std::string_view path) = 0;
    /// The file of a scene that is known by its bare name.
    virtual std::string ScenePath(std::string_view name) { return "scenes/" + std::string(name) + ".json"; }
};

/// Files in memory.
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
    /// The source stays its owner's and must outlive the world, or be replaced.
    void SetSource(IContentSource* source) { _source = source; }
    IContentSource* Source() const { return _source; }
    std::optional<std::string> Read(std::string_view path) const;

    /// The asset of a path, the same one each time. Null when there is no such file or it holds another class. Some
    /// files can be read as several classes: a picture is a sprite to one, a texture to another.
    template <std::derived_from<Asset> T>
    std::shared_ptr<T> Load(std::string_view path)
    {
        return std::dynamic_pointer_cast<T>(Load(path, AssetClassOf<T>()));
    }
    std::shared_ptr<Asset> Load(std::string_view path, const AssetClass& type);

    /// The object of a template file, the same one each time, for `Instantiate`. It is never active itself. Null when
    /// there is no such file.
    SceneObject* LoadTemplate(std::string_view path);

    /// Takes in an asset that was made otherwise.
    void Add(std::string_view path, std::shared_ptr<Asset> asset);
    /// The next load reads the file again. A template is destroyed; an asset lives on with those who hold it.
    void Forget(std::string_view path);

private:
    IContentSource* _source = nullptr;
    std::unordered_multimap<std::string, std::shared_ptr<Asset>> _assets; ///< one for each class that was asked for
    std::unordered_map<std::string, Ref<SceneObject>> _templates;
};

} // namespace Engine

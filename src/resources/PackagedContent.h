#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Content.h"
#include "resources/Package.h"

/// Gives the game's worlds what they read: the built-in resources, and every content package that is open. Scenes are
/// files named "Scenes/Init" in any of these.
class PackagedContent final : public Engine::IContentSource {
public:
    static constexpr const char* BUILT_IN_FILE = "Resources"; ///< The file lies in the folder of built-in content.

    static PackagedContent& Instance();

    void OpenBuiltIn();
    void Open(std::shared_ptr<const Package> package);
    /// The world forgets everything that it loaded from the package.
    void Close(const std::shared_ptr<const Package>& package);

    /// The system keeps what was read once, until somebody says that it is not needed any more.
    void LetGoOfMemory() const;

    bool Contains(std::string_view path) const { return Find(path).has_value(); }
    /// Gives the names of the built-in resources in this folder, in order. Without a folder it gives all names.
    std::vector<std::string> BuiltInResources(std::string_view folder) const;

    std::optional<std::string> Read(std::string_view path) override;
    std::string ScenePath(std::string_view name) override { return "Scenes/" + std::string(name); }

private:
    std::optional<std::string_view> Find(std::string_view path) const;

    std::shared_ptr<const Package> _builtIn;
    std::vector<std::shared_ptr<const Package>> _packages;
};

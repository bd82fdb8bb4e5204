/*
 * Turns a content source into the files of a build. The packaged files are first dealt out to the
 * packages of the plan, and the groups are checked against these packages and the archives. Then
 * each package and archive is packed and written, while its hash and size are gathered for the
 * indexes, which therefore come after the loops. One writer remembers every path below the
 * resources folder, and at the end deletes whatever it did not write there.
 */
#include "tools/content_builder/WriteContent.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "foundation/utilities/MD5Helper.h"
#include "resources/Package.h"
#include "resources/PackagedContent.h"

using namespace AssetBundles;

namespace {

template <class... Args>
[[noreturn]] void Fail(std::string_view what, const Args&... arguments)
{
    throw std::runtime_error(Engine::Format(what, arguments...));
}

/// Writes the files of one build, below the content's folder.
class Writer final {
public:
    explicit Writer(const std::string& folder)
        : _folder(folder)
    {
    }

    /// Writes a file, unless it is there with the same bytes: to read it takes a tenth of the time.
    void Write(const std::string& path, std::string_view bytes)
    {
        const std::string file = _folder + '/' + path;
        // Noted even when the bytes are unchanged, or RemoveOthers would delete a file that is
        // still good. It compares plain text, so both must spell a path alike.
        _written.insert(file);
        // A missing file reads as no value, which differs from any bytes, so even an empty file
        // gets created.
        if (Engine::ReadFile(file) != bytes && !Engine::WriteFile(file, bytes))
            Fail("Could not write {0}", path);
    }
    /// Writes an index, with the version by which the game knows whether its copy is still good.
    template <class Index>
    void WriteStamped(const std::string& path, const Index& index)
    {
        const std::string text = WriteIndex(index);
        Write(path, text);
        Write(path + ".hash", MD5Helper::GetMd5Hash(text));
    }

    /// Removes what earlier builds have left in the folder.
    void RemoveOthers()
    {
        // The names are gathered first, as deleting files during the walk could upset the
        // iterator.
        std::vector<std::string> others;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder))
            if (entry.is_regular_file() && !_written.contains(entry.path().string()))
                others.push_back(entry.path().string());
        for (const std::string& file : others)
            Engine::DeleteFile(file);
    }

private:
    // Only a reference, so the string must outlive the writer.
    const std::string& _folder;
    std::set<std::string> _written;
};

// Gives each file to the first package in the plan with a matching prefix, so order matters: if
// "ui/" stands before "ui/shop/", the file "ui/shop/a" goes to the former. A package left with no
// files throws, as does a file that no package holds.
std::map<std::string, Files> DealOut(const ContentSource& source)
{
    std::map<std::string, Files> packages;
    for (const auto& [path, file] : source.Packaged) {
        const auto holds = [&path = path](const PackagePlan& package) {
            return std::ranges::any_of(package.Holds, [&](const auto& start) { return path.starts_with(start); });
        };
        const auto package = std::ranges::find_if(source.Plan.Packages, holds);
        if (package == source.Plan.Packages.end())
            Fail("No package holds {0}", path);
        packages[package->Name][path] = file;
    }
    for (const PackagePlan& package : source.Plan.Packages)
        if (!packages.contains(package.Name))
            Fail("The package {0} is empty", package.Name);
    return packages;
}

/// Checks the groups, as the game would wait for ever for a group that cannot be there.
void CheckGroups(const ContentSource& source, const std::map<std::string, Files>& packages)
{
    std::set<std::string> groups;
    for (const BundleBall& group : source.Plan.Groups) {
        // Keyed by name and type, so a package and an archive of the same name may both stand in
        // one group.
        std::set<std::pair<std::string, ResourceFileType>> files;
        for (const auto& file : group.Files()) {
            const auto& [name, type] = file;
            if (type == ResourceFileType::Archive ? !source.Archives.contains(name) : !packages.contains(name))
                Fail("The group {0} names {1}, which does not exist", group.Name, name);
            if (!files.insert(file).second)
                Fail("The group {0} names {1} twice", group.Name, name);
        }
        // A group may need only groups that stand above it, so none can need itself.
        for (const std::string& dependency : group.Dependencies)
            if (!groups.contains(dependency))
                Fail("The group {0} needs {1}, which does not stand above it", group.Name, dependency);
        // Added only after the dependencies were checked; added sooner, a group could name itself.
        if (!groups.insert(group.Name).second)
            Fail("There are two groups {0}", group.Name);
    }
}

} // namespace

void WriteContent(const ContentSource& source, const std::string& folder)
{
    // Both checks come before the first write, so a plan that fails them leaves the folder as it
    // was.
    const std::map<std::string, Files> packages = DealOut(source);
    CheckGroups(source, packages);

    // This file goes beside the resources folder with a writer of its own, so the RemoveOthers
    // below knows nothing of it.
    Writer(folder).Write(PackagedContent::BUILT_IN_FILE, Package::Pack(source.BuiltIn));

    const std::string root = folder + '/' + Paths::RESOURCES_BUILD_PATH;
    Writer writer(root);
    RuntimeAssetBundlesInfo info;
    info.Version = source.Plan.Version;
    info.BallsIndex.Balls = source.Plan.Groups;
    BundleInfoIndex sizes;
    AssetBundleManifest manifest;
    std::vector<AssetBundleMapping> assets;
    for (const auto& [name, files] : packages) {
        const std::string bytes = Package::Pack(files);
        writer.Write(Paths::InAssetBundles(name), bytes);
        manifest.Add({name, MD5Helper::GetMd5Hash(bytes)});
        sizes.Add({name, bytes.size()});
        for (const auto& [path, file] : files)
            assets.push_back({path, name});
    }
    // The list is moved away here, and the index must be filled before info is written.
    info.Index.Fill(std::move(assets));
    writer.WriteStamped(Paths::InAssetBundles(RuntimeAssetBundlesInfo::FILE_NAME), info);
    writer.WriteStamped(Paths::InAssetBundles(BundleInfoIndex::FILE_NAME), sizes);
    writer.Write(Paths::InAssetBundles(Paths::GetPlatformName()),
                 Package::Pack({{AssetBundleManifest::ASSET_NAME, WriteIndex(manifest)}}));

    ArchivesInfo archives;
    for (const auto& [name, files] : source.Archives) {
        const std::string zip = Zip(files);
        writer.Write(Paths::GetPartialPathToResource(name, ResourceFileType::Archive), zip);
        archives.ArchivesIndex.Add({name, MD5Helper::GetMd5Hash(zip), zip.size()});
        for (const auto& [path, file] : files) {
            // Each archive is written twice, as a zip and as loose files: "b.txt" of archive "a"
            // is also written and listed as "a/b.txt".
            writer.Write(Paths::InArchives(name + '/' + path), file);
            archives.AllFiles.push_back(name + '/' + path);
        }
    }
    writer.WriteStamped(Paths::InArchives(ArchivesInfo::ARCHIVES_FILE_NAME), archives);
    // This must stay last, as it deletes everything below root that this writer has not written by
    // now.
    writer.RemoveOthers();
}

#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Text.h"
#include "resources/bundles/ListWithIndex.h"
#include "resources/bundles/Paths.h"

// The files that say what content there is. They are JSON; beside each of the three that are copied to the player's
// device lies a ".hash" file with its version.

namespace AssetBundles {

using Engine::Text;

/// The packages and archives that load together.
struct BundleBall {
    Text Name;
    std::vector<std::string> Dependencies = {}; ///< The group counts as missing without these.
    std::vector<std::string> AssetBundles = {};
    std::vector<std::string> Archives = {}; ///< The names come without ".zip".

    /// Gives the packages first, then the archives.
    std::vector<std::pair<std::string, ResourceFileType>> Files() const;

    MEMBERS(MEMBER(Name), MEMBER(Dependencies), MEMBER(AssetBundles), MEMBER(Archives))
};

class BundleBallIndex final {
public:
    static constexpr const char* FULL_GAME_BALL_NAME = "FULLGAME";
    static constexpr const char* ROOM_BALL_TEMPLATE = "ROOM_{0:00}";
    static constexpr const char* COMIX_BALL_NAME = "COMIX";
    static constexpr const char* PVE_BALL_NAME = "PVE";
    static constexpr const char* ATLASES_BALL_NAME = "ATLASES";

    std::vector<BundleBall> Balls;

    /// The answer is an empty group when there is none of this name.
    const BundleBall& BallByName(std::string_view name) const;
    /// Takes out, with an error line each, files whose names lead out of their folder, and dependencies that make a
    /// group need itself.
    void OnAfterDeserialize();

    MEMBERS(MEMBER(Balls))
};

/// Tells which package holds an asset.
struct AssetBundleMapping {
    Text AssetPath;
    Text BundleName;

    const Text& Key() const { return AssetPath; }
    MEMBERS(MEMBER(AssetPath), MEMBER(BundleName))
};
using AssetBundleIndex = ListWithIndex<Text, AssetBundleMapping>;

struct AssetsIndex {
    AssetBundleIndex assetToAssetBundleIndex;

    /// The answer is absent when no package holds the asset.
    const Text& AssetBundleContainingAsset(const Text& asset) const
    {
        return assetToAssetBundleIndex[asset].BundleName;
    }
    const AssetBundleIndex& AllAssets() const { return assetToAssetBundleIndex; }
    void Fill(std::vector<AssetBundleMapping> mappings)
    {
        assetToAssetBundleIndex = AssetBundleIndex(std::move(mappings));
    }

    MEMBERS(MEMBER(assetToAssetBundleIndex))
};

struct BundleInfo {
    Text Name;
    uint64_t Size = 0; ///< The size in bytes.

    const Text& Key() const { return Name; }
    MEMBERS(MEMBER(Name), MEMBER(Size))
};
struct BundleInfoIndex : ListWithIndex<Text, BundleInfo> {
    static constexpr const char* FILE_NAME = "BundleInfoIndex.json";
    using ListWithIndex::ListWithIndex;
};

struct ResourceFileInfo {
    Text Name;
    Text Hash; ///< The MD5 digest.
    uint64_t Size = 0;

    const Text& Key() const { return Name; }
    MEMBERS(MEMBER(Name), MEMBER(Hash), MEMBER(Size))
};
using ResourceFileInfoIndex = ListWithIndex<Text, ResourceFileInfo>;

struct ArchivesInfo {
    static constexpr const char* ARCHIVES_FILE_NAME = "ArchivesFileInfoIndex.json";

    ResourceFileInfoIndex ArchivesIndex;
    std::vector<std::string> AllFiles; ///< Every loose file, as a path within the archives' folder.

    MEMBERS(MEMBER(ArchivesIndex), MEMBER(AllFiles))
};

/// The sounds that a content build may bring along; this game has them in its packages.
struct SoundsInfoIndices {
    static constexpr const char* SOUNDS_FILE_NAME = "SoundsFileInfoIndex.json";

    ResourceFileInfoIndex SoundBanksIndex;
    ResourceFileInfoIndex StreamedSoundsIndex;

    std::string ToString() const;

    MEMBERS(MEMBER(SoundBanksIndex), MEMBER(StreamedSoundsIndex))
};

/// A file and the version it is in.
struct VersionedFile {
    Text Name;
    Text Hash;

    const Text& Key() const { return Name; }
    MEMBERS(MEMBER(Name), MEMBER(Hash))
};
using VersionedFileIndex = ListWithIndex<Text, VersionedFile>;

/// All content packages with the MD5 digests of their files. It lies in the package named after the platform.
struct AssetBundleManifest : VersionedFileIndex {
    static constexpr const char* ASSET_NAME = "AssetBundleManifest";
    using ListWithIndex::ListWithIndex;

    /// Takes out names that no file can have.
    void OnAfterDeserialize();
};

/// The files that came with an application whose newer content is on a server.
struct StartupResourceFilesInfo {
    static constexpr const char* FILE_NAME = "StartupResourceFilesInfo.json";

    VersionedFileIndex bundles;
    VersionedFileIndex archives;

    bool IsResourceFileAvailable(const Text& name, ResourceFileType type, const Text& hash) const;

    MEMBERS(MEMBER(bundles), MEMBER(archives))
};

/// The main index, completed from the other two.
struct RuntimeAssetBundlesInfo {
    static constexpr const char* FILE_NAME = "RuntimeAssetBundlesInfo.json";

    Text Version;
    BundleBallIndex BallsIndex;
    AssetsIndex Index;

    // These lists are no part of the index's file.
    std::vector<std::string> AllResourceFiles;
    BundleInfoIndex Bundles;
    ResourceFileInfoIndex Archives;

    /// The answer is 0 when the file is not listed.
    uint64_t GetFileSize(const Text& name, ResourceFileType type) const
    {
        return type == ResourceFileType::Archive ? Archives[name].Size : Bundles[name].Size;
    }

    MEMBERS(MEMBER(Version), MEMBER(BallsIndex), MEMBER(Index))
};

/// Reads or writes one of these files. An exception tells what is wrong with a text.
template <class Record>
Record ParseIndex(std::string_view json);
template <class Record>
std::string WriteIndex(const Record& record);

} // namespace AssetBundles

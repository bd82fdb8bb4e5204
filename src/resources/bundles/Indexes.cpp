/*
 * Turns the content indexes from JSON into records and back, and tidies what was read before it is
 * used. Groups are found by name, where the last of several equal names wins. File names that lead
 * out of their folder are dropped, and a dependency that closes a circle is cut, so that following
 * dependencies comes to an end.
 */
#include "resources/bundles/Indexes.h"

#include <algorithm>
#include <set>

#include "foundation/Logger.h"
#include "resources/bundles/JsonRecords.h"

namespace AssetBundles {

std::vector<std::pair<std::string, ResourceFileType>> BundleBall::Files() const
{
    std::vector<std::pair<std::string, ResourceFileType>> files;
    for (const std::string& name : AssetBundles)
        files.emplace_back(name, ResourceFileType::AssetBundle);
    for (const std::string& name : Archives)
        files.emplace_back(name, ResourceFileType::Archive);
    return files;
}

namespace {

/// Gives the last group of this name, or null.
template <class Balls>
auto* FindBall(Balls& balls, std::string_view name)
{
    // The search runs backwards: if the groups at positions 0 and 3 share a name, the one at 3 is
    // found. The pointer leads into the list and holds only while the list keeps its size.
    const auto found = std::find_if(balls.rbegin(), balls.rend(), [&](const auto& ball) { return ball.Name == name; });
    return found == balls.rend() ? nullptr : &*found;
}

void RemoveUnsafeNames(const BundleBall& ball, std::vector<std::string>& files)
{
    std::erase_if(files, [&](const std::string& name) {
        const bool isSafe = Paths::StaysInFolder(name);
        if (!isSafe)
            Logger::Global().LogError("The group {0} names a file outside of its folder: {1}", ball.Name, name);
        return !isSafe;
    });
}

/// Breaks dependencies that lead back to their beginning, so that whoever follows them comes to an end.
class CycleBreaker final {
public:
    explicit CycleBreaker(std::vector<BundleBall>& balls)
        : _balls(balls)
    {
    }

    // Goes depth first. If A needs B and B needs A, visiting A leads to B, which finds A above
    // itself and loses that dependency; A keeps its own on B. A group that names itself loses that
    // entry too.
    void Visit(BundleBall& ball)
    {
        // This ends the recursion on a circle. It also keeps a group's list from being changed
        // again while erase_if is still working on it.
        if (!_visited.insert(&ball).second)
            return;
        _above.insert(&ball);
        std::erase_if(ball.Dependencies, [&](const std::string& name) {
            BundleBall* dependency = FindBall(_balls, name);
            // An unknown name stays, so that the group still counts as missing what it needs.
            if (!dependency)
                return false;
            Visit(*dependency);
            // A dependency that was visited to its end has left the set again, so one still in it
            // led to this group.
            const bool isCycle = _above.contains(dependency);
            if (isCycle)
                Logger::Global().LogError("The groups {0} and {1} need each other", ball.Name, name);
            return isCycle;
        });
        _above.erase(&ball);
    }

private:
    // The sets hold addresses of these elements, so the list must not be resized meanwhile.
    std::vector<BundleBall>& _balls;
    std::set<const BundleBall*> _visited;
    std::set<const BundleBall*> _above; ///< The groups that led to the one being visited.
};

} // namespace

const BundleBall& BundleBallIndex::BallByName(std::string_view name) const
{
    // It is static so that the returned reference stays valid after the call.
    static const BundleBall none;
    const BundleBall* ball = FindBall(Balls, name);
    return ball ? *ball : none;
}

void BundleBallIndex::OnAfterDeserialize()
{
    CycleBreaker cycles(Balls);
    // Every group is visited, as a circle may be out of reach from the first one. Those already
    // visited return at once.
    for (BundleBall& ball : Balls) {
        RemoveUnsafeNames(ball, ball.AssetBundles);
        RemoveUnsafeNames(ball, ball.Archives);
        cycles.Visit(ball);
    }
}

void AssetBundleManifest::OnAfterDeserialize()
{
    VersionedFileIndex::OnAfterDeserialize();
    // The loop runs over a copy, because Remove changes the list itself. The hash is checked as
    // well, since the name of the cached file is made from both.
    for (const VersionedFile& bundle : VersionedFileIndex(*this)) {
        if (Paths::StaysInFolder(bundle.Name) && Paths::StaysInFolder(bundle.Hash))
            continue;
        Logger::Global().LogError("The manifest names a file outside of its folder: {0} {1}", bundle.Name, bundle.Hash);
        Remove(bundle.Name);
    }
}

bool StartupResourceFilesInfo::IsResourceFileAvailable(const Text& name, ResourceFileType type, const Text& hash) const
{
    const VersionedFileIndex& files = type == ResourceFileType::Archive ? archives : bundles;
    // Without the check for an empty hash, a file that is unknown on both sides could pass as
    // available, absent matching absent.
    return !hash.empty() && files[name].Hash == hash;
}

std::string SoundsInfoIndices::ToString() const
{
    return Engine::Format("SoundsInfoIndices(SoundBanksIndex={0}, StreamedSoundsIndex={1})", SoundBanksIndex.Count(),
                          StreamedSoundsIndex.Count());
}

template <class Record>
Record ParseIndex(std::string_view json)
{
    return FromJson<Record>(json);
}

template <class Record>
std::string WriteIndex(const Record& record)
{
    return ToJson(record);
}

// The templates are defined in this source file, so other files can use them only for the records
// listed here. A new kind of index needs its own line.
#define INSTANTIATE(Record)                                                                                            \
    template Record ParseIndex<Record>(std::string_view);                                                              \
    template std::string WriteIndex<Record>(const Record&);
INSTANTIATE(RuntimeAssetBundlesInfo)
INSTANTIATE(BundleInfoIndex)
INSTANTIATE(ArchivesInfo)
INSTANTIATE(SoundsInfoIndices)
INSTANTIATE(StartupResourceFilesInfo)
INSTANTIATE(AssetBundleManifest)

} // namespace AssetBundles

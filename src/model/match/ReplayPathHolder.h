#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace Shared::Messages {

class ISerializer;
namespace ReplayRecording {
struct IReplayStorage;
}

namespace Configs {

struct ReplayData;

/// Helps those who prepare the configuration: it fills the `ReplayData` that it belongs to from files of recorded
/// matches.
class ReplayPathHolder final {
public:
    ReplayPathHolder() = default;
    ReplayPathHolder(std::vector<std::string> paths, ReplayData& replayData,
                     ReplayRecording::IReplayStorage& replayStorage, const ISerializer& serializer);

    bool Empty() const { return !_replayData; }
    /// Gives the names of the files, without folder and extension.
    const std::vector<std::string>& DisplayPaths() const { return _displayPaths; }
    int32_t SelectedIndex() const { return _lastIndex; }
    size_t BytesLength() const;

    /// Chooses a file; it is only read while the replay data has no match yet, and leaves what was already filled in.
    void SetPath(int32_t index);
    /// Reads the chosen file anew, over whatever the replay data holds.
    void Reload();
    /// Marks the match as one of the present replay version.
    void UpdateReplayVersion();

private:
    std::vector<std::string> _displayPaths;
    std::vector<std::string> _paths;
    ReplayData* _replayData = nullptr;
    ReplayRecording::IReplayStorage* _replayStorage = nullptr;
    const ISerializer* _serializer = nullptr;
    int32_t _lastIndex = -1;
};

} // namespace Configs
} // namespace Shared::Messages

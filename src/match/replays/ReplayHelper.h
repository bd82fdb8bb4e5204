#pragma once

#include <memory>
#include <string>

namespace Shared::Messages {
class ISerializer;
}
namespace Shared::Messages::ReplayRecording {
struct RecordedReplay;
}

/// Matches that were kept whole.
class ReplayHelper final {
public:
    static inline bool EndlessTurnTime = false; ///< for developers: no throw is cut short

    /// From a file, else from the built-in resource of this path. Null when neither is there or can be read.
    static std::shared_ptr<Shared::Messages::ReplayRecording::RecordedReplay>
    LoadRecordedReplay(const std::string& filePath, const Shared::Messages::ISerializer& serializer);
};

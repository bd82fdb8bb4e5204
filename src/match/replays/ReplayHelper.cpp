/*
 * Loads a recorded match from disk or from the built-in content and unpacks it, with null as the
 * one sign of failure.
 */
#include "match/replays/ReplayHelper.h"

#include <exception>
#include <optional>

#include "engine/device/Files.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "foundation/Logger.h"
#include "model/ISerializer.h"
#include "model/match/RecordedReplay.h"

using Shared::Messages::ReplayRecording::RecordedReplay;

std::shared_ptr<RecordedReplay> ReplayHelper::LoadRecordedReplay(const std::string& filePath,
                                                                 const Shared::Messages::ISerializer& serializer)
{
    std::optional<std::string> bytes = Engine::ReadFile(filePath);
    // The resource is tried only when the file gives no bytes. A file that is read but cannot be
    // unpacked ends in null, without a second try.
    if (!bytes)
        bytes = Engine::World::Current().Content().Read(filePath);
    if (!bytes)
        return nullptr;
    try {
        return serializer.Decompress<RecordedReplay>({reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size()});
    } catch (const std::exception& exception) {
        // Only unreadable data is logged; a recording found in neither place returns null
        // silently.
        Logger::Global().LogError("Recorded match {0} cannot be read: {1}", filePath, exception.what());
        return nullptr;
    }
}

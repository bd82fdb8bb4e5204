#pragma once

#include <cstdint>
#include <optional>

#include "engine/base/Object.h"

namespace Client {

/// Remembers that the player asked for a practice match, so that the menu opens on the rooms afterwards.
class PracticeModule final : public Engine::Object {
public:
    void PlayPracticeInRoom(int32_t roomId) { _roomId = roomId; }
    bool HasPracticeInfo() const { return _roomId.has_value(); }

private:
    std::optional<int32_t> _roomId;
};

} // namespace Client

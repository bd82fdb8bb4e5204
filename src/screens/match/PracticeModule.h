#pragma once

#include <cstdint>

#include "engine/base/Object.h"

namespace Client {

/// Remembers that the player left for a practice match, so that the menu opens on the practised room afterwards.
class PracticeModule final : public Engine::Object {
public:
    static constexpr int32_t NO_ROOM = -1;

    void PlayPracticeInRoom(int32_t roomId);
    void ClearPracticeInfo();
    bool HasPracticeInfo() const { return _hasPracticeInfo; }
    int32_t RoomId() const { return _roomId; }

    /// Answers whether the player ever opened the choice of pins for a practice match on this phone.
    bool IsAnyPracticeViewed() const;
    void SetAnyPracticeViewed(bool isViewed);

private:
    bool _hasPracticeInfo = false;
    int32_t _roomId = NO_ROOM;
};

} // namespace Client

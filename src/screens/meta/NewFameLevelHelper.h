#pragma once

#include <cstdint>

#include "core/services/Forward.h"
#include "engine/base/Event.h"

namespace Client {

/// Popups for a player who has reached a new level of fame. There are none.
class NewFameLevelHelper final : public Engine::Object {
public:
    Engine::Event<> OnNewFameLevelPopupShowed;

    explicit NewFameLevelHelper(CoreLoop::CoreServices& /*services*/) { }

    bool CanShowNewFameLevelPopups(int64_t /*followers*/) const { return false; }
    void ShowNewFameLevelPopups(int64_t /*followers*/) { OnNewFameLevelPopupShowed.Raise(); }
};

} // namespace Client

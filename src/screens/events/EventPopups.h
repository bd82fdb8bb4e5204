#pragma once

#include <string>
#include <vector>

#include "core/services/Forward.h"
#include "ui/windows/NoticeWindow.h"

namespace UISystem {

/// The winners of the lava event.
class LavaEventWinWindowController final : public NoticeWindow {
public:
    /// With the avatars of the others who won.
    explicit LavaEventWinWindowController(Client::CoreLoop::CoreServices& /*services*/,
                                          const std::vector<std::string>& /*otherWinners*/ = {})
        : NoticeWindow("You won the lava event")
    {
    }
};

} // namespace UISystem

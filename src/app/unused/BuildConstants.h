#pragma once

namespace Build::Constants {

/// The place where the tools that build the game keep its settings.
struct Game {
    static constexpr const char* SettingName = "GameSettings";
    static constexpr const char* SettingPath = "Settings";
};

} // namespace Build::Constants

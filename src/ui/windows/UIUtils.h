#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace Engine {
class Font;
}

namespace UISystem {

class ChineseInputValidator;

/// Small functions that many screens need.
class UIUtils final {
public:
    /// Writes a short number for counters and prices: 12345 is 12K, and 1240000 is 1.2M.
    static std::string KiloFormatWithoutSpace(float num);
    /// Writes a short number with a blank: 12 K, 1.2 M.
    static std::string KiloFormat(float num);
    /// Writes a whole number in groups of three: 1 234 567.
    static std::string CurrencyFormat(float num);
    static std::string CurrencyFormat(uint64_t num);

    /// Gives the name that the server has for the build's store, or "-" for one that it does not know.
    static std::string GetStoreNameForServer();
    /// Opens the game's page in the store of this build.
    static void OpenStore();
    /// Opens the players' chat server.
    static void OpenDiscord();
    /// Opens a mail to the support with the facts that it asks for first.
    static void CallSupport(std::string_view playerID);
    /// Writes a text as it stands in an address.
    static std::string GetEscapeURL(std::string_view text);

    /// Gives the font with the letters of every language in which a player may write their name.
    static std::shared_ptr<Engine::Font> GetChineseFont();
    /// Gives the validator that lets those letters into a name.
    static std::shared_ptr<ChineseInputValidator> GetChineseNameValidator();
};

} // namespace UISystem

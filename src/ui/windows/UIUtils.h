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

/// What many screens need alike.
class UIUtils final {
public:
    /// Short, for counters and prices: 12345 is 12K, 1240000 is 1.2M.
    static std::string KiloFormatWithoutSpace(float num);
    /// 12 K, 1.2 M.
    static std::string KiloFormat(float num);
    /// Whole, in groups of three: 1 234 567.
    static std::string CurrencyFormat(float num);
    static std::string CurrencyFormat(uint64_t num);

    /// The build's store as the server names it, "-" for one that it does not know.
    static std::string GetStoreNameForServer();
    /// The game's page in the store of this build.
    static void OpenStore();
    /// The players' chat server.
    static void OpenDiscord();
    /// A mail to the support with what it asks for first.
    static void CallSupport(std::string_view playerID);

    /// Has the letters of every language in which a player may write their name.
    static std::shared_ptr<Engine::Font> GetChineseFont();
    /// Lets those letters into a name.
    static std::shared_ptr<ChineseInputValidator> GetChineseNameValidator();
};

} // namespace UISystem

#pragma once

#include <string>
#include <string_view>

namespace UISystem {

class UIUtils final {
public:
    /// The build's store as the server names it, "-" for one that it does not know.
    static std::string GetStoreNameForServer();
    /// The game's page in the store of this build.
    static void OpenStore();
    /// A mail to the support with what it asks for first.
    static void CallSupport(std::string_view playerID);
};

} // namespace UISystem

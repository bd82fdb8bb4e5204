#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Format.h"

namespace Client {

/// Holds the game's texts in the player's language. All stand in one built-in file, {"English": {"ButtonPlay": "Play",
/// ...}}: the first language stands in where another has no text.
class Localization final {
public:
    static constexpr const char* FILE_NAME = "Localization";

    /// The answer is absent, which reads as empty, when there is no text for the key.
    static Engine::Text GetTranslation(std::string_view key);
    /// Gives the text with its "{0}", "{1}" and so on filled in.
    template <class... Args>
    static std::string Format(std::string_view key, const Args&... args)
    {
        return Engine::Format(GetTranslation(key), args...);
    }

    /// Gives the languages in the file's order, by the names under which players choose them.
    static std::vector<std::string> GetAllLanguages();
    static bool HasLanguage(std::string_view language);
    static std::string CurrentLanguage();
    /// Stores the choice for the next runs. An unknown language changes nothing.
    static void SetCurrentLanguage(std::string_view language);

    /// Raised for whoever shows texts, when the language has changed.
    static inline Engine::Event<> OnLocalize;
};

} // namespace Client

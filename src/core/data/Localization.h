#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Format.h"

namespace Client {

/// The game's texts in the player's language. All stand in one built-in file, {"English": {"ButtonPlay": "Play", ...}}:
/// the first language stands in where another has no text.
class Localization final {
public:
    static constexpr const char* FILE_NAME = "Localization";

    /// Absent, which reads as empty, when there is no text for the key.
    static Engine::Text GetTranslation(std::string_view key);
    /// The text with its "{0}", "{1}" and so on filled in.
    template <class... Args>
    static std::string Format(std::string_view key, const Args&... args)
    {
        return Engine::Format(GetTranslation(key), args...);
    }

    /// In the file's order, by the names under which the player chooses them.
    static std::vector<std::string> GetAllLanguages();
    static bool HasLanguage(std::string_view language);
    static std::string CurrentLanguage();
    /// Stored for the next runs. An unknown language changes nothing.
    static void SetCurrentLanguage(std::string_view language);

    /// The language is another: raised for whoever shows texts.
    static inline Engine::Event<> OnLocalize;
};

} // namespace Client

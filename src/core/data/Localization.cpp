/*
 * Reads the file of texts into one map per language and answers lookups from it. The player's
 * choice is not held in memory here: it is read from the storage at each call, so a stored change
 * counts from the next lookup on. A lookup tries the current language first and then the file's
 * first one. SetCurrentLanguage stores a new choice and then tells the listeners.
 */
#include "core/data/Localization.h"

#include <algorithm>
#include <unordered_map>

#include <nlohmann/json.hpp>

#include "core/data/SharedAsset.h"
#include "foundation/Logger.h"
#include "foundation/PlayerStorage.h"

namespace Client {
namespace {

constexpr const char* LANGUAGE_KEY = "Language";

struct Language {
    std::string Name;
    std::unordered_map<std::string, std::string> Texts;
};

class LocalizationFile final : public Engine::Asset {
public:
    static constexpr const char* DATA_PATH = Localization::FILE_NAME;

    std::vector<Language> Languages;

    bool Read(std::string_view file) override
    {
        try {
            // The ordered kind of JSON keeps the languages as the file lists them. The plain kind
            // would sort them by name, and another language could become the first, which is the
            // fallback.
            const auto languages = nlohmann::ordered_json::parse(file);
            for (const auto& [name, texts] : languages.items())
                Languages.push_back({name, texts.get<std::unordered_map<std::string, std::string>>()});
            return true;
        } catch (const std::exception& error) {
            // Broken JSON and a text that is not a string both end here, as the parser and the
            // conversion throw.
            Logger::Global().LogError("The game's texts cannot be read: {0}", error.what());
            return false;
        }
    }

    /// The answer is null for an unknown language.
    const Language* Find(std::string_view name) const
    {
        const auto found = std::ranges::find(Languages, name, &Language::Name);
        // The pointer leads into Languages and holds only while that list is unchanged.
        return found == Languages.end() ? nullptr : &*found;
    }
    /// Gives the player's language, or else the first. The answer is null when there is none at all.
    const Language* Current() const
    {
        const Language* chosen = Find(PlayerStorage::GetString(LANGUAGE_KEY));
        // The condition reads as (chosen or no languages): a found language is returned, an empty
        // list gives the null in chosen, and otherwise the first language stands in.
        return chosen || Languages.empty() ? chosen : &Languages.front();
    }
};

const LocalizationFile& File() { return SharedAsset<LocalizationFile>(); }

} // namespace

Engine::Text Localization::GetTranslation(std::string_view key)
{
    const LocalizationFile& file = File();
    const std::string wanted(key);
    // When the current language is the first one, a missing key is merely looked up twice. An
    // entry with an empty text counts as found and ends the search.
    for (const Language* language : {file.Current(), file.Languages.empty() ? nullptr : &file.Languages.front()})
        if (language)
            if (const auto text = language->Texts.find(wanted); text != language->Texts.end())
                return text->second;
    return nullptr;
}

std::vector<std::string> Localization::GetAllLanguages()
{
    std::vector<std::string> names;
    for (const Language& language : File().Languages)
        names.push_back(language.Name);
    return names;
}

bool Localization::HasLanguage(std::string_view language) { return File().Find(language) != nullptr; }

std::string Localization::CurrentLanguage()
{
    const Language* current = File().Current();
    return current ? current->Name : "";
}

void Localization::SetCurrentLanguage(std::string_view language)
{
    // The current language may be the fallback, so choosing the first one while nothing valid is
    // stored neither stores it nor raises the event.
    if (!HasLanguage(language) || language == CurrentLanguage())
        return;
    // The choice must be stored before the event, because listeners that fetch their texts anew
    // find the language through the storage.
    PlayerStorage::SetString(LANGUAGE_KEY, language, /*saveImmediately=*/true);
    OnLocalize.Raise();
}

} // namespace Client

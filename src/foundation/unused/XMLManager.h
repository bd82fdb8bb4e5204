#pragma once

#include <string>
#include <string_view>

#include "engine/base/Map.h"
#include "engine/base/Text.h"

/// Flat XML files of keys and values: each child of the root is a key.
class XMLManager final {
public:
    struct Value;
    using Dictionary = Engine::Map<std::string, Value>;
    /// A text, or further values by name.
    struct Value {
        Engine::Text Text;
        Engine::Map<std::string, Value> Children;

        Value() = default;
        Value(Engine::Text text)
            : Text(std::move(text))
        {
        }
        Value(const char* text)
            : Text(text)
        {
        }
        Value(Dictionary children)
            : Children(std::move(children))
        {
        }
    };

    /// The answer is absent, with an error line, for the empty path. A file that cannot be read, or that names a key
    /// twice, is an exception.
    static Dictionary LoadXMLData(const std::string& pathToFileWithName);
    static Dictionary GetDictionaryFromFile(const std::string& filePath);
    /// Keeps the name of the root when the file is there. A key that no element can have is an exception, and leaves
    /// the file as it is.
    static bool SaveDataToXML(const std::string& pathToFileWithName, const Dictionary& data);

    /// Gives the file as it is. The answer is absent when there is none.
    static Engine::Text loadLocalFile(const std::string& path);
    static std::string GetTextWithoutBOM(std::string_view textAsset);
};

class TestBuildWriter final {
public:
    /// Reads a file of keys and values in the application's folder and writes it again.
    static void Write();
};

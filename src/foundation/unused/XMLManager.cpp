#include "foundation/unused/XMLManager.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include <pugixml.hpp>

#include "engine/base/Log.h"
#include "engine/device/Files.h"

namespace {

pugi::xml_document LoadDocument(const std::string& path)
{
    pugi::xml_document document;
    if (const pugi::xml_parse_result result = document.load_file(path.c_str()); !result)
        throw std::runtime_error(Engine::Format("{0}: {1} at {2}", path, result.description(), result.offset));
    return document;
}

/// Gives all text inside an element, with that of its children.
std::string InnerText(const pugi::xml_node& element)
{
    std::string text = element.type() == pugi::node_pcdata || element.type() == pugi::node_cdata ? element.value() : "";
    for (const pugi::xml_node& child : element.children())
        text += InnerText(child);
    return text;
}

/// A name may hold no colon, as what stands before one is no part of the key that is read again.
bool IsElementName(std::string_view name)
{
    const auto mayBegin = [](unsigned char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || c >= 0x80;
    };
    const auto mayFollow = [&](unsigned char c) {
        return mayBegin(c) || (c >= '0' && c <= '9') || c == '-' || c == '.';
    };
    return !name.empty() && mayBegin(name.front()) && std::ranges::all_of(name, mayFollow);
}

void CheckKeys(const XMLManager::Dictionary& data)
{
    for (const auto& [key, value] : data) {
        if (!IsElementName(key))
            throw std::invalid_argument(Engine::Format("No element can have the name \"{0}\"", key));
        CheckKeys(value.Children);
    }
}

void FillElementWithData(pugi::xml_node rootContainer, const XMLManager::Dictionary& data)
{
    for (const auto& [key, value] : data) {
        pugi::xml_node element = rootContainer.append_child(key.c_str());
        if (value.Children.IsAbsent())
            element.text().set(value.Text.c_str());
        else
            FillElementWithData(element, value.Children);
    }
}

} // namespace

XMLManager::Dictionary XMLManager::LoadXMLData(const std::string& pathToFileWithName)
{
    if (!pathToFileWithName.empty())
        return GetDictionaryFromFile(pathToFileWithName);
    Engine::Log::Error("Can't find file at path {0}", pathToFileWithName);
    return {};
}

XMLManager::Dictionary XMLManager::GetDictionaryFromFile(const std::string& filePath)
{
    const pugi::xml_document document = LoadDocument(filePath);
    Dictionary data = Engine::EMPTY;
    for (const pugi::xml_node& element : document.document_element().children()) {
        if (element.type() != pugi::node_element)
            continue;
        const std::string name = element.name();
        const std::string localName = name.substr(name.find(':') + 1);
        if (!data.Add(localName, Engine::Text(InnerText(element))))
            throw std::invalid_argument(Engine::Format("{0}: the element {1} comes twice", filePath, localName));
    }
    return data;
}

bool XMLManager::SaveDataToXML(const std::string& pathToFileWithName, const Dictionary& data)
{
    CheckKeys(data);
    pugi::xml_document document;
    if (Engine::FileExists(pathToFileWithName))
        document = LoadDocument(pathToFileWithName);
    else
        document.append_child("Root");
    pugi::xml_node root = document.document_element();
    root.remove_children();
    root.remove_attributes();
    FillElementWithData(root, data);

    std::ostringstream text;
    document.save(text, "  ");
    if (!Engine::WriteFile(pathToFileWithName, text.str()))
        throw std::runtime_error(Engine::Format("Could not write {0}", pathToFileWithName));
    return true;
}

Engine::Text XMLManager::loadLocalFile(const std::string& path)
{
    if (!Engine::FileExists(path))
        return nullptr;
    const std::optional<std::string> text = Engine::ReadTextFile(path);
    if (!text)
        throw std::runtime_error(Engine::Format("Could not read {0}", path));
    return *text;
}

std::string XMLManager::GetTextWithoutBOM(std::string_view textAsset)
{
    constexpr std::string_view UTF8_MARK = "\xEF\xBB\xBF";
    return std::string(textAsset.starts_with(UTF8_MARK) ? textAsset.substr(UTF8_MARK.size()) : textAsset);
}

void TestBuildWriter::Write()
{
    const std::string path = Engine::Folders().ApplicationData + "/testxml.xml";
    XMLManager::SaveDataToXML(path, XMLManager::LoadXMLData(path));
}

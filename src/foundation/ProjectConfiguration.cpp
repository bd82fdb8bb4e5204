#include "foundation/ProjectConfiguration.h"

#include <sstream>
#include <stdexcept>

#include <pugixml.hpp>

#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"

namespace {

constexpr const char* ROOT_NAME = "ConfigurationData";

/// Files spell one of the members in their own way.
std::string_view AttributeName(std::string_view member)
{
    return member == "VersionToURLAdress" ? "VersiontoURLAddress" : member;
}

/// Errors tell what is wrong and where, and nothing of what the text holds, which may be keys and secrets.
ConfigurationData Parse(std::string_view text)
{
    pugi::xml_document document;
    const pugi::xml_parse_result parsed = document.load_buffer(text.data(), text.size());
    if (!parsed)
        throw std::runtime_error(Engine::Format("{0} at {1}", parsed.description(), parsed.offset));
    const pugi::xml_node root = document.child(ROOT_NAME);
    if (!root)
        throw std::runtime_error(Engine::Format("There is no element {0}", ROOT_NAME));

    ConfigurationData data;
    const auto read = [&root]<class Member>(std::string_view name, Member& member) {
        const pugi::xml_attribute attribute = root.attribute(std::string(AttributeName(name)).c_str());
        if (!attribute)
            return;
        const std::optional<Member> value = ClassCastHelper::FromText<Member>(attribute.value());
        if (!value)
            throw std::runtime_error(Engine::Format("The value of {0} is not one it can have", AttributeName(name)));
        member = *value;
    };
    ConfigurationData::Members(read, data);
    return data;
}

} // namespace

std::optional<ConfigurationData> ConfigurationData::LoadData(const std::string& pathWithFileName)
{
    try {
        const std::optional<std::string> text = Engine::ReadFile(pathWithFileName);
        if (!text)
            throw std::runtime_error("The file cannot be read");
        return Parse(*text);
    } catch (const std::exception& exception) {
        Engine::Log::Error("Can't load config at path {0}\n{1}", pathWithFileName, exception.what());
        return std::nullopt;
    }
}

std::optional<ConfigurationData> ConfigurationData::LoadFromText(std::string_view text)
{
    try {
        return Parse(text);
    } catch (const std::exception& exception) {
        Engine::Log::Error("Can't load config from text ERROR: {0}", exception.what());
        return std::nullopt;
    }
}

void ConfigurationData::SaveData(const std::string& path, const ConfigurationData& data)
{
    pugi::xml_document document;
    pugi::xml_node root = document.append_child(ROOT_NAME);
    const auto write = [&root](std::string_view name, const auto& member) {
        const Engine::Text text = ClassCastHelper::ToText(member);
        if (!text.IsAbsent())
            root.append_attribute(std::string(AttributeName(name)).c_str()).set_value(text.c_str());
    };
    Members(write, data);

    std::ostringstream text;
    document.save(text, "  ", pugi::format_indent_attributes | pugi::format_no_declaration);
    if (!Engine::WriteFile(path, text.str(), Engine::FileAccess::OwnerOnly))
        Engine::Log::Error("Can't save config at path  {0}", path);
}

ClassTransformer::Dictionary ConfigurationData::ToDictionary(const ConfigurationData& data)
{
    return ClassTransformer::ClassToDictionary(data);
}

void ConfigurationData::ApplyDictionary(const ClassTransformer::Dictionary& dict, ConfigurationData& data)
{
    if (dict.IsAbsent())
        Engine::Log::Error("Can't apply dictionary to configuration data. Dictionary is null");
    else
        ClassTransformer::DictionaryToClass(data, dict);
}

namespace {

std::string PersistentPath()
{
    return Engine::Folders().Persistent + "/" + ProjectConfiguration::FILE_NAME_WITH_EXTENSION;
}

ConfigurationData LoadBuiltIn()
{
    const std::optional<std::string> text = Engine::World::HasCurrent()
        ? Engine::World::Current().Content().Read(ProjectConfiguration::FILE_NAME)
        : std::nullopt;
    return ConfigurationData::LoadFromText(text.value_or("")).value_or(ConfigurationData());
}

} // namespace

ProjectConfiguration& ProjectConfiguration::Instance()
{
    static ProjectConfiguration instance;
    return instance;
}

ProjectConfiguration::ProjectConfiguration()
    : _staticData(Engine::FileExists(PersistentPath())
                      ? ConfigurationData::LoadData(PersistentPath()).value_or(ConfigurationData())
                      : LoadBuiltIn())
{
    // Services are made before the application's first state and need it already.
    UserDebugMode = _staticData.DebugMode;
}

void ProjectConfiguration::SwitchDeveloperToolsOn()
{
    UserDebugMode = _staticData.DebugMode = DebugMode::developer;
    _staticData.DebugUIEnable = true;
    _staticData.DefaultLoggingLevel = Logger::LoggingLevel::All;
}

void ProjectConfiguration::SaveConfig() const { ConfigurationData::SaveData(PersistentPath(), _staticData); }

void ProjectConfiguration::ResaveLocalConfigFromResources()
{
    Engine::Log::Warning("ResaveLocalConfigFromResources");
    _staticData = LoadBuiltIn();
    SaveConfig();
}

Logger ProjectConfiguration::CreateLogger(LogSender sender) const
{
    const bool isUser = UserDebugMode == DebugMode::user;
    return Logger::CreateLocalLogger(std::move(sender),
                                     isUser ? Logger::LoggingLevel::Error : Logger::LoggingLevel::All,
                                     isUser ? Logger::StackTraceLevel::Error : Logger::StackTraceLevel::All);
}

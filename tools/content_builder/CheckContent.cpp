#include "tools/content_builder/CheckContent.h"

#include "engine/base/Log.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Json.h"
#include "engine/scene/ObjectFile.h"
#include "tools/content_builder/SourceContent.h"

namespace {

/// Data says by itself what class it is of.
std::string ClassOf(const std::string& file)
{
    if (!file.starts_with('{'))
        return {};
    const Engine::Json data = Engine::ReadJson(file).Root;
    const auto name = data.find("Class");
    return name != data.end() && name->is_string() ? name->get<std::string>() : std::string();
}

} // namespace

ContentFaults CheckContent(const ContentSource& source, Engine::World& world)
{
    ContentFaults faults;
    const SourceContent content(source, world);
    Engine::Log::SetSink([&](const std::string& text, const std::string&, Engine::LogType type) {
        if (type >= Engine::LogType::Error)
            faults.Lines.push_back(text);
    });
    for (const Files* folder : {&source.BuiltIn, &source.Packaged}) {
        for (const auto& [path, file] : *folder) {
            if (path.starts_with("Scenes/")) {
                Engine::ReadScene(file, path, world.TemplateScene()); // where nothing is ever active
            } else if (path.ends_with(".prefab")) {
                world.Content().LoadTemplate(path);
            } else if (const std::string name = ClassOf(file); !name.empty()) {
                if (const auto* entry = world.Classes().FindAsset(name))
                    world.Content().Load(path, *entry->Class);
                else
                    faults.UnknownClasses.insert(name);
            }
        }
    }
    Engine::Log::SetSink(nullptr);
    return faults;
}

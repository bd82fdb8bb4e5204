#include "tools/content_builder/CheckContent.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Json.h"
#include "engine/scene/ObjectFile.h"
#include "tools/content_builder/SourceContent.h"

namespace {

/// Data say by themselves what class they are of.
void CheckData(const std::string& path, const std::string& file, Engine::World& world, ContentFaults& faults)
{
    const Engine::JsonFile data = Engine::ReadJson(file);
    const auto found = data.Root.find("Class");
    const std::string name = found != data.Root.end() && found->is_string() ? found->get<std::string>() : "";
    if (const auto* entry = world.Classes().FindAsset(name))
        world.Content().Load(path, *entry->Class);
    else if (!data.Fault.empty())
        faults.Lines.push_back(Engine::Format("{0}: {1}", path, data.Fault));
    else if (!name.empty())
        faults.UnknownClasses.try_emplace(name, path);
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
            } else if (file.starts_with('{')) {
                CheckData(path, file, world, faults);
            }
        }
    }
    Engine::Log::SetSink(nullptr);
    return faults;
}

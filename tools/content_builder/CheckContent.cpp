#include "tools/content_builder/CheckContent.h"

#include "core/data/Localize.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Json.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Label.h"
#include "tools/content_builder/SourceContent.h"

namespace {

/// Loads a data file by the class that it names itself.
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

/// Reports labels that hold a text which their key replaces, as whoever changed it would see nothing change. It also
/// reports those that hold an example of a time: code fills them in, and when it is late, players would take the
/// example for the time that is left. Zeros say nothing wrong.
void CheckTexts(const std::string& path, const Engine::SceneObject& original, ContentFaults& faults)
{
    for (const Engine::Label* label : original.AllOnDescendants<Engine::Label>()) {
        const std::string& text = label->Text();
        // A label without a text of its own shows its name.
        if (!text.empty() && text != label->Owner()->Name && label->Owner()->FindBehaviour<Client::Localize>())
            faults.Lines.push_back(
                Engine::Format("{0}: {1} has a key, and the text {2} is never seen", path, label->Owner()->Name, text));
        const bool isTime = label->Owner()->Name.find("Timer") != std::string::npos
            || (text.find_first_not_of("0123456789 :dhms") == std::string::npos
                && text.find_first_of(":dhms") != std::string::npos);
        if (isTime && text.find_first_of("123456789") != std::string::npos)
            faults.Lines.push_back(
                Engine::Format("{0}: {1} holds an example of a time, {2}", path, label->Owner()->Name, text));
    }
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
                Engine::ReadScene(file, path, world.TemplateScene()); // Nothing is ever active in this scene.
            } else if (path.ends_with(".prefab")) {
                if (const Engine::SceneObject* original = world.Content().LoadTemplate(path))
                    CheckTexts(path, *original, faults);
            } else if (file.starts_with('{')) {
                CheckData(path, file, world, faults);
            }
        }
    }
    Engine::Log::SetSink(nullptr);
    return faults;
}

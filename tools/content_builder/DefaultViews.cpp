#include "tools/content_builder/DefaultViews.h"

#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Json.h"

using Engine::Json;

namespace {

constexpr std::string_view FOLDER = "Assets/AssetBundles/Prefabs/UIView/";
constexpr std::string_view VIEW = "View";

} // namespace

void AddDefaultViews(ContentSource& source, const Engine::BehaviourRegistry& classes)
{
    for (const auto& entry : classes.Behaviours()) {
        const std::string name(Engine::ShortName(entry.Class->Name()));
        const bool isOfGame = !entry.Class->Name().starts_with("Engine.");
        if (isOfGame && name.ends_with(VIEW))
            source.Packaged.try_emplace(Engine::Format("{0}{1}.prefab", FOLDER, name),
                                        Json{{"Name", name}, {name, Json::object()}}.dump());
    }

    // A window's two halves share their name, such as ShopController and ShopView.
    Json paths = Json::array();
    for (auto file = source.Packaged.lower_bound(std::string(FOLDER));
         file != source.Packaged.end() && file->first.starts_with(FOLDER); ++file) {
        std::string name = Engine::FileNameWithoutExtension(file->first);
        if (name.ends_with(VIEW))
            paths.push_back(
                {{"Type", name.replace(name.size() - VIEW.size(), VIEW.size(), "Controller")}, {"Path", file->first}});
    }
    source.BuiltIn.try_emplace("UIDataCollector", Json{{"Pathes", std::move(paths)}}.dump());
}

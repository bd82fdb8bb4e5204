#include "ui/scroll/ScrollCellPool.h"

#include "engine/base/Log.h"
#include "engine/ui/Rectangle.h"
#include "foundation/Logger.h"
#include "resources/ResourceSystem.h"

using Engine::Log;
using Engine::SceneObject;

namespace UISystem {

namespace {

const Engine::Vector3 FAR_AWAY{-1000.0f, -1000.0f, -1000.0f};

const SceneObject* Load(const std::string& path)
{
    const ResourceSystem* resources = ResourceSystem::Instance();
    return resources ? resources->LoadAsset<SceneObject>(path) : nullptr;
}

/// Gives the template's path in a cell's name. The answer is empty for an object that no pool has named.
std::string_view PathIn(std::string_view name)
{
    const size_t start = name.find('[');
    const size_t end = name.find(']');
    return start == name.npos || end == name.npos || end < start ? std::string_view()
                                                                 : name.substr(start + 1, end - start - 1);
}

} // namespace

void ScrollCellPool::MakeRoot(Engine::Scene& scene)
{
    _root = Engine::World::Current().Create("GameObjectsPool_" + scene.Name(), scene);
    _root->SetPosition(FAR_AWAY);
}

SceneObject* ScrollCellPool::Spawn(std::string_view path)
{
    if (const auto kind = _kinds.find(path); kind != _kinds.end())
        while (!kind->second.Free.empty()) {
            SceneObject* object = kind->second.Free.back().Get();
            kind->second.Free.pop_back();
            if (!object)
                continue;
            if (auto* rectangle = Engine::Rectangle::Find(*object))
                rectangle->SetSizeDelta(kind->second.Size);
            return object;
        }
    const SceneObject* original = _root ? LoadTemplate(path) : nullptr;
    if (!original)
        return nullptr;
    SceneObject& object = Engine::Instantiate(*original, _root.Get());
    object.SetActive(false);
    object.Name = Engine::Format("{0}[{1}]", object.Name, path);
    if (const auto* rectangle = Engine::Rectangle::Find(object))
        _kinds[std::string(path)].Size = rectangle->SizeDelta();
    return &object;
}

void ScrollCellPool::Despawn(SceneObject* object)
{
    if (!object)
        return Log::Error("Can't despawn null object");
    const std::string_view path = PathIn(object->Name);
    object->SetActive(false);
    if (path.empty() || !_root) {
        if (path.empty())
            Log::Error("Can't despawn {0}: no pool has made it", object->Name);
        return object->Destroy();
    }
    object->SetParent(_root.Get(), Engine::Keep::LocalPlacement);
    _kinds[std::string(path)].Free.emplace_back(object);
}

std::string UIScrollViewInternalPool::StripPath(std::string_view path)
{
    constexpr std::string_view FOLDER = "Resources";
    if (const size_t folder = path.find(FOLDER); folder != path.npos)
        path.remove_prefix(std::min(folder + FOLDER.size() + 1, path.size()));
    return std::string(path.substr(0, path.rfind('.')));
}

const SceneObject* UIScrollViewInternalPool::LoadTemplate(std::string_view path) const { return Load(StripPath(path)); }

const SceneObject* ResourceSystemScrollPool::LoadTemplate(std::string_view path) const
{
    const SceneObject* original = Load(std::string(path));
    if (!original)
        Logger::Global().LogError("Cannot load cell prefab for: {0}", path);
    return original;
}

} // namespace UISystem

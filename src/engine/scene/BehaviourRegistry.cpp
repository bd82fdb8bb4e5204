#include "engine/scene/BehaviourRegistry.h"

namespace Engine {

namespace {

template <class Entries, class Key>
auto FindIn(const Entries& entries, const Key& key) -> const typename Entries::mapped_type*
{
    const auto found = entries.find(key);
    return found == entries.end() ? nullptr : &found->second;
}

} // namespace

void BehaviourRegistry::Add(const BehaviourEntry& entry)
{
    if (!_byClass.emplace(entry.Class, entry).second)
        return;
    _inOrder.push_back(entry);
    _byName.emplace(entry.Class->Name(), entry);
    _byName.emplace(ShortName(entry.Class->Name()), entry);
}

void BehaviourRegistry::Add(const AssetEntry& entry)
{
    _assetsByClass.emplace(entry.Class, entry);
    _assetsByName.emplace(entry.Class->Name(), entry);
    _assetsByName.emplace(ShortName(entry.Class->Name()), entry);
}

std::vector<Field> BehaviourRegistry::FieldsOf(Behaviour& behaviour) const
{
    const BehaviourEntry* entry = Find(*behaviour.Class());
    return entry ? entry->FieldsOf(behaviour) : std::vector<Field>();
}

const BehaviourRegistry::BehaviourEntry* BehaviourRegistry::Find(std::string_view name) const
{
    return FindIn(_byName, name);
}
const BehaviourRegistry::BehaviourEntry* BehaviourRegistry::Find(const BehaviourClass& type) const
{
    return FindIn(_byClass, &type);
}
const BehaviourRegistry::AssetEntry* BehaviourRegistry::FindAsset(std::string_view name) const
{
    return FindIn(_assetsByName, name);
}
const BehaviourRegistry::AssetEntry* BehaviourRegistry::FindAsset(const AssetClass& type) const
{
    return FindIn(_assetsByClass, &type);
}

const BehaviourClass* BehaviourRegistry::FindUsable(const FieldType& reference)
{
    if (reference.Class)
        return reference.Class;
    const auto [found, isNew] = _standIns.try_emplace(&reference, nullptr);
    for (auto entry = _inOrder.begin(); isNew && !found->second && entry != _inOrder.end(); ++entry)
        if (reference.Accepts(entry->Class->Create().get()))
            found->second = entry->Class;
    return found->second;
}

} // namespace Engine

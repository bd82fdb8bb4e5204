#include "engine/scene/BehaviourRegistry.h"

namespace Engine {

std::vector<Field> BehaviourRegistry::FieldsOf(Behaviour& behaviour) const
{
    const BehaviourEntry* entry = Find(behaviour.Class()->Name());
    return entry ? entry->FieldsOf(behaviour) : std::vector<Field>();
}

const BehaviourClass* BehaviourRegistry::FindUsable(const FieldType& reference)
{
    if (reference.Class)
        return reference.Class;
    const auto [found, isNew] = _standIns.try_emplace(&reference, nullptr);
    for (auto entry = _behaviours.InOrder.begin(); isNew && !found->second && entry != _behaviours.InOrder.end(); ++entry)
        if (reference.Accepts(entry->Class->Create().get()))
            found->second = entry->Class;
    return found->second;
}

} // namespace Engine

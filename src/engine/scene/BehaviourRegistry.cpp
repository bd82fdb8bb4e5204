/*
 * Looks up a behaviour's declared fields by the name of its class, and picks a class for
 * references to abstract ones, remembering each answer.
 */
#include "engine/scene/BehaviourRegistry.h"

#include <algorithm>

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
    // A remembered null is an answer too: once nothing was found, classes that are added later are
    // not tried.
    if (!isNew)
        return found->second;
    const auto derives = [&](const BehaviourEntry& entry) { return reference.Accepts(entry.Class->Create().get()); };
    const auto derived = std::ranges::find_if(_behaviours.InOrder, derives);
    return found->second = derived == _behaviours.InOrder.end() ? nullptr : derived->Class;
}

} // namespace Engine

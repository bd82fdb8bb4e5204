/*
 * On creation, walks the entries in order and applies those that list this build's store.
 */
#include "integrations/unused/StoreObjectSwich.h"

#include <algorithm>

namespace Client {

void StoreObjectSwich::OnCreated()
{
    const BuildStore store = ProjectConfiguration::Instance().StaticData().BuildStore;
    for (const StoreSwitchData& data : storeSwitchDatas) {
        // An entry with an empty store list fits no store, so it changes nothing.
        if (std::ranges::find(data.BuildStore, store) == data.BuildStore.end())
            continue;
        // References may be unset in the scene data; those are passed over.
        for (const auto& [object, enable] : data.StoreSwitchObjectStates)
            if (object)
                object->SetActive(enable);
        for (const auto& [component, enable] : data.StoreSwitchComponentStates)
            if (component)
                component->SetEnabled(enable);
    }
}

} // namespace Client

#pragma once

#include <vector>

#include "engine/scene/Fields.h"
#include "foundation/ProjectConfiguration.h"

namespace Client {

/// Switches things of a scene on and off by the store that the build is made for. Of several entries the last holds.
class StoreObjectSwich final : public Engine::Behaviour {
public:
    struct StoreSwitchObjectState {
        Engine::Ref<Engine::SceneObject> Object;
        bool Enable = false;

        FIELDS(OPTIONAL(Object), FIELD(Enable))
    };
    struct StoreSwitchComponentState {
        Engine::Ref<Engine::Behaviour> Component;
        bool Enable = false;

        FIELDS(OPTIONAL(Component), FIELD(Enable))
    };
    struct StoreSwitchData {
        std::vector<::BuildStore> BuildStore;
        std::vector<StoreSwitchObjectState> StoreSwitchObjectStates;
        std::vector<StoreSwitchComponentState> StoreSwitchComponentStates;

        FIELDS(FIELD(BuildStore), FIELD(StoreSwitchObjectStates), FIELD(StoreSwitchComponentStates))
    };

    void OnCreated() override;

    FIELDS(FIELD(storeSwitchDatas))

private:
    std::vector<StoreSwitchData> storeSwitchDatas;
};

} // namespace Client

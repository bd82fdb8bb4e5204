#pragma once

#include "engine/scene/Fields.h"
#include "match_rules/diagrams/PinDiagram.h"

namespace UISystem {

/// A rack seen from above, a dot for each pin.
class PinLayoutCell final : public Engine::Behaviour {
public:
    static constexpr const char* DOT_PREFAB_PATH = "Assets/AssetBundles/Prefabs/Room/dot.prefab";

    /// The full rack for a layout that the config does not know.
    void SetupPattern(const Engine::Text& layoutId, const Shared::Messages::Configs::PinLayoutConfig* config);

    FIELDS(FIELD(_dotRootObj))

private:
    void GenerateDots();

    Engine::Ref<Engine::SceneObject> _dotRootObj;
    PinLayoutHelper::PinMarkers _pinDots = Engine::EMPTY;
};

} // namespace UISystem

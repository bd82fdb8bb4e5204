#pragma once

#include "engine/scene/Fields.h"
#include "match_rules/diagrams/PinDiagram.h"

namespace UISystem {

/// A picture of a rack seen from above, with a dot for each pin.
class PinLayoutCell final : public Engine::Behaviour {
public:
    static constexpr const char* DOT_PREFAB_PATH = "Assets/AssetBundles/Prefabs/Room/dot.prefab";

    /// Shows a layout. One that the config does not know is shown as the full rack.
    void SetupPattern(const Engine::Text& layoutId, const Shared::Messages::Configs::PinLayoutConfig* config);

    FIELDS(FIELD(_dotRootObj))

private:
    void GenerateDots();

    Engine::Ref<Engine::SceneObject> _dotRootObj;
    PinLayoutHelper::PinMarkers _pinDots = Engine::EMPTY;
};

} // namespace UISystem

#pragma once

#include "engine/ui/Graphic.h"

namespace Gameplay {

class TouchControl;

/// The wheel on a pad, seen from its rim: it turns under the finger, and its bright rib tells how far.
class PadWheel final : public Engine::Graphic {
public:
    void OnCreated() override;
    void OnUpdate() override;

    FIELDS(FIELDS_OF(Graphic), FIELD(_ribColor), FIELD(_markColor), OPTIONAL(_less), OPTIONAL(_more))

private:
    void FillMeshes(std::vector<Engine::DrawMesh>& meshes) override;
    /// Lights one of the signs at the wheel's sides: the one that it is turned to.
    void LightSigns() const;

    Engine::Color _ribColor = Engine::Color::FromBytes(142, 134, 240);
    Engine::Color _markColor = Engine::Color::FromBytes(53, 216, 234);
    Engine::Ref<Engine::Graphic> _less;
    Engine::Ref<Engine::Graphic> _more;

    Engine::Ref<TouchControl> _pad;
    float _progress = 0.0f; ///< The progress of the pad: at 1 a finger has come half as far as the pad is wide.
};

} // namespace Gameplay

#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

namespace Client {

/// The frames a second, for developers.
class DebugUI final : public Engine::Behaviour {
public:
    /// Counts when one is created.
    static inline bool Enable = true;

    int FramesPerSec() const { return _framesPerSec; }

    void OnCreated() override;

    FIELDS(FIELD(_fpsCaunter), FIELD(_canvas), FIELD(frequency))

private:
    Engine::Routine Measure();

    Engine::Ref<Engine::Label> _fpsCaunter;
    Engine::Ref<Engine::Canvas> _canvas;
    float frequency = 0.5f; ///< seconds from one measurement to the next
    int _framesPerSec = 0;
};

} // namespace Client

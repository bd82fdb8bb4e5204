#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

namespace Client {

/// Shows developers the frames a second.
class DebugUI final : public Engine::Behaviour {
public:
    /// Sets whether the frames are shown. It is read when the behaviour is created.
    static inline bool Enable = true;

    int FramesPerSec() const { return _framesPerSec; }

    void OnCreated() override;

    FIELDS(FIELD(_fpsCaunter), FIELD(_canvas), FIELD(frequency))

private:
    Engine::Routine Measure();

    Engine::Ref<Engine::Label> _fpsCaunter;
    Engine::Ref<Engine::Canvas> _canvas;
    float frequency = 0.5f; ///< The seconds from one measurement to the next.
    int _framesPerSec = 0;
};

} // namespace Client

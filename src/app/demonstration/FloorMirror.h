#pragma once

#include <memory>

#include "engine/base/Ref.h"
#include "engine/scene/Fields.h"
#include "engine/view/Camera.h"

/// Has the floor at height 0 mirror what stands on it: a second camera looks up from below, as far under the floor as
/// the main one is above it.
class FloorMirror final : public Engine::Behaviour {
public:
    void OnStart() override;
    void OnAfterLayout() override;
    void OnDestroyed() override;

    FIELDS(FIELD(_camera), FIELD(_resolution), FIELD(_hiddenLayer))

private:
    Engine::Ref<Engine::Camera> _camera; ///< whose view is mirrored
    int _resolution = 512;
    Engine::Text _hiddenLayer = "Track"; ///< of the floor and what lies in it

    Engine::Ref<Engine::Camera> _mirror;
};

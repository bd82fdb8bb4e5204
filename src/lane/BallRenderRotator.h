#pragma once

#include "engine/scene/Fields.h"
#include "lane/BallSoundHolder.h"

namespace Gameplay {

/// Has the visible ball turn slower than the real one at first: it seems to slide on the oil, and to grip far down the
/// lane.
class BallRenderRotator final : public Engine::Behaviour {
public:
    bool IsUpdated() const { return _isUpdated; }
    void SetUpdated(bool isUpdated);
    void ResetRotator();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFixedUpdate() override;

private:
    Engine::Ref<BallSoundHolder> _soundHolder;

    bool _isUpdated = false;
    Engine::Quaternion _previousRotation; ///< The rotation in the world after the previous step.
    float _cummulativeAngle = 0.0f; ///< The degrees since the ball was last heard to turn.

    FIELDS(FIELD(_soundHolder))
};

} // namespace Gameplay

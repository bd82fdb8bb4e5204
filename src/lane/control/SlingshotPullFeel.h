#pragma once

#include <memory>

#include "engine/scene/Fields.h"
#include "foundation/sound/SoundBehaviour.h"

namespace Gameplay {

/// What the hand feels and the ear hears of a pull: a notch with each piece of power, and a tick whenever the aim
/// crosses the middle, by whose beat the ball can be let go.
class SlingshotPullFeel final : public Engine::Behaviour {
public:
    void Begin();
    /// Has to be called in each frame of the pull. The angle is in degrees away from the middle.
    void Follow(float power, float aimAngle);

    FIELDS(FIELD(_sound), FIELD(_notch), FIELD(_middle))

private:
    void FollowPower(float power);

    Engine::Ref<SoundBehaviour> _sound;
    std::shared_ptr<SoundClip> _notch;
    std::shared_ptr<SoundClip> _middle;
    float _feltPower = 0.0f;
    float _previousAimAngle = 0.0f;
};

} // namespace Gameplay

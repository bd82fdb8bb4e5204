#pragma once

#include "engine/physics/Contact.h"
#include "engine/scene/Fields.h"
#include "foundation/ConsoleCommands.h"
#include "foundation/sound/SoundBehaviour.h"

namespace Gameplay {

/// What is heard of the ball.
class BallSoundHolder final : public Engine::Behaviour {
public:
    /// Of the speeds from which hits on pins sound harder; counts only with the switch for it.
    float SoundMultiplier = 1.0f;

    void ResetState();
    /// Silent until the next reset.
    void ToStopAllSound();

    void OnBallHitTrack();
    void OnBallHitGutter();
    void OnBallHitPin(const Engine::Contact& contact);
    /// It turned one and a half times.
    void OnBallRotated();

    void OnEnabled() override;
    void OnDisabled() override { _commands.RemoveFromConsole(); }

private:
    enum Hardness { SOFT, MEDIUM, HARD };

    Hardness HardnessOf(const Engine::Contact& contact) const;
    void PlayFromPool(SoundTypes sound);

    Engine::Ref<SoundBehaviour> _ballRolling;
    Engine::Ref<SoundBehaviour> _ballHitPinSoft; ///< for hits that do not use the pool, like the next two
    Engine::Ref<SoundBehaviour> _ballHitPinMedium;
    Engine::Ref<SoundBehaviour> _ballHitPinHard;
    Engine::List<Engine::Ref<SoundBehaviour>> _hitPool; ///< take turns
    float soft = 0.25f; ///< shares of the range of speeds, with the other way to judge a hit
    float middle = 0.5f;
    float hard = 0.25f;

    int _lastPlayed = -1; ///< of the pool
    bool _canPlay = false;
    bool _useOneShot = false;
    bool _useSoundMultiplier = false;
    bool _useAlternateHardness = false;
    ConsoleCommands _commands;

    FIELDS(FIELD(_ballRolling), FIELD(_ballHitPinSoft), FIELD(_ballHitPinMedium), FIELD(_ballHitPinHard),
           FIELD(_hitPool, 16), FIELD(soft), FIELD(middle), FIELD(hard))
};

} // namespace Gameplay

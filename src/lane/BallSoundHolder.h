#pragma once

#include "engine/physics/Contact.h"
#include "engine/scene/Fields.h"
#include "foundation/ConsoleCommands.h"
#include "foundation/sound/SoundBehaviour.h"

namespace Gameplay {

/// The sounds of the ball.
class BallSoundHolder final : public Engine::Behaviour {
public:
    /// Multiplies the speeds from which hits on pins sound harder. It counts only while its switch is on.
    float SoundMultiplier = 1.0f;

    void ResetState();
    /// Keeps the ball silent until the next reset.
    void ToStopAllSound();

    void OnBallHitTrack();
    void OnBallHitGutter();
    void OnBallHitPin(const Engine::Contact& contact);
    /// Sounds each time the ball has turned one and a half times.
    void OnBallRotated();

    void OnEnabled() override;
    void OnDisabled() override { _commands.RemoveFromConsole(); }

private:
    enum Hardness { SOFT, MEDIUM, HARD };

    Hardness HardnessOf(const Engine::Contact& contact) const;
    void PlayFromPool(SoundTypes sound);

    Engine::Ref<SoundBehaviour> _ballRolling;
    Engine::Ref<SoundBehaviour> _ballHitPinSoft; ///< This sound and the next two are for hits that do not use the pool.
    Engine::Ref<SoundBehaviour> _ballHitPinMedium;
    Engine::Ref<SoundBehaviour> _ballHitPinHard;
    Engine::List<Engine::Ref<SoundBehaviour>> _hitPool; ///< The sounds of the pool take turns.
    float soft = 0.25f; ///< The shares of the range of speeds, for the other way to judge a hit.
    float middle = 0.5f;
    float hard = 0.25f;

    int _lastPlayed = -1; ///< The place in the pool of the sound that played last.
    bool _canPlay = false;
    bool _useOneShot = false;
    bool _useSoundMultiplier = false;
    bool _useAlternateHardness = false;
    ConsoleCommands _commands;

    FIELDS(FIELD(_ballRolling), FIELD(_ballHitPinSoft), FIELD(_ballHitPinMedium), FIELD(_ballHitPinHard),
           FIELD(_hitPool, 16), FIELD(soft), FIELD(middle), FIELD(hard))
};

} // namespace Gameplay

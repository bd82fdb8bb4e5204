#pragma once

#include <memory>

#include "engine/device/Audio.h"
#include "engine/scene/Fields.h"
#include "foundation/sound/SoundTypes.h"

class SoundClip;

class ISoundSource {
public:
    virtual bool IsActive() const = 0;
    /// Plays the sound of the current type.
    virtual void PlayCurrent() = 0;
    virtual void Stop() = 0;

protected:
    ~ISoundSource() = default;
};

/// Something on the scene that sounds. While the player has sound switched off it starts nothing.
class SoundBehaviour final : public Engine::Behaviour, public ISoundSource {
public:
    SoundTypes SoundType = SoundTypes::None; ///< The type of what it plays, or played last.

    /// Gives the loudspeaker behind it, for its volume.
    Engine::AudioVoice& AudioSource() { return _audioSource; }

    /// Plays its own sound once.
    void Play() { Play(_defaultSoundType, /*loop=*/false); }
    /// Plays its own sound, or the other when it has none.
    void PlayOwnOr(SoundTypes other) { Play(_defaultSoundType == SoundTypes::None ? other : _defaultSoundType); }
    void Play(SoundTypes soundTypes, bool loop = false);
    void Play(const std::shared_ptr<SoundClip>& clip);
    /// Plays the clip over whatever is playing.
    void PlayOneShot(const std::shared_ptr<SoundClip>& clip, float volumeScale = 1.0f);
    void PlayCurrent() override;
    /// Stops, and the type is its own again.
    void Stop() override;
    void Pause() { _audioSource.Pause(); }
    void Resume() { _audioSource.Resume(); }
    bool IsActive() const override { return _audioSource.IsPlaying(); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    Engine::AudioVoice _audioSource;
    bool _playOnEnable = false;
    bool _looped = false;
    SoundTypes _defaultSoundType = SoundTypes::None;
    std::shared_ptr<SoundClip> _clip; ///< The clip that is played when enabled, where that is no sound with a type.

    FIELDS(FIELD(_playOnEnable), FIELD(_looped), FIELD(_defaultSoundType), OPTIONAL(_clip))
};

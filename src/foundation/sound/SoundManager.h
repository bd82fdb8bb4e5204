#pragma once

#include <memory>
#include <vector>

#include "engine/base/Action.h"
#include "foundation/MonoSingleton.h"
#include "foundation/sound/SoundTypes.h"

class ISoundSource;
class SoundBehaviour;
class SoundClip;

/// Keeps the player's switches for sound and music, and the one source of music. With sound off no music starts either.
class SoundManager final : public MonoSingleton<SoundManager> {
public:
    static constexpr const char* SOUND_ENABLE_KEY = "soundEnable";
    static constexpr const char* MUSIC_ENABLE_KEY = "musicEnable";

    void Init() override;

    bool IsSoundEnable() const { return _isSoundEnable; }
    void SetSoundEnable(bool enable);
    bool IsMusicEnable() const { return _isMusicEnable; }
    /// Pauses the music, or lets it go on from there.
    void SetMusicEnable(bool enable);

    /// Does nothing when that music plays already.
    void PlayMusic(SoundTypes soundType);
    /// Without a clip it plays the menu's music.
    void PlayMusic(const std::shared_ptr<SoundClip>& clip, SoundTypes soundType, float volume, bool loop);
    void StopMusic();
    /// Starts the music that was asked for while one of the switches was off.
    void PlayMissedMusic();

    void AddSource(ISoundSource& source) { _soundSources.push_back(&source); }
    void RemoveSource(ISoundSource& source) { std::erase(_soundSources, &source); }

    void SetupConsoleCommand();

private:
    bool CanPlayMusic() const { return _isSoundEnable && _isMusicEnable; }
    void SetMusicVolume(int percent);
    void PlayMenuDefault() { PlayMusic(SoundTypes::MenuMusic); }

    bool _isSoundEnable = true;
    bool _isMusicEnable = true;
    Engine::Action<> _missedMusic; ///< Starts the music that was missed last.
    std::vector<ISoundSource*> _soundSources;
    SoundBehaviour* _soundBehaviour = nullptr; ///< The source on the manager's own object.
};

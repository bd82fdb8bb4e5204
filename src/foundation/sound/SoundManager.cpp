/*
 * Runs the music through one SoundBehaviour on the manager's own object and keeps the two switches
 * in the player's storage. A request made while either switch is off is kept as a closure, which
 * PlayMissedMusic runs once both are on.
 */
#include "foundation/sound/SoundManager.h"

#include <utility>

#include "engine/base/Vector.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "foundation/sound/SoundBehaviour.h"
#include "foundation/sound/SoundsData.h"

namespace {

constexpr float VOLUME_AT_START = 0.16f;

} // namespace

// Has to run before the music methods, which use _soundBehaviour without a check. A switch that
// was never stored counts as on.
void SoundManager::Init()
{
    _soundBehaviour = &Owner()->GetOrAddBehaviour<SoundBehaviour>();
    _soundBehaviour->AudioSource().SetVolume(VOLUME_AT_START);
    _soundBehaviour->AudioSource().SetGivesWay(true);
    _isMusicEnable = PlayerStorage::GetInt(MUSIC_ENABLE_KEY, 1) != 0;
    _isSoundEnable = PlayerStorage::GetInt(SOUND_ENABLE_KEY, 1) != 0;
}

void SoundManager::SetSoundEnable(bool enable)
{
    _isSoundEnable = enable;
    PlayerStorage::SetInt(SOUND_ENABLE_KEY, enable ? 1 : 0);
}

void SoundManager::SetMusicEnable(bool enable)
{
    _isMusicEnable = enable;
    PlayerStorage::SetInt(MUSIC_ENABLE_KEY, enable ? 1 : 0);
    if (enable)
        _soundBehaviour->Resume();
    else
        _soundBehaviour->Pause();
}

void SoundManager::PlayMusic(SoundTypes soundType)
{
    // Each new request drops the one missed before, so only the latest can be caught up on.
    _missedMusic = {};
    if (!CanPlayMusic())
        _missedMusic = [this, soundType] { PlayMusic(soundType); };
    if (!_isMusicEnable || _soundBehaviour->SoundType == soundType)
        return;
    _soundBehaviour->AudioSource().SetVolume(1.0f);
    _soundBehaviour->Play(soundType, /*loop=*/true);
}

void SoundManager::PlayMusic(const std::shared_ptr<SoundClip>& clip, SoundTypes soundType, float volume, bool loop)
{
    _missedMusic = {};
    // The closure copies the shared pointer, so the clip stays alive until it is played or
    // replaced.
    if (!CanPlayMusic())
        _missedMusic = [=, this] { PlayMusic(clip, soundType, volume, loop); };
    if (!_isMusicEnable)
        return;
    if (!clip) {
        PlayMusic(SoundTypes::MenuMusic);
        return;
    }
    _soundBehaviour->AudioSource().SetVolume(volume);
    _soundBehaviour->AudioSource().SetLoop(loop);
    _soundBehaviour->Play(clip);
    // Playing a clip directly leaves the type alone, so it is set here. A later request by the
    // same type then finds it playing.
    _soundBehaviour->SoundType = soundType;
}

void SoundManager::StopMusic()
{
    _missedMusic = {};
    _soundBehaviour->Stop();
}

void SoundManager::PlayMissedMusic()
{
    if (!CanPlayMusic() || !_missedMusic)
        return;
    // The field is emptied first, because the call comes back into PlayMusic, which assigns
    // _missedMusic and would destroy the closure while it runs. With sound off and music on, an
    // earlier PlayMusic(IngameMusic) had already set the type to 1; without the stop below, the
    // repeat would take that music for playing and return.
    const Engine::Action<> play = std::exchange(_missedMusic, {});
    _soundBehaviour->Stop(); // The source may have taken the new music's type already.
    play();
}

void SoundManager::SetupConsoleCommand()
{
    Console& console = Director::Instance().Console();
    console.AddCommand(
        std::make_shared<ConsoleCommandWithArgument<int>>("MusicVolume", "Change background music volume (0 - 100)",
                                                          Engine::Action<int>(*this, &SoundManager::SetMusicVolume)));
    console.AddCommand(std::make_shared<ConsoleCommand>("PlayMenuDefault", "Play default main menu music",
                                                        Engine::Action<>(*this, &SoundManager::PlayMenuDefault)));
}

void SoundManager::SetMusicVolume(int percent)
{
    // 16 gives 0.16 and 250 is cut to 1. The next music that starts sets its own volume again.
    _soundBehaviour->AudioSource().SetVolume(Engine::Clamp01(static_cast<float>(percent) / 100.0f));
}

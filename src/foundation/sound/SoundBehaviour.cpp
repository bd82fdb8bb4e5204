/*
 * Picks a clip by type or takes one directly, and starts it on its own voice if the SoundManager
 * allows sound. Each source signs on with the manager when created and off when destroyed, since
 * the manager keeps bare pointers.
 */
#include "foundation/sound/SoundBehaviour.h"

#include "foundation/sound/SoundManager.h"
#include "foundation/sound/SoundsData.h"

void SoundBehaviour::OnCreated()
{
    if (SoundManager* manager = SoundManager::Instance())
        manager->AddSource(*this);
}

void SoundBehaviour::OnEnabled()
{
    if (_playOnEnable && _clip)
        Play(_clip);
    else if (_playOnEnable)
        Play(_defaultSoundType, _looped);
}

void SoundBehaviour::OnDestroyed()
{
    _audioSource.Stop();
    if (SoundManager::Exists())
        SoundManager::Instance()->RemoveSource(*this);
}

void SoundBehaviour::Play(SoundTypes soundTypes, bool loop)
{
    // Type and loop are set before the switch is looked at, so they change even when nothing
    // starts.
    SoundType = soundTypes;
    _audioSource.SetLoop(loop);
    PlayCurrent();
}

void SoundBehaviour::PlayCurrent() { Play(SoundsData::Default().GetAudioClipByType(SoundType)); }

void SoundBehaviour::Play(const std::shared_ptr<SoundClip>& clip)
{
    if (!SoundManager::Instance()->IsSoundEnable())
        return;
    _audioSource.SetClip(clip ? clip->Clip : nullptr);
    _audioSource.Play();
}

void SoundBehaviour::PlayOneShot(const std::shared_ptr<SoundClip>& clip, float volumeScale)
{
    if (clip && SoundManager::Instance()->IsSoundEnable())
        _audioSource.PlayOnce(clip->Clip, volumeScale);
}

void SoundBehaviour::Stop()
{
    _audioSource.Stop();
    // SoundManager::PlayMusic compares against this type, so music other than the default can be
    // started again after a stop.
    SoundType = _defaultSoundType;
}

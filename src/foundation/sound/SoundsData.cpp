/*
 * Loads the table of sounds from the current world's content and searches it by type.
 */
#include "foundation/sound/SoundsData.h"

#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "foundation/Logger.h"
#include "foundation/ProjectConfiguration.h"

const SoundsData& SoundsData::Default()
{
    // Static, so that the reference handed out stays valid after the call.
    static const SoundsData NO_SOUNDS;
    const auto data = Engine::World::Current().Content().Load<SoundsData>(DATA_NAME);
    return data ? *data : NO_SOUNDS; // The world's content goes on holding the table.
}

std::shared_ptr<SoundClip> SoundsData::GetAudioClipByType(SoundTypes type) const
{
    // An entry without a clip is passed over, and a later one of the same type can still serve.
    for (const SoundData& data : _soundDatas)
        if (data.Type == type && data.AudioClip)
            return data.AudioClip;
    Logger::Global().LogWarning("Cannot find clip for: {0}", type);
    return ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer ? _emptySound : nullptr;
}

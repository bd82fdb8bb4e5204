#pragma once

#include <memory>
#include <vector>

#include "engine/device/Audio.h"
#include "engine/scene/Fields.h"
#include "foundation/sound/SoundTypes.h"

/// A piece of sound as scenes and data name it: a WAV file.
class SoundClip final : public Engine::Asset {
public:
    std::shared_ptr<const Engine::AudioClip> Clip;

    bool Read(std::string_view file) override
    {
        Clip = Engine::AudioClip::Decode(Path, file);
        return true;
    }
};

/// The table of clips for the named sounds.
class SoundsData final : public Engine::Asset {
public:
    static constexpr const char* DATA_NAME = "SoundsData";

    struct SoundData {
        SoundTypes Type = SoundTypes::None;
        std::shared_ptr<SoundClip> AudioClip;

        FIELDS(FIELD(Type), FIELD(AudioClip))
    };

    /// Gives the game's own table, or an empty one when it is missing.
    static const SoundsData& Default();

    /// The first entry that has a clip counts. Without one there is a warning and, for developers, the silent clip.
    std::shared_ptr<SoundClip> GetAudioClipByType(SoundTypes type) const;

private:
    std::shared_ptr<SoundClip> _emptySound;
    std::vector<SoundData> _soundDatas;

    FIELDS(FIELD(_emptySound), FIELD(_soundDatas))
};

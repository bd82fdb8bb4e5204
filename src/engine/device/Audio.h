#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A piece of sound as its file holds it. The mixer brings it to the loudspeaker's rate while it plays: a minute of
/// music takes 3 MB here, and eight times that as the loudspeaker wants it.
struct AudioClip {
    std::string Name;
    std::vector<int16_t> Samples; ///< The samples of all channels in turn.
    int Channels = 1; ///< The number of channels: 1, or 2 for left and right.
    int Rate = 48'000; ///< The number of frames a second.

    size_t Frames() const { return Samples.size() / static_cast<size_t>(Channels); }
    float Length() const { return static_cast<float>(Frames()) / static_cast<float>(Rate); }

    /// Reads a WAV file. A missing or broken one writes one line to the log, and gives a silent clip in its place.
    static std::shared_ptr<const AudioClip> Load(const std::string& path);
    /// Reads a WAV file from memory. The name is for the log.
    static std::shared_ptr<const AudioClip> Decode(std::string name, std::string_view wav);
    static std::shared_ptr<const AudioClip> Silence(std::string name);
};

/// One loudspeaker of the game: it plays a clip of its own, and others once over it.
class AudioVoice final {
public:
    AudioVoice();
    AudioVoice(const AudioVoice&) = delete;
    AudioVoice& operator=(const AudioVoice&) = delete;
    ~AudioVoice();

    void SetClip(std::shared_ptr<const AudioClip> clip); ///< Ends the clip that plays.
    void SetVolume(float volume); ///< The volume goes from 0 to 1.
    void SetLoop(bool loop);

    /// Sets whether the voice plays music, which grows quiet under everything that is louder than usual.
    void SetGivesWay(bool givesWay);

    void Play(); ///< Plays the clip from the start.
    void PlayOnce(std::shared_ptr<const AudioClip> clip, float volumeScale = 1.0f);
    void Stop(); ///< Stops everything, also the clips that `PlayOnce` began.
    void Pause();
    void Resume();
    /// Answers whether anything is still to be heard. A paused voice is not playing.
    bool IsPlaying() const;
    /// Gives the seconds into the clip.
    float Time() const;

    struct State; ///< The mixer's view of the voice.

private:
    std::unique_ptr<State> _state;
};

/// The mixer behind all voices. Without a sound device it keeps time by the game's unscaled clock, so that sounds end
/// in a test as they would for a player.
class Audio final {
public:
    static constexpr int SAMPLE_RATE = 48'000; ///< The rate of the sound that the loudspeaker plays.

    /// A record of a clip that was started, for tests to look at.
    struct Start {
        std::string Clip;
        float Volume = 1.0f;
        bool Loop = false;
        bool Once = false;
    };
    static constexpr size_t KEPT_STARTS = 200;

    /// Opens the sound device. The answer is false when there is none, and all goes on silently.
    static bool Open();
    static void Close();

    /// Gives the latest clips that were started, the newest last.
    static std::vector<Start> Started();
    static void ForgetStarted();

    /// Fills left and right in turn with the sound to be heard next. The sound device reaches the voices this way. A
    /// sum beyond full scale makes all of it quieter for a moment.
    static void Mix(float* samples, int frames);
};

} // namespace Engine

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
    std::vector<int16_t> Samples; ///< of all channels in turn
    int Channels = 1; ///< or 2: left and right
    int Rate = 48'000; ///< frames a second

    size_t Frames() const { return Samples.size() / static_cast<size_t>(Channels); }
    float Length() const { return static_cast<float>(Frames()) / static_cast<float>(Rate); }

    /// Reads a WAV file. For a missing or broken one: one line in the log, and a silent clip in its place.
    static std::shared_ptr<const AudioClip> Load(const std::string& path);
    /// The same from memory; the name is for the log.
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

    void SetClip(std::shared_ptr<const AudioClip> clip); ///< ends the one that plays
    void SetVolume(float volume); ///< 0 to 1
    void SetLoop(bool loop);

    /// Music: it grows quiet under whatever is louder than usual.
    void SetGivesWay(bool givesWay);

    void Play(); ///< from the start
    void PlayOnce(std::shared_ptr<const AudioClip> clip, float volumeScale = 1.0f);
    void Stop(); ///< what was played once, too
    void Pause();
    void Resume();
    /// Anything still to be heard; a paused voice is not playing.
    bool IsPlaying() const;
    /// Seconds into the clip.
    float Time() const;

    struct State; ///< the mixer's view of it

private:
    std::unique_ptr<State> _state;
};

/// The mixer behind all voices. Without a sound device it keeps time by the game's unscaled clock, so that sounds end
/// in a test as they would for a player.
class Audio final {
public:
    static constexpr int SAMPLE_RATE = 48'000; ///< of what is heard

    /// A started clip, for tests to look at.
    struct Start {
        std::string Clip;
        float Volume = 1.0f;
        bool Loop = false;
        bool Once = false;
    };
    static constexpr size_t KEPT_STARTS = 200;

    /// Opens the sound device; false when there is none, and all goes on silently.
    static bool Open();
    static void Close();

    /// The latest clips that were started, newest last.
    static std::vector<Start> Started();
    static void ForgetStarted();

    /// Fills left and right in turn with what is to be heard next; the sound device's way to the voices. What adds up
    /// beyond full scale makes all of it quieter for a moment.
    static void Mix(float* samples, int frames);
};

} // namespace Engine

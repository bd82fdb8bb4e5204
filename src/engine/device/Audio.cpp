#include "engine/device/Audio.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <dlfcn.h>
#include <mutex>
#include <optional>

#include <SDL.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Vector.h"
#include "engine/device/Files.h"

namespace Engine {

namespace {

constexpr int CHANNELS = 2;
constexpr int DEVICE_BUFFER_FRAMES = 512; ///< about 10 ms

using ClipPointer = std::shared_ptr<const AudioClip>;

/// A clip on its way through the loudspeaker.
struct Playback {
    ClipPointer Clip;
    double Frame = 0.0; ///< The place in the clip, in frames of its own.
    float Volume = 1.0f;
    bool Loop = false;

    /// Adds the next frames to the samples, if there are any to add to. The answer is false at the end of the clip.
    bool Advance(float* samples, size_t frames, float gain)
    {
        const auto length = static_cast<double>(Clip->Frames());
        const double step = static_cast<double>(Clip->Rate) / Audio::SAMPLE_RATE;
        const size_t right = Clip->Channels == 1 ? 0 : 1;
        gain *= Volume;
        if (!samples)
            Frame += step * static_cast<double>(frames);
        for (size_t i = 0; samples && i < frames && GoOn(length); ++i, Frame += step) {
            *samples++ += SampleAt(0) * gain;
            *samples++ += SampleAt(right) * gain;
        }
        return GoOn(length);
    }

private:
    /// Goes back from the clip's end to its start, if it loops. The answer is false when it is over.
    bool GoOn(double length)
    {
        if (Frame < length)
            return true;
        Frame = Loop && length > 0.0 ? std::fmod(Frame, length) : Frame;
        return Frame < length;
    }

    /// Gives a sample from -1 to 1, on a smooth curve through the four around it.
    float SampleAt(size_t channel) const
    {
        const auto count = static_cast<ptrdiff_t>(Clip->Frames());
        const auto frame = static_cast<ptrdiff_t>(Frame);
        const auto at = [&](ptrdiff_t i) {
            const ptrdiff_t place = Loop ? (i + count) % count : std::clamp<ptrdiff_t>(i, 0, count - 1);
            return static_cast<float>(Clip->Samples[static_cast<size_t>(place * Clip->Channels) + channel]) / 32768.0f;
        };
        const float here = at(frame);
        const auto t = static_cast<float>(Frame - static_cast<double>(frame));
        if (t == 0.0f)
            return here;
        const float before = at(frame - 1), next = at(frame + 1), after = at(frame + 2);
        return here
            + 0.5f * t
            * (next - before
               + t * (2.0f * before - 5.0f * here + 4.0f * next - after + t * (3.0f * (here - next) + after - before)));
    }
};

} // namespace

struct AudioVoice::State {
    ClipPointer Clip;
    float Volume = 1.0f;
    bool Loop = false;
    bool Paused = false;
    bool GivesWay = false;
    std::optional<Playback> Main;
    std::vector<Playback> Over;
};

namespace {

/// Measures how loud the sound was: it follows each peak at once, and forgets it within a second.
class Loudness final {
public:
    float Follow(float left, float right)
    {
        constexpr float KEPT = 0.9999f; // The share of the loudness that is kept from one frame to the next.
        _level = std::max({std::abs(left), std::abs(right), _level * KEPT});
        return _level;
    }

private:
    float _level = 0.0f;
};

/// Everything that the sound device's thread and the main thread share.
struct Mixer {
    std::mutex Mutex;
    std::vector<AudioVoice::State*> Voices;

    std::vector<float> Music; ///< The mixed samples of the voices that give way.
    float MusicVolume = 1.0f;
    Loudness Foreground;
    Loudness Sum;

    SDL_AudioDeviceID Device = 0;
    double SilentTime = 0.0; ///< Without a device the voices have come so far by the game's clock.
    std::vector<Audio::Start> Started;
};

/// Gives the one mixer. It is never destroyed, as voices of scenes that outlive `main` still sign off.
Mixer& TheMixer()
{
    static auto* mixer = new Mixer;
    return *mixer;
}

void Advance(Mixer& mixer, float* foreground, float* music, size_t frames)
{
    for (AudioVoice::State* voice : mixer.Voices) {
        if (voice->Paused)
            continue;
        float* samples = voice->GivesWay ? music : foreground;
        if (voice->Main && !voice->Main->Advance(samples, frames, voice->Volume))
            voice->Main.reset();
        std::erase_if(voice->Over,
                      [&](Playback& playback) { return !playback.Advance(samples, frames, voice->Volume); });
    }
}

/// The mixer, locked, with every voice where it ought to be by now.
class LockedMixer final {
public:
    LockedMixer()
        : _mixer(TheMixer())
        , _lock(_mixer.Mutex)
    {
        if (_mixer.Device != 0)
            return;
        const double passed = Clock::UnscaledTime() - _mixer.SilentTime;
        _mixer.SilentTime = Clock::UnscaledTime();
        if (passed > 0.0)
            Advance(_mixer, nullptr, nullptr, static_cast<size_t>(std::lround(passed * Audio::SAMPLE_RATE)));
    }
    Mixer* operator->() const { return &_mixer; }

private:
    Mixer& _mixer;
    std::unique_lock<std::mutex> _lock;
};

void NoteStart(const LockedMixer& mixer, Audio::Start start)
{
    if (mixer->Started.size() == Audio::KEPT_STARTS)
        mixer->Started.erase(mixer->Started.begin());
    mixer->Started.push_back(std::move(start));
}

void FillDeviceBuffer(void*, Uint8* bytes, int size)
{
    Audio::Mix(reinterpret_cast<float*>(bytes), size / static_cast<int>(CHANNELS * sizeof(float)));
}

/// Reads a WAV file into the clip, which stays empty when the file is none.
void ReadWav(std::string_view wav, AudioClip& clip)
{
    SDL_AudioSpec spec{};
    Uint8* bytes = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(wav.data(), static_cast<int>(wav.size())), /*freesrc=*/1, &spec, &bytes,
                        &size))
        return;
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> loaded(bytes, &SDL_FreeWAV);
    clip.Channels = std::min<int>(spec.channels, CHANNELS);
    clip.Rate = spec.freq;
    SDL_AudioCVT converter{};
    if (SDL_BuildAudioCVT(&converter, spec.format, spec.channels, spec.freq, AUDIO_S16SYS,
                          static_cast<Uint8>(clip.Channels), spec.freq)
        < 0)
        return;
    std::vector<Uint8> converted(size * static_cast<size_t>(std::max(converter.len_mult, 1)));
    std::copy_n(bytes, size, converted.begin());
    converter.buf = converted.data();
    converter.len = converter.len_cvt = static_cast<int>(size);
    if (converter.needed && SDL_ConvertAudio(&converter) != 0)
        return;
    clip.Samples.resize(static_cast<size_t>(converter.len_cvt) / sizeof(int16_t));
    std::memcpy(clip.Samples.data(), converted.data(), clip.Samples.size() * sizeof(int16_t));
}

} // namespace

ClipPointer AudioClip::Silence(std::string name)
{
    return std::make_shared<AudioClip>(AudioClip{std::move(name), std::vector<int16_t>(AudioClip().Rate / 10)});
}

ClipPointer AudioClip::Load(const std::string& path)
{
    const auto content = ReadFile(path);
    if (content)
        return Decode(FileNameWithoutExtension(path), *content);
    Log::Error("There is no sound file {0}", path);
    return Silence(FileNameWithoutExtension(path));
}

ClipPointer AudioClip::Decode(std::string name, std::string_view wav)
{
    const auto clip = std::make_shared<AudioClip>();
    clip->Name = std::move(name);
    ReadWav(wav, *clip);
    if (clip->Frames() > 0)
        return clip;
    Log::Error("The sound {0} cannot be read: {1}", clip->Name, SDL_GetError());
    return Silence(clip->Name);
}

AudioVoice::AudioVoice()
    : _state(std::make_unique<State>())
{
    LockedMixer()->Voices.push_back(_state.get());
}
AudioVoice::~AudioVoice() { std::erase(LockedMixer()->Voices, _state.get()); }

void AudioVoice::SetClip(ClipPointer clip)
{
    const LockedMixer mixer;
    if (clip != _state->Clip)
        _state->Main.reset();
    _state->Clip = std::move(clip);
}

void AudioVoice::SetVolume(float volume)
{
    const LockedMixer mixer;
    _state->Volume = Clamp01(volume);
}

void AudioVoice::SetLoop(bool loop)
{
    const LockedMixer mixer;
    _state->Loop = loop;
    if (_state->Main)
        _state->Main->Loop = loop;
}

void AudioVoice::SetGivesWay(bool givesWay)
{
    const LockedMixer mixer;
    _state->GivesWay = givesWay;
}

void AudioVoice::Play()
{
    const LockedMixer mixer;
    _state->Paused = false;
    _state->Main.reset();
    if (!_state->Clip)
        return;
    _state->Main = Playback{_state->Clip, 0.0, 1.0f, _state->Loop};
    NoteStart(mixer, {_state->Clip->Name, _state->Volume, _state->Loop, /*Once=*/false});
}

void AudioVoice::PlayOnce(ClipPointer clip, float volumeScale)
{
    if (!clip)
        return;
    const LockedMixer mixer;
    NoteStart(mixer, {clip->Name, _state->Volume * volumeScale, /*Loop=*/false, /*Once=*/true});
    _state->Over.push_back({std::move(clip), 0.0, volumeScale, /*Loop=*/false});
}

void AudioVoice::Stop()
{
    const LockedMixer mixer;
    _state->Main.reset();
    _state->Over.clear();
    _state->Paused = false;
}

void AudioVoice::Pause()
{
    const LockedMixer mixer;
    _state->Paused = true;
}

void AudioVoice::Resume()
{
    const LockedMixer mixer;
    _state->Paused = false;
}

bool AudioVoice::IsPlaying() const
{
    const LockedMixer mixer;
    return !_state->Paused && (_state->Main || !_state->Over.empty());
}

float AudioVoice::Time() const
{
    const LockedMixer mixer;
    return _state->Main ? static_cast<float>(_state->Main->Frame / _state->Main->Clip->Rate) : 0.0f;
}

namespace {

void TellNothing(const char* /*file*/, int /*line*/, const char* /*function*/, int /*error*/, const char* /*text*/, ...)
{
}

/// Silences the system's library, which writes eight lines of its own to the terminal when there is no sound card.
void SilenceSystemLibrary()
{
    using SetHandler = int (*)(decltype(&TellNothing));
    if (void* library = dlopen("libasound.so.2", RTLD_LAZY))
        if (const auto setHandler = reinterpret_cast<SetHandler>(dlsym(library, "snd_lib_error_set_handler")))
            setHandler(&TellNothing);
}

} // namespace

bool Audio::Open()
{
    Close();
    SilenceSystemLibrary();
    SDL_AudioSpec wanted{};
    wanted.freq = SAMPLE_RATE;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = CHANNELS;
    wanted.samples = DEVICE_BUFFER_FRAMES;
    wanted.callback = FillDeviceBuffer;
    const bool ready = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    const SDL_AudioDeviceID device = ready ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
    if (device == 0) {
        Log::Warning("There is no sound device: {0}", SDL_GetError());
        return false;
    }
    LockedMixer()->Device = device;
    SDL_PauseAudioDevice(device, 0);
    return true;
}

void Audio::Close()
{
    SDL_AudioDeviceID device = 0;
    {
        const LockedMixer mixer;
        device = std::exchange(mixer->Device, 0);
        mixer->SilentTime = Clock::UnscaledTime();
    }
    if (device == 0)
        return;
    // This waits for the device's thread, which may wait for the mixer, so the mixer must not be locked here.
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

std::vector<Audio::Start> Audio::Started() { return LockedMixer()->Started; }
void Audio::ForgetStarted() { LockedMixer()->Started.clear(); }

void Audio::Mix(float* samples, int frames)
{
    const size_t count = static_cast<size_t>(frames) * CHANNELS;
    std::fill_n(samples, count, 0.0f);
    Mixer& mixer = TheMixer();
    const std::lock_guard lock(mixer.Mutex);
    mixer.Music.assign(count, 0.0f);
    Advance(mixer, samples, mixer.Music.data(), static_cast<size_t>(frames));

    constexpr float USUAL = 0.45f; // Music need not give way to sounds up to this loudness.
    constexpr float FADING = 0.002f; // The music goes this share of the way to its new volume in each frame.
    for (size_t i = 0; i < count; i += CHANNELS) {
        float& left = samples[i];
        float& right = samples[i + 1];
        const float room = USUAL / std::max(USUAL, mixer.Foreground.Follow(left, right));
        mixer.MusicVolume += (room * room - mixer.MusicVolume) * FADING;
        left += mixer.Music[i] * mixer.MusicVolume;
        right += mixer.Music[i + 1] * mixer.MusicVolume;
        const float tooLoud = std::max(1.0f, mixer.Sum.Follow(left, right));
        left /= tooLoud;
        right /= tooLoud;
    }
}

} // namespace Engine

/*
 * Checks voices, the mixer, the decoding of WAV files and playback through a device. Most tests
 * build clips in memory, start them on a voice and then move time on by hand, either with
 * Clock::Advance or by asking Audio::Mix for a number of frames. Only the last test opens a device
 * and lets it run by itself. The clock and the list of started sounds are static, so the fixture
 * clears both before each test.
 */
#include "engine/device/Audio.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "tests/engine/base/WaitUntil.h"

using namespace Engine;

namespace {

// Writes the lowest bytes of the value with the least one first, as WAV files want them:
// Number(16, 4) gives the bytes 16, 0, 0, 0.
std::string Number(uint32_t value, int bytes)
{
    std::string text;
    for (int i = 0; i < bytes; ++i)
        text += static_cast<char>(value >> (8 * i));
    return text;
}

/// Makes a WAV file of one channel with 16 bits a sample, at a steady level.
std::string Wav(int rate, int samples, int16_t level)
{
    std::string data;
    for (int i = 0; i < samples; ++i)
        data += Number(static_cast<uint16_t>(level), 2);
    // In order: uncompressed samples, one channel, the rate, the bytes per second, the bytes per
    // frame and the bits per sample.
    const std::string format =
        Number(1, 2) + Number(1, 2) + Number(rate, 4) + Number(rate * 2, 4) + Number(2, 2) + Number(16, 2);
    // The size in the RIFF head leaves out its own first 8 bytes. What remains before the samples
    // is 4 for "WAVE", 24 for the format chunk and 8 for the data head, 36 in all.
    return "RIFF" + Number(36 + data.size(), 4) + "WAVEfmt " + Number(16, 4) + format + "data" + Number(data.size(), 4)
        + data;
}

std::shared_ptr<const AudioClip> Steady(const char* name, float seconds, float level = 0.5f)
{
    return std::make_shared<AudioClip>(
        AudioClip{name, std::vector(std::lround(seconds * 48'000.0f), static_cast<int16_t>(level * 32768.0f))});
}

struct AudioTest : testing::Test {
    AudioTest()
    {
        Clock::Reset();
        Audio::ForgetStarted();
    }
};

} // namespace

TEST_F(AudioTest, SoundsEndByTheGamesClock)
{
    AudioVoice voice;
    voice.SetClip(Steady("roll", 1.0f));
    voice.Play();
    Clock::Advance(0.75f);
    EXPECT_TRUE(voice.IsPlaying());
    EXPECT_FLOAT_EQ(voice.Time(), 0.75f);
    voice.Pause();
    Clock::Advance(10.0f);
    EXPECT_FALSE(voice.IsPlaying());
    voice.Resume();
    // The 10 seconds that passed during the pause do not count.
    EXPECT_FLOAT_EQ(voice.Time(), 0.75f);
    Clock::Advance(0.25f);
    EXPECT_FALSE(voice.IsPlaying());

    voice.SetLoop(true);
    voice.Play();
    Clock::Advance(2.5f);
    // After 2.5 seconds a loop of 1 second is halfway through its third round.
    EXPECT_FLOAT_EQ(voice.Time(), 0.5f);
    voice.PlayOnce(Steady("pin", 0.2f), 0.3f);
    voice.Stop();
    EXPECT_FALSE(voice.IsPlaying());

    // Play and PlayOnce each add an entry, but Resume does not: "roll", "roll" in a loop, then
    // "pin".
    const auto started = Audio::Started();
    ASSERT_EQ(started.size(), 3u);
    EXPECT_EQ(started[2].Clip, "pin");
    EXPECT_FLOAT_EQ(started[2].Volume, 0.3f);
    EXPECT_TRUE(started[1].Loop);
}

TEST_F(AudioTest, MixesVoicesByVolume)
{
    AudioVoice music, pin;
    music.SetClip(Steady("music", 1.0f, 0.5f));
    music.SetVolume(0.5f);
    music.Play();
    pin.SetVolume(0.5f);
    pin.PlayOnce(Steady("pin", 0.001f, 0.75f));
    // Holds 100 frames of two channels, one value after the other for left and right.
    float samples[200];
    Audio::Mix(samples, 100);
    // Clip level times voice volume, added up: 0.5 * 0.5 and 0.75 * 0.5. The pin has only 48
    // samples, so it is gone by the last of the 100 frames.
    EXPECT_FLOAT_EQ(samples[0], 0.25f + 0.375f);
    EXPECT_FLOAT_EQ(samples[199], 0.25f) << "the pin is over after a thousandth of a second";
}

TEST_F(AudioTest, KeepsHitsWithinFullScaleAndMusicUnderThem)
{
    AudioVoice music, pins;
    music.SetGivesWay(true);
    music.SetClip(Steady("music", 5.0f, 0.4f));
    music.Play();
    // Four hits of 0.9 at once add up to 3.6, far over full scale.
    for (int i = 0; i < 4; ++i)
        pins.PlayOnce(Steady("pin", 0.5f, 0.9f));
    std::vector<float> samples(2 * Audio::SAMPLE_RATE);
    Audio::Mix(samples.data(), Audio::SAMPLE_RATE);
    EXPECT_FLOAT_EQ(std::ranges::max(samples), 1.0f);
    // With two values a frame, this index is 1000 frames past the half second at which the hits
    // end. The music has not yet come back from under them.
    EXPECT_LT(samples[Audio::SAMPLE_RATE + 2000], 0.1f) << "just after the hits";
    Audio::Mix(samples.data(), Audio::SAMPLE_RATE);
    EXPECT_NEAR(samples.back(), 0.4f, 0.01f);
}

TEST_F(AudioTest, ReadsWavAndPutsSilenceInPlaceOfBrokenFiles)
{
    const std::string wav = Wav(24'000, 12'000, 16'384);
    const auto clip = AudioClip::Decode("bell", wav);
    EXPECT_FLOAT_EQ(clip->Length(), 0.5f);
    AudioVoice bell;
    bell.PlayOnce(clip);
    // The clip lasts half a second, or 24,000 frames of the mix, and one frame more shows the
    // silence after it. The place three from the end belongs to the last frame that still sounds.
    std::vector<float> heard(2 * 24'001);
    Audio::Mix(heard.data(), 24'001);
    for (const size_t place : {size_t(0), heard.size() / 2, heard.size() - 3})
        EXPECT_FLOAT_EQ(heard[place], 0.5f);
    EXPECT_EQ(heard.back(), 0.0f);

    int lines = 0;
    Log::SetSink([&](const std::string&, const std::string&, LogType) { ++lines; });
    // Nothing at all, a bare mark, a file cut within its format, a rate of zero and plain noise.
    // Each is logged once and gives a silent clip that still has a length.
    for (const std::string& broken :
         {std::string(), std::string("RIFF"), wav.substr(0, 30), Wav(0, 9, 1), std::string(500, 'x')}) {
        lines = 0;
        const auto silence = AudioClip::Decode("bell", broken);
        EXPECT_EQ(lines, 1);
        EXPECT_GT(silence->Length(), 0.0f);
        EXPECT_EQ(silence->Samples[0], 0.0f);
    }
    EXPECT_EQ(AudioClip::Load("/nowhere/bell.wav")->Name, "bell");
    // The sink refers to a local variable, so it has to go before the test returns.
    Log::SetSink(nullptr);
}

TEST_F(AudioTest, PlaysClipsOfALowerRateSmoothly)
{
    constexpr float STEP = 0.3f; // The step of the wave between two of the clip's frames.
    AudioClip clip{"tone", {}, /*Channels=*/1, /*Rate=*/24'000};
    for (int i = 0; i < 1000; ++i)
        clip.Samples.push_back(static_cast<int16_t>(std::lround(std::sin(STEP * static_cast<float>(i)) * 32000.0f)));
    AudioVoice voice;
    voice.PlayOnce(std::make_shared<AudioClip>(clip));
    float samples[400];
    Audio::Mix(samples, 200);
    // At half the output rate every second frame falls between two samples of the clip. A straight
    // line between them would miss the wave's peaks by up to 0.3 * 0.3 / 8, about 0.011, so the
    // tolerance of 0.003 asks for a smoother curve.
    for (int i = 2; i < 200; ++i)
        EXPECT_NEAR(samples[2 * i], std::sin(STEP * 0.5f * static_cast<float>(i)) * 32000.0f / 32768.0f, 0.003f);
}

TEST_F(AudioTest, ADevicePlaysOnItsOwn)
{
    // SDL reads this when audio is opened, so it must be set first. The dummy driver needs no
    // sound hardware.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(Audio::Open());
    AudioVoice voice;
    voice.SetClip(Steady("short", 0.05f));
    voice.Play();
    // Nothing here advances the clock or calls Mix, so the voice can only end through the opened
    // device.
    EXPECT_TRUE(WaitUntil([&] { return !voice.IsPlaying(); }));
    Audio::Close();
}

/*
 * Plays sounds through the manager and through single behaviours, and checks by name which clips
 * were started, so nothing has to be heard. The fixture clears the stored settings and the list of
 * started clips, fills a world with silent clips and gives it a sound table held in memory. Stored
 * settings, the clock, the started list and the project configuration are shared by the whole
 * process, so a test must not count on what an earlier one left there. The tests at the end cover
 * stored settings and the vibration switch, and one scans the folders src and content, so it needs
 * the project's root as working directory.
 */
#include <algorithm>
#include <cctype>
#include <filesystem>
#include <gtest/gtest.h>
#include <iterator>
#include <set>
#include <sstream>

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Haptics.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "foundation/RegisterFoundation.h"
#include "foundation/Settings.h"
#include "foundation/Vibration.h"
#include "foundation/sound/SoundBehaviour.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/sound/SoundsData.h"
#include "tests/foundation/TestLog.h"

using Engine::Audio;

namespace {

class SoundTest : public testing::Test {
protected:
    SoundTest()
    {
        Engine::Clock::Reset();
        PlayerStorage::DeleteAll();
        Audio::ForgetStarted();
        RegisterFoundation(world.Classes());
        // The samples are all zero, as the tests tell clips apart by name alone.
        for (const char* name : {"menu.wav", "press.wav", "silence.wav"}) {
            auto clip = std::make_shared<SoundClip>();
            clip->Clip = std::make_shared<Engine::AudioClip>(Engine::AudioClip{name, std::vector<int16_t>(24'000)});
            world.Content().Add(name, clip);
        }
        // The first ButtonPress has no clip, yet the tests expect press.wav for that type, so an
        // entry without a clip must not hide a later one. Win is left out on purpose of the table:
        // the test for a missing clip relies on that.
        files.Files["SoundsData"] = R"({"_emptySound": "silence.wav", "_soundDatas": [
            {"Type": "ButtonPress"},
            {"Type": "ButtonPress", "AudioClip": "press.wav"},
            {"Type": "MenuMusic", "AudioClip": "menu.wav"}]})";
        world.Content().SetSource(&files);
    }
    // The configuration outlives the test, so a debug mode set here would otherwise reach the next
    // one.
    ~SoundTest() override { ProjectConfiguration::Instance().UserDebugMode = {}; }

    static std::string TakeStarted()
    {
        // Each name is followed by a space, or by an asterisk and a space if it loops: "menu.wav*
        // press.wav ". The list is emptied afterwards, so a call reports what has started since
        // the call before.
        std::string started;
        for (const Audio::Start& start : Audio::Started())
            started += start.Clip + (start.Loop ? "* " : " ");
        Audio::ForgetStarted();
        return started;
    }

    Engine::MemoryContent files;
    TestLog log;
    Engine::World world;
};

} // namespace

TEST_F(SoundTest, PlaysMusicOnceAndGoesOnWhereItWasPaused)
{
    SoundManager& manager = *SoundManager::Instance();
    manager.PlayMusic(SoundTypes::MenuMusic);
    manager.PlayMusic(SoundTypes::MenuMusic);
    EXPECT_EQ(TakeStarted(), "menu.wav* ");

    SoundBehaviour& music = *manager.Owner()->FindBehaviour<SoundBehaviour>();
    // A quarter of a second is played before the music is switched off. The half second that
    // follows must not count: the position is still 0.25 afterwards, not 0.75.
    world.Step(0.25f);
    manager.SetMusicEnable(false);
    EXPECT_FALSE(music.IsActive());
    world.Step(0.5f);
    manager.SetMusicEnable(true);
    EXPECT_TRUE(music.IsActive());
    EXPECT_FLOAT_EQ(music.AudioSource().Time(), 0.25f);

    // The type alone does not change the music. A null clip stands for the menu's music, which is
    // already playing, so nothing starts anew.
    manager.PlayMusic(nullptr, SoundTypes::RoomMusic, 0.5f, true);
    EXPECT_EQ(TakeStarted(), "") << "without a clip it is the menu's music, which plays";
    manager.PlayMusic(world.Content().Load<SoundClip>("press.wav"), SoundTypes::RoomMusic, 0.5f, false);
    EXPECT_EQ(TakeStarted(), "press.wav ");
    EXPECT_EQ(music.SoundType, SoundTypes::RoomMusic);
}

TEST_F(SoundTest, StartsNothingWhileSoundIsOff)
{
    // Stored before the manager is asked for, so that it meets the switch already off. Music has a
    // switch of its own, which stays on, and still no music may start.
    PlayerStorage::SetInt("soundEnable", 0);
    SoundManager& manager = *SoundManager::Instance();
    EXPECT_TRUE(manager.IsMusicEnable());
    SoundBehaviour& button = world.Create<SoundBehaviour>("Button");
    button.Play(SoundTypes::ButtonPress);
    manager.PlayMusic(SoundTypes::MenuMusic);
    EXPECT_EQ(TakeStarted(), "");
    manager.SetSoundEnable(true);
    // The menu's music that was asked for in silence is not made up for: the list holds the new
    // press and nothing else.
    button.Play(SoundTypes::ButtonPress);
    EXPECT_EQ(TakeStarted(), "press.wav ");
    EXPECT_EQ(PlayerStorage::GetInt("soundEnable"), 1);
}

TEST_F(SoundTest, WarnsOfAMissingClipAndLetsDevelopersHearSilence)
{
    SoundBehaviour& button = world.Create<SoundBehaviour>("Button");
    ProjectConfiguration::Instance().UserDebugMode = DebugMode::user;
    // Both modes log a line for the missing clip, hence the two lines below, but the clip named by
    // _emptySound is played for developers alone.
    button.Play(SoundTypes::Win);
    EXPECT_EQ(TakeStarted(), "");
    ProjectConfiguration::Instance().UserDebugMode = DebugMode::developer;
    button.Play(SoundTypes::Win);
    EXPECT_EQ(TakeStarted(), "silence.wav ");
    ASSERT_EQ(log.Lines.size(), 2u);
    EXPECT_TRUE(log.Lines[0].Text.starts_with("Cannot find clip for: Win"));
}

TEST(SoundTypes, AreAllAskedForByCodeOrContent)
{
    // These files list the types themselves, so counting them would make each type look used.
    const std::set<std::string, std::less<>> declarations{"SoundTypes.h", "SoundsData.json", "Sounds.json"};
    std::set<std::string, std::less<>> words;
    for (const char* folder : {"src", "content"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (!file.is_regular_file() || declarations.contains(file.path().filename().string()))
                continue;
            std::string text = Engine::ReadFile(file.path().string()).value_or("");
            // Cutting at everything but letters and digits turns "SoundTypes::Win" into the words
            // "SoundTypes" and "Win". The parameter is an unsigned char because std::isalnum is
            // undefined for negative values, which bytes beyond ASCII may have as plain char.
            std::ranges::replace_if(text, [](unsigned char c) { return !std::isalnum(c); }, ' ');
            std::istringstream stream(text);
            words.insert(std::istream_iterator<std::string>(stream), {});
        }
    // LavaEventAvatarFalling has to be the last type, as one with a higher number would not be
    // checked. Numbers without a name are passed over.
    for (int type = 0; type <= static_cast<int>(SoundTypes::LavaEventAvatarFalling); ++type) {
        const std::string_view name = Engine::EnumName(static_cast<SoundTypes>(type));
        EXPECT_TRUE(name.empty() || words.contains(name)) << "Nothing plays " << name;
    }
}

TEST(Settings, AreStoredFromTheirFirstUseOn)
{
    PlayerStorage::DeleteAll();
    const Engine::Platform platform = Engine::Device().Platform;
    // The device is shared, so the platform is put back below. Reading the setting is enough to
    // store its default.
    Engine::Device().Platform = Engine::Platform::Android;
    EXPECT_FALSE(Settings::Vibration().Get());
    EXPECT_TRUE(PlayerStorage::HasKey("VibrationValue"));
    Engine::Device().Platform = platform;

    Settings::ControlType().Set(Shared::Messages::ControlType::Swipe);
    EXPECT_EQ(PlayerStorage::GetInt("ControlValue"), 1);
    EXPECT_TRUE(Settings::IsChatEnabled().Get());
}

TEST(Vibration, ObeysItsSwitch)
{
    Engine::Haptics::Played().clear();
    Vibration::Enable = false;
    Vibration::Vibrate(false);
    Vibration::Taptic(Engine::HapticPreset::Failure);
    Vibration::Enable = true;
    Vibration::Vibrate(false);
    // One pulse is left, that of the last call: the two calls made while the switch was off are
    // neither played nor kept for later.
    EXPECT_EQ(Engine::Haptics::Played(), (std::vector<Engine::HapticPulse>{{1.0f, 0.8f, 0.3f}}));
}

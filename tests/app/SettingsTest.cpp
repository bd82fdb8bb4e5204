#include "screens/system/SettingsController.h"

#include "core/data/PlayerData.h"
#include "engine/device/Application.h"
#include "engine/device/Audio.h"
#include "engine/device/Haptics.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "foundation/Settings.h"
#include "foundation/quality/QualityManager.h"
#include "foundation/sound/SoundManager.h"
#include "screens/menu/MainMenuController.h"
#include "screens/menu/TopMenuController.h"
#include "screens/system/SettingsPopups.h"
#include "tests/app/CoreLoopTest.h"
#include "ui/widgets/UIButton.h"

using namespace UISystem;
using Client::Quality::LevelOfQuality;
using Client::Quality::QualityManagerSource;

namespace {

/// Waits until the menu is open, as the scene of the sign-in takes open windows with it.
bool ReachOpenMenu(ClientRun& run)
{
    return run.ReachMainMenu() && run.Run([] { return ClientRun::Find<MainMenuController>() != nullptr; });
}

SettingsView& OpenSettings(ClientRun& run, bool inMetaState = true)
{
    if (const auto before = ClientRun::Find<SettingsController>())
        before->HideWindow();
    const auto window = std::make_shared<SettingsController>(*run.Machine, inMetaState);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    return *window->LocalView();
}

/// Gives the fields of the settings that can be seen.
std::string PartsOf(const SettingsView& view)
{
    std::string names;
    for (const Engine::SceneObject* part :
         {view.QualityBack.Get(), view.PersonalIInformationHolder.Get(), view.PersonalAdsHolder.Get(),
          view.BtnSocial->Owner(), view.BtnSupport->Owner(), view.BtnPrivacy->Owner(), view.BtnExit->Owner(),
          view.LeaveMatchHolder.Get(), view.BtnShowDebug->Owner(), view.BtnDebugHolder->Owner()})
        if (part->IsActive())
            names += part->Name + " ";
    return names;
}

} // namespace

TEST_F(CoreLoopTest, KeepsTheSettingsOverARestart)
{
    {
        ClientRun run;
        ASSERT_TRUE(ReachOpenMenu(run)) << Log.Text();
        ASSERT_TRUE(run.Press<TopMenuController>("UserPic"));
        SettingsView& view = *ClientRun::Find<SettingsController>()->LocalView();
        EXPECT_FALSE(ClientRun::FindButton<SettingsController>("BtnChangeLanguage")) << "it is this one already";
        EXPECT_TRUE(view.SoundToggle->IsOn());
        EXPECT_TRUE(view.MusicToggle->IsOn());
        view.SoundToggle->SetOn(false);
        view.MusicToggle->SetOn(false);
        Settings::Vibration().Set(false);
        Engine::Haptics::Played().clear();
        view.VibrationToggle->SetOn(!view.VibrationToggle->IsOn());
        view.QualityToggleLow->SetOn(true);
        EXPECT_FALSE(view.QualityToggleHigh->IsOn()) << "one of the three";
        EXPECT_FLOAT_EQ(view.SoundTogglePin->LocalScale().x, -1.0f);
    }
    ClientRun run;
    ASSERT_TRUE(ReachOpenMenu(run)) << Log.Text();
    SettingsView& view = OpenSettings(run);
    EXPECT_FALSE(view.SoundToggle->IsOn());
    EXPECT_FALSE(view.MusicToggle->IsOn());
    EXPECT_TRUE(view.QualityToggleLow->IsOn());
    EXPECT_FLOAT_EQ(view.MusicTogglePin->LocalScale().x, -1.0f);
    EXPECT_EQ(QualityManagerSource::Instance().Quality(), LevelOfQuality::Low);

    // No music has begun in this run. The menu's music is heard only when both switches are on.
    Engine::Audio::ForgetStarted();
    view.MusicToggle->SetOn(true);
    EXPECT_TRUE(Engine::Audio::Started().empty());
    view.SoundToggle->SetOn(true);
    EXPECT_EQ(Engine::Audio::Started().size(), 1u);
}

TEST_F(CheatingTest, OffersTheSettingsThatAreOfUse)
{
    ClientRun run;
    ASSERT_TRUE(ReachOpenMenu(run)) << Log.Text();
    DebugMode& mode = ProjectConfiguration::Instance().UserDebugMode;
    mode = DebugMode::user;
    EXPECT_EQ(PartsOf(OpenSettings(run)), "QualityBack BtnSocial BtnSupport BtnPrivacy ");
    EXPECT_EQ(PartsOf(OpenSettings(run, /*inMetaState=*/false)), "LeaveMatchHolder ");
    mode = DebugMode::developer;
    SettingsView& view = OpenSettings(run);
    EXPECT_EQ(PartsOf(view), "QualityBack BtnSocial BtnSupport BtnPrivacy BtnShowDebug ");

    const uint64_t silver = run.Machine->PlayerData().CurrenrySilver().Get();
    ASSERT_TRUE(run.Press<SettingsController>("BtnShowDebug"));
    ASSERT_TRUE(run.Press<SettingsController>("BtnGetMoney"));
    EXPECT_TRUE(run.Run([&] { return run.Machine->PlayerData().CurrenrySilver().Get() == silver + 50'000; }));

    // The game starts anew, with all texts in another font.
    const auto fontOfMenu = [] {
        return ClientRun::Find<MainMenuController>()
            ->View()
            ->Owner()
            ->AllOnDescendants<Engine::Label>()
            .front()
            ->Font();
    };
    const auto usual = fontOfMenu();
    view.ToggleDebugFont->SetOn(true);
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Authorization)) << Log.Text();
    ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    ASSERT_TRUE(run.Run([] { return ClientRun::Find<MainMenuController>() != nullptr; }));
    EXPECT_NE(fontOfMenu(), usual);
    Engine::Font::SetDefault(nullptr);
}

TEST_F(CoreLoopTest, DeletesAnAccountOnlyWhenTheServerHas)
{
    ClientRun run;
    ASSERT_TRUE(ReachOpenMenu(run)) << Log.Text();
    OpenSettings(run);
    ASSERT_TRUE(run.Press<SettingsController>("BtnPrivacy"));
    ASSERT_TRUE(run.Press<PrivacyPopupController>("BtnDeleteAccount"));
    using Window = DeleteAccountConfirmationController;
    const auto window = ClientRun::Find<Window>();
    ASSERT_TRUE(window);
    Engine::TextInput& field = *window->LocalView()->LblDelete;
    for (const auto& [typed, isRight] :
         {std::pair("delet", false), {"delete ", false}, {"deletee", false}, {"DeLete", true}}) {
        field.SetText(typed);
        EXPECT_EQ(ClientRun::FindButton<Window>("BtnDelete") != nullptr, isRight) << typed;
    }

    PlayerStorage::SetInt("kept", 1);
    for (const auto& refusal : Refusals("WipePlayerRequest")) {
        Server.SetGameFaults(refusal);
        ASSERT_TRUE(run.Press<Window>("BtnDelete"));
        EXPECT_FALSE(ClientRun::FindButton<Window>("BtnDelete")) << "one request at a time";
        ASSERT_TRUE(run.Run([&] { return ClientRun::FindButton<Window>("BtnDelete") != nullptr; })) << Log.Text();
    }
    EXPECT_TRUE(PlayerStorage::HasKey("kept"));
    EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::MainMenu);

    Server.SetGameFaults({});
    ASSERT_TRUE(run.Press<Window>("BtnDelete"));
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Authorization)) << Log.Text();
    EXPECT_FALSE(PlayerStorage::HasKey("kept"));
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
}

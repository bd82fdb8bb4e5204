#include <filesystem>

#include "app/MonoCoreLoop.h"
#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "engine/device/Application.h"
#include "engine/ui/Toggle.h"
#include "lane/scene/UnitAnimator.h"
#include "screens/menu/MainMenuController.h"
#include "screens/system/AuthorizationWindowController.h"
#include "screens/system/ChinaAgreementWindowController.h"
#include "tests/app/CoreLoopTest.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/TextMeshLinkHandler.h"

using namespace UISystem;

TEST_F(CoreLoopTest, ComesFromTheStartToTheMainMenu)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    EXPECT_EQ(run.States, (std::vector{CoreLoopState::Authorization, CoreLoopState::MainMenu}));
    ASSERT_TRUE(run.Run([] { return ClientRun::Find<MainMenuController>() != nullptr; }));
    EXPECT_TRUE(run.World.FindBehaviour<Gameplay::CharacterRoot>()) << "nobody sees the menu without its bowler";

    EXPECT_TRUE(run.Machine->PlayerData().IsAuthorized().Get());
    EXPECT_FALSE(run.Machine->PlayerData().PlayerId().Get().empty());
    EXPECT_TRUE(run.Machine->TemplateHolder().GetTemplateById("newbie_1"));
    EXPECT_EQ(PlayerStorage::GetInt(Client::Vocabulary::SESSION_ORDER_VALUE), 0);
    EXPECT_EQ(Server.RequestCount("ConfigListRequest"), 1);
}

TEST_F(CoreLoopTest, AsksForBothDocumentsBeforeTheStart)
{
    ClientRun run;
    using Window = ChinaAgreementWindowController;
    ASSERT_TRUE(run.Run([] { return ClientRun::FindButton<Window>("BtnAgree") != nullptr; })) << Log.Text();
    const auto window = ClientRun::Find<Window>();
    ChinaAgreementWindowView& view = *window->LocalView();
    const auto isReading = [&](std::string_view title) {
        return view.AgreementHolder->IsActive() && view.LblTextAgreement->Text().find(title) != std::string::npos;
    };
    EXPECT_TRUE(isReading("Privacy policy"));
    EXPECT_FALSE(view.ToggleAgree->IsInteractable());
    ASSERT_TRUE(run.Press<Window>("BtnAgree"));
    EXPECT_TRUE(run.Run([&] { return isReading("User agreement"); }));
    ASSERT_TRUE(run.Press<Window>("BtnAgree"));
    EXPECT_FALSE(view.AgreementHolder->IsActive());
    EXPECT_FALSE(view.BtnPlay->Owner()->IsActive());

    // Reading it again needs no line, and asks for no more consent.
    Server.SetFaults({.HidesPages = true});
    view.TextLinkHandler->OnLinkClick("2");
    EXPECT_TRUE(isReading("Privacy policy"));
    EXPECT_FALSE(view.ChooseButtonHolder->IsActive());
    ASSERT_TRUE(run.Press<Window>("BtnClose"));

    view.ToggleAgree->SetOn(true);
    EXPECT_TRUE(view.BtnPlay->Owner()->IsActive());
    view.ToggleAgree->SetOn(false);
    EXPECT_FALSE(view.BtnPlay->Owner()->IsActive());
    view.ToggleAgree->SetOn(true);
    ASSERT_TRUE(run.Press<Window>("BtnPlay"));
    EXPECT_TRUE(run.RunUntil(CoreLoopState::Authorization)) << Log.Text();
}

TEST_F(CoreLoopTest, AsksAgainOnlyForOtherDocuments)
{
    ASSERT_TRUE(ClientRun().ReachMainMenu()) << Log.Text();
    EXPECT_TRUE(ClientRun().RunUntil(CoreLoopState::MainMenu)) << Log.Text();

    const std::string file = Engine::Folders().Persistent + "/config.xml";
    ConfigurationData configuration = ConfigurationData::LoadData(file).value();
    configuration.AgreementAdress = "/publisher/privacy";
    ConfigurationData::SaveData(file, configuration);
    EXPECT_TRUE(ClientRun().Press<ChinaAgreementWindowController>("BtnAgree")) << Log.Text();
}

TEST_F(CoreLoopTest, LetsNobodyAgreeToATextThatDidNotCome)
{
    Server.SetFaults({.HidesPages = true});
    ClientRun run;
    using Window = ChinaAgreementWindowController;
    ASSERT_TRUE(run.Press<Window>("BtnTryAgain")) << Log.Text();
    ASSERT_TRUE(run.Run([] { return ClientRun::FindButton<Window>("BtnTryAgain") != nullptr; }));
    EXPECT_TRUE(ClientRun::Find<Window>()->LocalView()->FailureHolder->IsActive());
    EXPECT_FALSE(ClientRun::FindButton<Window>("BtnAgree"));

    Server.SetFaults({});
    ASSERT_TRUE(run.Press<Window>("BtnTryAgain"));
    ASSERT_TRUE(run.Run([] { return ClientRun::FindButton<Window>("BtnAgree") != nullptr; }));
    EXPECT_FALSE(ClientRun::Find<Window>()->LocalView()->FailureHolder->IsActive());
    EXPECT_FALSE(ClientRun::FindButton<Window>("BtnTryAgain"));
}

TEST_F(CoreLoopTest, TellsThatTheInstallationIsDamaged)
{
    const TemporaryFolder damaged;
    std::filesystem::copy(Content->Path, damaged.Path, std::filesystem::copy_options::recursive);
    Engine::Folders().BuiltInContent = damaged.Path;
    const std::string name = "/RuntimeAssetBundlesInfo.json";
    const std::string index = damaged.Path + "/ResourcesBuild/AssetBundles/Windows" + name;
    const std::string whole = Engine::ReadFile(index).value();
    for (const size_t length : {whole.size() / 2, size_t{0}}) {
        SCOPED_TRACE(length);
        ASSERT_TRUE(Engine::WriteFile(index, whole.substr(0, length)));
        Engine::DeleteFile(Engine::Folders().Persistent + name); // Otherwise the copy of an earlier start would do.
        ClientRun run;
        ASSERT_TRUE(run.AcceptAgreement()) << Log.Text();
        EXPECT_TRUE(run.Run([] {
            const auto window = ClientRun::Find<AuthorizationWindowController>();
            return window && window->LocalView()->LblNotice->Owner()->IsActive();
        })) << Log.Text();
    }
}

TEST_F(CoreLoopTest, EndsForAPlayerWhoRefuses)
{
    ClientRun run;
    ASSERT_TRUE(run.Press<ChinaAgreementWindowController>("BtnRefuse")) << Log.Text();
    EXPECT_TRUE(std::exchange(Engine::App().QuitRequested, false));
    run.Frames(3);
    EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::Init);
}

TEST_F(CoreLoopTest, FetchesNoConfigAgain)
{
    const std::string ofAKilledRun = Engine::Folders().Persistent + "/LocalConfig/RoomsConfig.bytes.2147483647.new";
    ASSERT_TRUE(Engine::WriteFile(ofAKilledRun, ""));
    for (int start = 0; start < 2; ++start) {
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        EXPECT_EQ(PlayerStorage::GetInt(Client::Vocabulary::SESSION_ORDER_VALUE), start);
    }
    EXPECT_EQ(Server.RequestCount("ConfigAnnounceRequest"), 2);
    EXPECT_EQ(Server.RequestCount("ConfigListRequest"), 1);
    EXPECT_FALSE(Engine::FileExists(ofAKilledRun));
}

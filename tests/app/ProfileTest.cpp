#include "screens/profile/ProfileMenuController.h"

#include "core/data/PlayerData.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "model/profile/ProfileData.h"
#include "screens/menu/MainMenuController.h"
#include "screens/profile/ChangeAvatarWindowController.h"
#include "screens/profile/ChangeNameWindowController.h"
#include "screens/system/BaseAlertWindowController.h"
#include "tests/app/CoreLoopTest.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"

using namespace UISystem;
using Shared::Messages::ShortPlayerData;

namespace {

bool OpenProfile(ClientRun& run)
{
    return run.ReachMainMenu() && run.Run([] { return ClientRun::Find<MainMenuController>() != nullptr; })
        && run.Press<MainMenuController>("ProfileBtn");
}

/// Types a name into the open window and confirms it twice.
bool ChangeName(ClientRun& run, const char* name)
{
    const auto window = ClientRun::Find<ChangeNameWindowController>();
    window->LocalView()->NameInputField->SetText(name);
    return run.Press<ChangeNameWindowController>("BtnChange") && run.Press<BaseAlertWindowController>("CHANGE");
}

class LeaguesTest : public CoreLoopTest {
protected:
    LeaguesTest()
        : CoreLoopTest({.Events = true})
    {
    }
};

} // namespace

TEST_F(CoreLoopTest, GivesThePlayerANameAndAPictureThatStay)
{
    {
        ClientRun run;
        ASSERT_TRUE(OpenProfile(run)) << Log.Text();
        const Client::PlayerData& player = run.Machine->PlayerData();
        ASSERT_TRUE(run.Press<ProfileMenuController>("BtnChangeName")) << Log.Text();
        EXPECT_FALSE(ClientRun::FindButton<ChangeNameWindowController>("BtnChange"));
        Engine::Input::Type("A");
        EXPECT_TRUE(run.Run([] { return ClientRun::FindButton<ChangeNameWindowController>("BtnChange") != nullptr; }))
            << "the field has the keyboard without a tap";
        ASSERT_TRUE(ChangeName(run, "Al")) << Log.Text();
        const ChangeNameWindowView& view = *ClientRun::Find<ChangeNameWindowController>()->LocalView();
        view.NameInputField->SetText("Alf");
        EXPECT_FALSE(ClientRun::FindButton<ChangeNameWindowController>("BtnChange")) << "one name at a time";
        EXPECT_TRUE(run.Run([&] { return view.ObjErrorHolder->IsActive(); })) << "too short for the server";
        view.NameInputField->Selected.Raise("");
        ASSERT_TRUE(ChangeName(run, "")) << Log.Text();
        EXPECT_TRUE(run.Run([&] { return view.ObjErrorHolder->IsActive(); })) << "this one, too";
        EXPECT_EQ(player.Nick().Get(), "Player");

        Server.SetGameFaults({.ImpossibleRequest = "NickAvatarRequest"});
        ASSERT_TRUE(ChangeName(run, "King Kim")) << Log.Text();
        EXPECT_TRUE(run.Run([] { return ClientRun::FindButton<ChangeNameWindowController>("BtnCancel") != nullptr; }))
            << "the server has broken down";
        Server.SetGameFaults({});
        ASSERT_TRUE(ChangeName(run, "King Kim")) << Log.Text();
        EXPECT_TRUE(run.Run([] { return ClientRun::Find<ChangeNameWindowController>() == nullptr; }));
        EXPECT_EQ(player.Nick().Get(), "King Kim");

        ASSERT_TRUE(run.Press<ProfileMenuController>("BtnChangeAvatar")) << Log.Text();
        const auto avatars = ClientRun::Find<ChangeAvatarWindowController>();
        ASSERT_TRUE(run.Run([&] { return avatars->View()->Owner()->AllOnDescendants<ChangeAvatarCell>().size() > 5; }));
        avatars->View()->Owner()->AllOnDescendants<ChangeAvatarCell>()[4]->OnAvatarClick.Raise("avatar_5");
        ASSERT_TRUE(run.Press<ChangeAvatarWindowController>("BtnChange")) << Log.Text();
        avatars->View()->Owner()->AllOnDescendants<ChangeAvatarCell>()[2]->OnAvatarClick.Raise("avatar_3");
        EXPECT_FALSE(ClientRun::FindButton<ChangeAvatarWindowController>("BtnCancel"));
        run.Machine->NetworkLayer().OnReceve(std::make_shared<Shared::Messages::NickAvatarResponse>());
        EXPECT_FALSE(ClientRun::FindButton<ChangeAvatarWindowController>("BtnCancel")) << "it answers something else";
        EXPECT_TRUE(run.Run([&] { return player.AvatarID().Get() == "avatar_5"; }));
        EXPECT_FALSE(avatars->IsActive());
    }
    ClientRun run;
    ASSERT_TRUE(OpenProfile(run)) << Log.Text();
    EXPECT_TRUE(run.Run([&] { return run.Machine->PlayerData().AvatarID().Get() == "avatar_5"; }));
    EXPECT_EQ(run.Machine->PlayerData().Nick().Get(), "King Kim");
}

TEST_F(LeaguesTest, TheProfileShowsTheLeagueEvenBeforeItsPageOpens)
{
    ClientRun run;
    ASSERT_TRUE(OpenProfile(run)) << Log.Text();
    const auto labels = ClientRun::Find<ProfileMenuController>()->View()->Owner()->AllOnDescendants<Engine::Label>();
    const auto league = std::ranges::find(labels, "LblLeagueName", [](auto* label) { return label->Owner()->Name; });
    ASSERT_NE(league, labels.end());
    EXPECT_EQ((*league)->Text(), "Wood");
}

TEST_F(CoreLoopTest, ShowsAnotherPlayerFromTheJournalAndComesBack)
{
    ClientRun run;
    ASSERT_TRUE(OpenProfile(run)) << Log.Text();
    const auto window = ClientRun::Find<ProfileMenuController>();
    const ProfileMenuView& view = *window->LocalView();

    // An old record has only a name and a rating. Everything else is made up, and stays as it is.
    ShortPlayerData rival;
    rival.PlayerId = "rival";
    rival.Nick = "<b>Rita";
    rival.Rating = 700;
    const int viewed = Server.RequestCount("SendProfileViewedRequest");
    std::string views;
    const auto isNameMoving = [&] {
        return view.LblName->Owner()->FindBehaviour<Engine::TextAnimation>()->IsEnabled();
    };
    for (int time = 0; time < 2; ++time) {
        view.JournalHolder->OnJournalProfileClicked.Raise(rival);
        EXPECT_FALSE(view.BtnChangeName->Owner()->IsActive());
        EXPECT_FALSE(ClientRun::FindButton<ProfileMenuController>("ObjJournalTab"));
        EXPECT_NE(view.LblProfileViewCount->Text(), "0");
        const std::string before = std::exchange(views, view.LblProfileViewCount->Text());
        EXPECT_TRUE(time == 0 || views == before) << views;
        ASSERT_TRUE(run.Press<ProfileMenuController>("BtnClose"));
        EXPECT_TRUE(view.JournalHolder->Owner()->IsActive());
        EXPECT_TRUE(window->IsActive());
    }
    run.Frames(10);
    EXPECT_TRUE(run.Run([&] { return Server.RequestCount("SendProfileViewedRequest") == viewed + 1; }));

    EXPECT_FALSE(isNameMoving());
    rival.PlayerId = "owner of the season pass";
    rival.Stat = std::make_shared<ShortPlayerData::ShortPlayerDataStat>();
    rival.PaidRewardLineUnlocked = true;
    view.JournalHolder->OnJournalProfileClicked.Raise(rival);
    EXPECT_TRUE(isNameMoving());
    ASSERT_TRUE(run.Press<ProfileMenuController>("BtnClose"));
    ASSERT_TRUE(run.Press<ProfileMenuController>("BtnClose"));
    EXPECT_FALSE(window->IsActive());
}

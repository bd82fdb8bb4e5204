/*
 * Tests that changes to the ball rack and to worn gear survive each other when answers come late,
 * and that a refused change is undone and reported. The fixture prepares the inventory, starts the
 * client, then puts its own router in place, so later requests wait until a test answers them.
 * Look, Open and Place act through the windows, AnswerAs plays the server, and Rack and Worn read
 * what the client then holds.
 */
#include "core/data/PlayerData.h"
#include "model/entities/Presets.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ArsenalBallEquipController.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/ArsenalMenuController.h"
#include "screens/arsenal/BallPreview.h"
#include "screens/arsenal/ItemCardView.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/network/TestRouter.h"
#include "ui/windows/InfoPopup.h"

using UISystem::ArsenalBallEquipController;
using UISystem::ArsenalItemController;
using UISystem::ItemCardView;
using namespace Shared::Messages;

namespace {

/// The test answers in the server's place, as late as it likes.
class ArsenalTest : public MainMenuTest {
protected:
    // The order matters: the inventory must be changed before the base set-up uses it, and the
    // router replaced only after, as that set-up still needs the server's answers.
    void SetUp() override
    {
        // A null json becomes an array at the first push_back. Seven balls for a rack of six leave
        // power_1 as the spare one.
        nlohmann::json items;
        for (const char* ball : {"newbie_1", "newbie_2", "newbie_3", "newbie_4", "newbie_5", "newbie_6", "power_1"})
            items.push_back({{"$type", "BallItem"}, {"TemplateId", ball}, {"Type", "Ball"}, {"Level", 1}});
        // The second of each kind is what the tests change to; shoes_1 serves later for the change
        // that is refused.
        for (const char* id : {"1", "2"}) {
            items.push_back({{"$type", "GlovesItem"}, {"TemplateId", "gloves_" + std::string(id)}, {"Type", "Gloves"}});
            items.push_back({{"$type", "ShoesItem"}, {"TemplateId", "shoes_" + std::string(id)}, {"Type", "Shoes"}});
        }
        Server.ChangePlayers({{"PlayerSharedInventory", {{"Arsenal", items}}}});
        // A fatal failure in the base returns only from the base, so without this macro the lines
        // below would run on a client that is not ready.
        ASSERT_NO_FATAL_FAILURE(MainMenuTest::SetUp());
        CloseWindows();
        Run.Machine->NetworkLayer().SetRouter(Router);
    }

    /// Opens the item's window from its card on the page.
    void Look(const char* item, bool isBall)
    {
        UISystem::ArsenalMenuController& arsenal = Run.Menu().GetArsenalController();
        isBall ? arsenal.SwitchToBallSection() : arsenal.SwitchToEquipSection();
        Run.Frames(2);
        ItemCardView* card =
            arsenal.GetItemCard(isBall ? arsenal.ScrollToBall(item) : arsenal.ScrollToEquip(item), item);
        // A failed assertion leaves only this method; Open then goes on to its own check.
        ASSERT_TRUE(card) << item;
        card->OnCellClicked.Raise(item);
    }
    // For gear the press asks for the change at once. For a ball it opens another window, where
    // Place picks the slot.
    void Open(const char* item, bool isBall)
    {
        Look(item, isBall);
        ASSERT_TRUE(Run.Press<ArsenalItemController>("BtnEquip"));
    }
    // The ball named second must be on the rack. If the first is there too, the two swap places.
    void Place(const char* ball, const char* inPlaceOf)
    {
        Open(ball, /*isBall=*/true);
        ASSERT_TRUE(ClientRun::Find<ArsenalBallEquipController>());
        ClientRun::Find<ArsenalBallEquipController>()->GetPresetCardForId(inPlaceOf)->OnCellClicked.Raise(inPlaceOf);
    }
    // Closing the windows does not call off a change that was already chosen, which both ordering
    // tests rely on.
    static void CloseWindows() { UISystem::WindowsPool::Instance().CloseAllWindowsExceptMetaCore(); }

    /// Answers the latest request, as the server does.
    template <class Request, class Answer>
    void AnswerAs(bool isRefused = false)
    {
        // Calling back() on an empty list would be undefined, so a missing request has to end the
        // method here.
        ASSERT_FALSE(Router->All<Request>().empty());
        const auto request = Router->All<Request>().back();
        const auto answer = std::make_shared<Answer>();
        // The answer carries the id of the request it belongs to.
        answer->RequestId = request->RequestId;
        // The two kinds of request differ in their members. The check picks the branch at compile
        // time, and the other is dropped, so it may name members that this request lacks. Either
        // way the answer repeats what was asked for.
        if constexpr (requires { request->Presets; }) {
            answer->Preset = request->Presets;
            answer->ActivePreset = request->ActivePreset;
        } else {
            answer->Preset = request->Preset;
        }
        // A refused answer still carries the wanted preset, so a client that overlooked the error
        // would put it on and fail the test.
        if (isRefused)
            answer->Error = std::make_shared<BaseError>(ErrorType::MetagameException);
        Run.Machine->NetworkLayer().OnReceve(answer);
        Run.Frames(2);
    }
    void AnswerRack() { AnswerAs<RackspotPresetRequest, RackspotPresetResponse>(); }
    void AnswerGear(bool isRefused = false) { AnswerAs<ArsenalPresetRequest, ArsenalPresetResponse>(isRefused); }

    std::string Rack() const { return Join(Inventory().Rackspot()->Entities); }
    std::string Worn() const { return Join(Inventory().ActivePreset()->Entities); }
    const Client::PlayerInventory& Inventory() const { return Run.Machine->PlayerData().PlayerInventory(); }
    // Each id is followed by a space, the last one too, which is why the expected texts end in
    // one.
    static std::string Join(const Engine::List<Engine::Text>& ids)
    {
        std::string all;
        for (const Engine::Text& id : ids)
            all += id.Str() + " ";
        return all;
    }

    // The network layer shares this router, so the test can read the requests that the client sent
    // through it.
    const std::shared_ptr<TestRouter> Router = std::make_shared<TestRouter>();
};

} // namespace

// The rack starts as newbie_1 to newbie_6. power_1 takes the first place, then newbie_5 and
// newbie_6 swap, giving power_1, 2, 3, 4, 6, 5. If the second change were built on the old rack,
// newbie_1 would come back.
TEST_F(ArsenalTest, NoBallUndoesTheOneBefore)
{
    Place("power_1", "newbie_1");
    // This second choice in the same window must be ignored while the first is pending, so
    // newbie_2 keeps its place.
    ClientRun::Find<ArsenalBallEquipController>()->GetPresetCardForId("newbie_2")->OnCellClicked.Raise("newbie_2");
    CloseWindows();
    Place("newbie_5", "newbie_6");
    EXPECT_EQ(Router->All<RackspotPresetRequest>().size(), 1u) << "one change after the other, and one choice each";

    // This answers the change to power_1; only then is the swap sent, which the next answer
    // confirms.
    AnswerRack();
    EXPECT_TRUE(ClientRun::Find<ArsenalBallEquipController>()) << "this window waits for its own answer";
    AnswerRack();
    EXPECT_FALSE(ClientRun::Find<ArsenalBallEquipController>());
    EXPECT_EQ(Rack(), "power_1 newbie_2 newbie_3 newbie_4 newbie_6 newbie_5 ");
}

TEST_F(ArsenalTest, NoGearUndoesTheOneBeforeAndARefusalIsTold)
{
    Open("gloves_2", /*isBall=*/false);
    CloseWindows();
    Open("shoes_2", /*isBall=*/false);
    AnswerGear();
    EXPECT_TRUE(ClientRun::Find<ArsenalItemController>()) << "this window waits for its own answer";
    AnswerGear();
    EXPECT_FALSE(ClientRun::Find<ArsenalItemController>());
    // Gloves and shoes must both be the new ones, as the shoes' request has to build on the
    // confirmed gloves.
    const std::string worn = "gloves_2 shoes_2 character_1 medallions_1 workout_1 glasses_1 ";
    EXPECT_EQ(Worn(), worn);
    EXPECT_FALSE(ClientRun::Find<UISystem::InfoPopupController>());

    Open("shoes_1", /*isBall=*/false);
    AnswerGear(/*isRefused=*/true);
    EXPECT_EQ(Worn(), worn);
    EXPECT_TRUE(ClientRun::Find<UISystem::InfoPopupController>());
}

TEST_F(ArsenalTest, TheBallTurnsOnWhileItsCardChanges)
{
    Look("power_1", /*isBall=*/true);
    // The ball needs time to turn away from its first position, or a reset could not be told from
    // no change.
    Run.Frames(20);
    const Engine::SceneObject& ball =
        *UISystem::ArsenalBallPreviewSpawner::Instance()->BallPreviewHolder()->RtBallRenderer();
    // This is a copy, while ball refers to the living object.
    const Engine::Quaternion before = ball.Rotation();
    ItemCardView& card = *ClientRun::Find<ArsenalItemController>()->LocalView()->ItemCard;
    // The card is set up again with its own data and no frame runs in between, so the rotation can
    // be compared exactly.
    card.Setup(card.Data(), /*is3D=*/true);
    EXPECT_EQ(ball.Rotation(), before);
}

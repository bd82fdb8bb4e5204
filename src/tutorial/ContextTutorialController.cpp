/*
 * Plays two arsenal lessons as coroutines that wait at each step for a tap or for a window to
 * open. ShowContextTutorial keeps the stage and starts one of them. Both go through GoToArsenal to
 * the item's card and its window, and finish with EndLesson, which hands the kept stage to the
 * listeners. The Track calls after the taps record how far the player came.
 */
#include "tutorial/ContextTutorialController.h"

#include "core/data/VocabularyKeys.h"
#include "core/tutorial/ContextLessons.h"
#include "screens/arsenal/ArsenalBallEquipController.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/ArsenalMenuController.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/menu/MetaMenuHolder.h"
#include "screens/menu/NavigationMenuController.h"

using Client::Vocabulary::TUTORIAL_EQUIP_ITEM_ID;
using Client::Vocabulary::TUTORIAL_EQUIP_REPLACED_BALL_ID;
using Client::Vocabulary::TUTORIAL_UPGRADE_BALL_ID;
using Engine::Rectangle;
using Tutorial::ContextTutorialStage;
using Side = Tutorial::TutorialRectMask::TooltipPosition;

namespace UISystem {

void ContextTutorialController::ShowContextTutorial(ContextTutorialStage stage)
{
    if (!LocalView())
        return; // Without a view the scene is about to go.
    _stage = stage;
    // Any other stage is kept but starts no lesson.
    if (stage == ContextTutorialStage::BallUpgradeAndEquip)
        Lead(RaiseAndEquipBall());
    else if (stage == ContextTutorialStage::GearEquip)
        Lead(EquipGear());
}

void ContextTutorialController::EndLesson() { OnContextTutorialEnded.Raise(_stage); }

Engine::Routine ContextTutorialController::GoToArsenal(Tutorial::Hint hint)
{
    // The listener is in place before the tap is asked for, so the end of the page's animation
    // cannot be missed. The handler holds a reference to the flag, which lives in the coroutine as
    // long as the wait does; the subscriptions are declared after it and so are destroyed before
    // it.
    bool hasArrived = false;
    Engine::Subscriptions subscriptions;
    subscriptions.Add(_metaMenuHolder.OnPageAnimationEnded, [&hasArrived](int) { hasArrived = true; });
    co_await TapWhenThere([this] { return _metaMenuHolder.GetArsenalPageButton(); }, hint);
    const auto isThere = [&hasArrived] { return hasArrived; };
    co_await Engine::Until{isThere};
}

Engine::Routine ContextTutorialController::RaiseAndEquipBall()
{
    constexpr float UPGRADE_SECONDS = 1.1f; ///< The time of what the window shows after an upgrade.
    co_await GoToArsenal({.Text = "MainMenuLetsGoToInventory"});
    Track("ball_tutorial_mm_inventory");

    ArsenalMenuController& arsenal = _metaMenuHolder.GetArsenalController();
    arsenal.SwitchToBallSection();
    // The lookup below needs this row together with the id, so the scroll has to come first.
    const int row = arsenal.ScrollToBall(TUTORIAL_UPGRADE_BALL_ID);
    co_await TapWhenThere([&arsenal, row] { return arsenal.GetItemCard(row, TUTORIAL_UPGRADE_BALL_ID); },
                          {.Text = "InventoryThatsYourFirstProBall", .Side = Side::Bottom});
    Track("ball_tutorial_ball_info");

    std::shared_ptr<ArsenalItemController> item;
    // The pointer starts out null and is filled by this wait; the steps below use the window's
    // view, so they cannot move above it.
    co_await Opened(item);
    co_await Tap(Rectangle::Of(*item->LocalView()->BtnUpgrade->Owner()), {.Text = "InventoryAllProBallsUpgrade"});
    Track("ball_tutorial_ball_upgrade");
    // A player who closes the game now has learnt the greater part of the lesson.
    Tutorial::ContextLessons::End(1);
    // The hint for the equip button is held back until the upgrade has been shown.
    co_await Engine::Seconds{UPGRADE_SECONDS};
    co_await Tap(Rectangle::Of(*item->LocalView()->BtnEquip->Owner()), {.Text = "InventoryEquipNextGame"});
    Track("ball_tutorial_ball_equip");

    std::shared_ptr<ArsenalBallEquipController> rack;
    co_await Opened(rack);
    // Without a card for the replaced ball this step and its tracking are skipped, and the lesson
    // still reaches its end.
    if (ItemCardView* place = rack->GetPresetCardForId(TUTORIAL_EQUIP_REPLACED_BALL_ID)) {
        co_await Tap(Rectangle::Of(*place->Owner()), {.Text = "InventoryByeByeBeginnerBallTimeToGoPro"});
        Track("ball_tutorial_ball_change_slot");
    }
    arsenal.SwitchToBallSection();
    // This stays last, because a listener may hide this window and let go of it in answer.
    EndLesson();
}

// Takes the same way as the ball lesson, but without the upgrade and without a choice of place:
// the tap on the equip button is the last one.
Engine::Routine ContextTutorialController::EquipGear()
{
    co_await GoToArsenal({.Text = "MainMenuLetsGoToInventory"});
    Track("shoes_tutorial_mm_inventory");

    ArsenalMenuController& arsenal = _metaMenuHolder.GetArsenalController();
    arsenal.SwitchToEquipSection();
    const int row = arsenal.ScrollToEquip(TUTORIAL_EQUIP_ITEM_ID);
    co_await TapWhenThere([&arsenal, row] { return arsenal.GetItemCard(row, TUTORIAL_EQUIP_ITEM_ID); },
                          {.Text = "InventoryNewShoes", .Side = Side::Bottom});
    Track("shoes_tutorial_shoes_info");

    std::shared_ptr<ArsenalItemController> item;
    co_await Opened(item);
    co_await Tap(Rectangle::Of(*item->LocalView()->BtnEquip->Owner()), {.Text = "InventoryEquipNextGame"});
    Track("shoes_tutorial_shoes_equip");
    arsenal.SwitchToEquipSection();
    EndLesson();
}

} // namespace UISystem

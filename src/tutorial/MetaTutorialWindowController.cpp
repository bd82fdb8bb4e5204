/*
 * Leads a new player through the main menu, one routine for each stage. SetTutorialStage picks the
 * routine and hands it to Lead, which runs it beside a watcher that calls EndLesson when the mask
 * has been locked for too long. The routines wait across frames for taps, windows and player data,
 * and block input on the mask between steps. Progress is kept in the tutorial module, so a routine
 * that is cut short leaves its stage as the module has it.
 */
#include "tutorial/MetaTutorialWindowController.h"

#include "core/data/PlayerData.h"
#include "core/data/constants/Scenes.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Clock.h"
#include "engine/device/Gyroscope.h"
#include "engine/scene/World.h"
#include "foundation/ProjectConfiguration.h"
#include "model/chests/ChestMessages.h"
#include "resources/ResourceSystem.h"
#include "resources/bundles/Indexes.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/arsenal/chests/ChestMMCell.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/menu/MetaMenuHolder.h"
#include "tutorial/ComixUI.h"

using Engine::Rectangle;
using Shared::Messages::WinChestState;
using Tutorial::TutorialStage;

namespace UISystem {

void MetaTutorialWindowController::OnWindowDidShow()
{
    MetaTutorialWindowView& view = *LocalView();
    view.ObjTutorialComplete->SetActive(false);
    view.ObjSpinTutorial->SetActive(false);
    // The skip button is shown only where the project's debug interface is switched on.
    const bool canSkip = ProjectConfiguration::Instance().UserDebugUIEnable;
    view.Btn_Skip->Owner()->SetActive(canSkip);
    _subscriptions.Add(view.Btn_Skip->Command().OnClick, {*this, &MetaTutorialWindowController::OnSkip});
}

void MetaTutorialWindowController::OnSkip(UIButton&)
{
    _services.TutorialModule().Skip();
    WindowsPool::Instance().HideWindow(shared_from_this());
}

bool MetaTutorialWindowController::HasPlayed() const
{
    // Stats that have not arrived count as not played. One match in the totals is enough, even
    // with a ChestOrder of 0.
    const auto& stats = _services.PlayerData().Stats().Get();
    return stats && (stats->ChestOrder > 0 || (stats->ShortStat && stats->ShortStat->TotalMatches != 0));
}

void MetaTutorialWindowController::SetTutorialStage(TutorialStage stage)
{
    if (!LocalView())
        return; // Without a view the scene is about to go.
    switch (stage) {
    case TutorialStage::Third:
        Lead(ShowComic());
        break;
    case TutorialStage::Fifth:
        // Only a player without matches or boxes is led to a match; for others the stage is
        // completed at once.
        if (!HasPlayed() && _services.PlayerData().WinChestList().Get().empty()) {
            Lead(LeadToMatch());
            break;
        }
        _services.TutorialModule().CompleteStage(TutorialStage::Fifth);
        // Calls itself with the stage that follows. The stage has to be completed first, or the
        // module would give Fifth again and the calls would not end.
        SetTutorialStage(_services.TutorialModule().CurrentTutorialStage());
        break;
    case TutorialStage::Six:
        Lead(LeadToChest());
        break;
    case TutorialStage::Eight:
        Lead(OfferSpinLesson());
        break;
    default:
        break;
    }
}

void MetaTutorialWindowController::EndLesson()
{
    // Both a finished lesson and the watcher for stuck ones come here, so Six is completed even
    // when its box never came. Fifth is not completed here; SetTutorialStage does that once the
    // player has a match or a box.
    if (_services.TutorialModule().IsStageActive(TutorialStage::Six))
        _services.TutorialModule().CompleteStage(TutorialStage::Six);
    WindowsPool::Instance().HideWindow(shared_from_this());
}

Engine::Routine MetaTutorialWindowController::Pressed(UIButton& button)
{
    bool isPressed = false;
    // Declared after the flag and so destroyed before it, since the handler writes to the flag by
    // reference.
    Engine::Subscriptions subscriptions;
    subscriptions.Add(button.Command().OnClick, [&isPressed](UIButton&) { isPressed = true; });
    const auto wasPressed = [&isPressed] { return isPressed; };
    co_await Engine::Until{wasPressed};
}

// --- The comic

Engine::Routine MetaTutorialWindowController::ShowComic()
{
    constexpr const char* PAGE_EVENTS[] = {"tutor_5_1_1st_page", "tutor_5_1_2nd_page", "tutor_5_1_3rd_page",
                                           "tutor_5_1_4th_page"};
    // Stays on for the comic only and is switched off again before the scene is unloaded.
    Engine::Gyro().Enabled = true;
    if (!Engine::World::Current().FindScene(Game::Constants::COMIX_SCENE_NAME)) {
        // The menu was reached without the loading that brings the comic along. The menu is seen until the comic is
        // there.
        Mask().BlockInputs();
        // As a constant it can be used in the lambda below without a capture.
        constexpr const char* PACKAGES = AssetBundles::BundleBallIndex::COMIX_BALL_NAME;
        ResourceSystem::Instance()->LoadBundleBall(PACKAGES);
        const auto hasPackages = [] { return ResourceSystem::Instance()->IsBundleBallAvailable(PACKAGES); };
        co_await Engine::Until{hasPackages};
        // Loaded on top of the menu, which has to stay, as this window and its routine live there.
        ResourceSystem::Instance()->LoadLevel(Game::Constants::COMIX_SCENE_NAME, /*additive=*/true);
    }
    // The scene is ready when its root object can be found, which may be some frames after the
    // load was asked for.
    const auto isLoaded = [this] { return _services.GetCastedRootObject<Tutorial::ComixUI>() != nullptr; };
    co_await Engine::Until{isLoaded};
    Mask().Hide();

    Tutorial::ComixUI& comic = *_services.GetCastedRootObject<Tutorial::ComixUI>();
    bool isSkipped = false;
    bool isIntroOver = false;
    Engine::Subscriptions subscriptions;
    subscriptions.Add(comic.BtnSkip->Command().OnClick, [&isSkipped](UIButton&) { isSkipped = true; });
    subscriptions.Add(comic.ComixIntro->OnHide, [&isIntroOver] { isIntroOver = true; });
    comic.ObjSkipExplainRoot->SetActive(true);
    comic.ComixIntro->Owner()->SetActive(true);
    comic.BtnContinue->Owner()->SetActive(false);
    Track("tutor_5_1_preview");
    const auto hasNext = [&isSkipped, &isIntroOver] { return isSkipped || isIntroOver; };
    co_await Engine::Until{hasNext};

    comic.ObjSkipExplainRoot->SetActive(false);
    bool isContinued = false;
    subscriptions.Add(comic.BtnContinue->Command().OnClick, [&isContinued](UIButton&) { isContinued = true; });
    const auto isRead = [&isSkipped, &isContinued] { return isSkipped || isContinued; };
    // With three steps and a start at 0, it advances to 1 and waits, advances to 2 and waits, and
    // then 2 + 1 < 3 fails and the comic is over. A skip during the intro passes over the loop
    // altogether.
    while (!isSkipped && comic.Pages->CurrentStep() + 1 < comic.Pages->StepCount()) {
        // The event belongs to the page that is being left. Step 1 takes entry 0 and step 4 entry
        // 3; step 0 and those above 4 send none.
        if (const int page = comic.Pages->CurrentStep(); page >= 1 && page <= 4)
            Track(PAGE_EVENTS[page - 1]);
        comic.Pages->Advance();
        comic.BtnContinue->Owner()->SetActive(true);
        // Reset before each wait, or a single press would run through all the pages that are left.
        isContinued = false;
        co_await Engine::Until{isRead};
    }
    if (isSkipped)
        Track("comics_skip");
    // The buttons go with the scene, so the handlers are removed first; the comic must not be used
    // after the unload.
    subscriptions.Clear();
    Engine::Gyro().Enabled = false;
    Track("tutor_5_1_last_page");
    ResourceSystem::Instance()->UnloadLevel(Game::Constants::COMIX_SCENE_NAME);
    _services.TutorialModule().RememberComic();

    Track("tutor_5_2");
    // Readers and skippers both get here, and the window stays until this message is closed.
    LocalView()->ObjTutorialComplete->SetActive(true);
    co_await Pressed(*LocalView()->BtnTutorialCompleteClose);
    Track("tutor_5_3");
    WindowsPool::Instance().HideWindow(shared_from_this());
}

// --- The first match

Engine::Routine MetaTutorialWindowController::LeadToMatch()
{
    // Nothing may be touched until the play button is there to be lit up.
    Mask().BlockInputs();
    co_await TapWhenThere([this] { return _metaMenuHolder.GetPlayButton(); });
    std::shared_ptr<RoomMenuController> rooms;
    co_await Opened(rooms);
    co_await TapWhenThere([&rooms] { return rooms->GetCurrentRoomPlayButton(); });
    // The second tap has opened the way to the match, so the window can go. The stage remains
    // active until a later call finds that the player has played.
    EndLesson();
}

// --- The first box

Engine::Routine MetaTutorialWindowController::LeadToChest()
{
    Mask().BlockInputs();
    const auto hasChest = [this] { return !_services.PlayerData().WinChestList().Get().empty(); };
    const auto isSettled = [this, &hasChest] { return hasChest() || _services.TutorialModule().IsChestRefused(); };
    // The box may still be on its way after the match. The wait ends when it comes or is refused;
    // a player with a history does not wait.
    if (!HasPlayed())
        co_await Engine::Until{isSettled};

    ChestMMCell* cell = _metaMenuHolder.GetChestMMCell(0);
    // Asked again after the wait, since a refusal leaves no box. Then the lesson ends without a
    // word, and EndLesson completes the stage.
    if (!HasPlayed() && hasChest() && cell && cell->WinChest()) {
        Rectangle& slot = Rectangle::Of(*cell->Owner());
        // A box that is already being unlocked skips the window and goes straight to the
        // countdown.
        if (cell->WinChest()->State == WinChestState::Locked) {
            co_await Tap(slot, {.Text = "MainMenuHeresYourReward"});
            Track("tutor_7_1");
            std::shared_ptr<ShopBuyWindowController> box;
            co_await Opened(box);
            co_await TapWhenThere([&box] { return box->BtnStartUnlocking(); }, {.Text = "MainMenuLetsSeeWhatsInside"});
            // Waits for the new state as well as for the closed window, because the opening date
            // is read next.
            const auto isUnlocking = [&box, cell] {
                return !box->IsActive() && cell->WinChest() && cell->WinChest()->State == WinChestState::UnlockStarted;
            };
            co_await Engine::Until{isUnlocking};
            Track("tutor_7_2");
        }
        // With an opening date of 1000 and a clock at 985, the slot stays locked for 15 seconds. A
        // date that has passed or is not set gives a negative number, which becomes 0 below.
        const auto left = cell->WinChest()->OpenDate().value_or(0) - Engine::Clock::UnixSeconds();
        const auto onUnlocked = [this] {
            Mask().UpdateTooltip(Client::Localization::GetTranslation("MainMenuCollect"));
        };
        // Subscribed before the tap is awaited, so that a delay of 0 cannot unlock the slot
        // unheard.
        _subscriptions.Add(Mask().OnInteractionUnlocked, onUnlocked);
        co_await Tap(slot, {.Text = "MainMenuHoldOn", .UnlockDelay = static_cast<float>(std::max<int64_t>(left, 0))});
        Track("tutor_7_3");
    }
    EndLesson();
}

// --- Spin

Engine::Routine MetaTutorialWindowController::OfferSpinLesson()
{
    LocalView()->ObjSpinTutorial->SetActive(true);
    co_await Pressed(*LocalView()->BtnTrySpin);
    // The window is not hidden and the stage not completed here; both are left to what follows the
    // event.
    OnSpinLesson.Raise();
}

} // namespace UISystem

/*
 * Chooses what the menu shows for the current tutorial stage: a lesson window, the first chest or
 * an ad offer. TryShow is the entry and is called again when a step ends, so the stage in
 * TutorialModule decides how the sequence continues. Steps are chained by After, which runs an
 * action once a window is hidden, by a delay after the first chest, and by inventory updates while
 * the spin ball is awaited.
 */
#include "app/states/MenuTutorial.h"

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/tutorial/TutorialModule.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "integrations/NotificationIntegration.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/arsenal/RewardQueue.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/menu/MetaMenuHolder.h"
#include "screens/menu/UnitMainMenuAnimator.h"
#include "screens/shop/TutorialAdOfferController.h"
#include "tutorial/MetaTutorialWindowController.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;
using Shared::Messages::CurrencyType;
using Tutorial::TutorialStage;

namespace Client::CoreLoop {

MenuTutorial::MenuTutorial(CoreServices& services, MetaMenuHolder& menu, UnitMainMenuAnimator* bowler)
    : _services(services)
    , _menu(menu)
    , _bowler(bowler)
{
}

MenuTutorial::~MenuTutorial()
{
    // The inventory outlives this object's wait for the ball, so the subscription is removed here,
    // and a blocker still shown is taken away.
    _services.PlayerData().PlayerInventory().OnInventoryUpdated.RemoveByTarget(this);
    BlockTouches(false);
}

bool MenuTutorial::TryShow()
{
    switch (_services.TutorialModule().CurrentTutorialStage()) {
    case TutorialStage::Third:
        if (_bowler)
            _bowler->StopTimer();
        // A comic that was already read is not shown again, and the chest opens at once. Otherwise
        // the chest follows when the window is hidden.
        if (_services.TutorialModule().IsComicRead()) {
            ShowFirstChest();
            return true;
        }
        ShowWindow();
        After(*_metaTutorialController, {*this, &MenuTutorial::ShowFirstChest});
        return true;
    case TutorialStage::Fourth:
        return ShowAdOffer();
    case TutorialStage::Fifth:
        ShowWindow();
        return true;
    case TutorialStage::Six:
        // Access to notifications is requested only while the stored flag is not set.
        if (!PlayerStorage::GetBool(Vocabulary::LOCAL_NOTIFICATION_REQUESTED_VALUE)) {
            _services.NotificationIntegration().CheckRecevedNotification();
            _services.NotificationIntegration().RequestNotificationAccess();
        }
        ShowWindow();
        After(*_metaTutorialController, {*this, &MenuTutorial::WaitForSpinBall});
        return true;
    case TutorialStage::Seven:
        // The lesson needs the ball and must not cover an open chest window. In both cases
        // WaitForSpinBall takes over, and nothing is shown by this call.
        if (!HasSpinBall() || WindowsPool::Instance().GetActiveController<ChestOpenWindowController>()) {
            WaitForSpinBall();
            return false;
        }
        ShowSpinLesson();
        return true;
    case TutorialStage::Eight:
        ShowSpinLesson();
        return true;
    default:
        return false;
    }
}

void MenuTutorial::ShowWindow()
{
    _metaTutorialController = std::make_shared<MetaTutorialWindowController>(_services, _menu);
    _metaTutorialController->OnSpinLesson.Add({*this, &MenuTutorial::StartSpinMatch});
    WindowsPool::Instance().ShowWindow(_metaTutorialController, WindowLayer::Blocker);
    // The stage is read at this moment, so a caller that completes a stage has to do so before it
    // calls ShowWindow.
    _metaTutorialController->SetTutorialStage(_services.TutorialModule().CurrentTutorialStage());
}

void MenuTutorial::ShowFirstChest()
{
    const auto chest = ChestOpenHelper::CreateChestCardForCurrency(Tutorial::TutorialModule::FIRST_CHEST_SILVER,
                                                                   CurrencyType::Silver, /*withTempChest=*/true);
    ChestOpenHelper(_services).OpenChest(chest, {.TutorialModule = &_services.TutorialModule()},
                                         {*this, &MenuTutorial::OnFirstChestClosed});
}

void MenuTutorial::OnFirstChestClosed()
{
    constexpr float SILVER_ARRIVES_SECONDS = 1.6f;
    if (_bowler)
        _bowler->PlayCallAnimation();
    // The next lesson darkens the counter, so the silver arrives first.
    BlockTouches(true);
    Director::Instance().StateScheduler().Schedule({*this, &MenuTutorial::ShowAgain}, SILVER_ARRIVES_SECONDS);
}

void MenuTutorial::ShowAgain()
{
    BlockTouches(false);
    TryShow();
}

void MenuTutorial::BlockTouches(bool areBlocked)
{
    // Only a change gets through, so each blocker shown is hidden once, and the destructor can ask
    // for false without hiding a blocker that this object did not show.
    if (std::exchange(_areTouchesBlocked, areBlocked) == areBlocked)
        return;
    if (areBlocked)
        WindowsPool::Instance().ShowTransparentBlocker();
    else
        WindowsPool::Instance().HideTransparentBlocker();
}

bool MenuTutorial::ShowAdOffer()
{
    using enum Shared::Messages::Placements::Configs::PlacementId;
    // This runs either when the offer's window is hidden or at once when there is no window, so
    // the tutorial moves past the stage with or without an offer.
    const auto next = [this] {
        _services.TutorialModule().CompleteStage(TutorialStage::Fourth);
        TryShow();
    };
    const auto window = TutorialAdOfferController::TryShow(
        _services,
        {TutorialItem, TutorialItemInter, Vocabulary::REMOTE_CONFIG_USE_INTER_FOR_TUTOR_AD_OFFER_1_KEY,
         "tutor_ad_offer_show"});
    if (!window) {
        next();
        return false;
    }
    After(*window, next);
    return true;
}

void MenuTutorial::ShowSpinLesson()
{
    // The stage may be Eight already when TryShow leads here, and then there is nothing to
    // complete.
    if (_services.TutorialModule().IsStageActive(TutorialStage::Seven))
        _services.TutorialModule().CompleteStage(TutorialStage::Seven);
    ShowWindow();
}

void MenuTutorial::StartSpinMatch() { _menu.OnMatchStart.Raise(); }

void MenuTutorial::WaitForSpinBall()
{
    auto& inventoryUpdated = _services.PlayerData().PlayerInventory().OnInventoryUpdated;
    // This method is also the handler it adds below. Removing it first keeps one subscription at
    // most, however often the method runs, and leaves none once the ball is owned.
    inventoryUpdated.RemoveByTarget(this);
    // The box that held the ball opens with the same answer, and is seen first.
    if (HasSpinBall())
        _services.RewardQueue().WhenMenuIsFree({*this, &MenuTutorial::ShowSpinLesson});
    else
        inventoryUpdated.Add({*this, &MenuTutorial::WaitForSpinBall});
}

bool MenuTutorial::HasSpinBall() const
{
    return _services.PlayerData().PlayerInventory().IsEntityOwned(Vocabulary::TUTORIAL_SPIN_BALL_ID);
}

void MenuTutorial::After(BaseController& window, Engine::Action<> action)
{
    // There is room for one action, so a second call before the window is hidden replaces the
    // first action.
    _afterWindow = std::move(action);
    window.OnWindowWasHidden.Add({*this, &MenuTutorial::OnWindowHidden});
}

void MenuTutorial::OnWindowHidden(BaseController& window)
{
    window.OnWindowWasHidden.Remove({*this, &MenuTutorial::OnWindowHidden});
    // The action is taken out before it runs, because it may call After for the next window.
    // Clearing the field afterwards would lose that new action.
    const Engine::Action<> next = std::exchange(_afterWindow, {});
    next();
}

} // namespace Client::CoreLoop

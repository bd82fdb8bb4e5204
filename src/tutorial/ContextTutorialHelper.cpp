/*
 * Decides when a lesson begins and carries it on to its offer. The stored condition of a lesson
 * goes from None through Running and AdShow to Completed, which lets a later call take up what was
 * left open. TryShowContextTutorial reads it, Show opens the lesson's window, and OnEnded closes
 * that window and passes on to the offer, after which OnContextTutorialStageEnded is raised. A
 * second way in watches the inventory and the focused window, and tries again when the player
 * comes back from a chest to the menu.
 */
#include "tutorial/ContextTutorialHelper.h"

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/ContextLessons.h"
#include "core/tutorial/TutorialModule.h"
#include "screens/arsenal/ItemCardData.h"
#include "screens/arsenal/RewardQueue.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/menu/MainMenuController.h"
#include "screens/shop/TutorialAdOfferController.h"
#include "tutorial/ContextTutorialController.h"

using namespace UISystem;
using Client::Vocabulary::TUTORIAL_EQUIP_ITEM_ID;
using Client::Vocabulary::TUTORIAL_UPGRADE_BALL_ID;

namespace Tutorial {

namespace {

using Shared::Messages::Placements::Configs::PlacementId;

/// The offer that follows on a lesson.
struct LessonOffer {
    ContextTutorialStage Stage;
    TutorialAdOffer Offer;
};
// The order counts, since TryShowContextTutorial goes from top to bottom and so prefers the ball
// lesson. A stage that can be shown needs a row here, because ShowAdOfferForStage uses the result
// of its search without a check.
constexpr LessonOffer OFFERS[] = {
    {ContextTutorialStage::BallUpgradeAndEquip,
     {PlacementId::TutorialItem2, PlacementId::TutorialItem2Inter,
      Client::Vocabulary::REMOTE_CONFIG_USE_INTER_FOR_TUTOR_AD_OFFER_2_KEY, "tutor_ad_offer2_show"}},
    {ContextTutorialStage::GearEquip,
     {PlacementId::TutorialItem3, PlacementId::TutorialItem3Inter,
      Client::Vocabulary::REMOTE_CONFIG_USE_INTER_FOR_TUTOR_AD_OFFER_3_KEY, "tutor_ad_offer3_show"}},
};

} // namespace

ContextTutorialHelper::ContextTutorialHelper(Client::CoreLoop::CoreServices& services, MetaMenuHolder& metaMenuHolder)
    : _services(services)
    , _metaMenuHolder(metaMenuHolder)
{
    // This subscription has a holder of its own, because it lasts until Clear, while the one for
    // the focus is renewed with each update.
    _inventory.Add(services.PlayerData().PlayerInventory().OnInventoryUpdated,
                   {*this, &ContextTutorialHelper::OnInventoryUpdated});
}

ContextTutorialHelper::~ContextTutorialHelper() { Clear(); }

void ContextTutorialHelper::Clear()
{
    _focus.Clear();
    _inventory.Clear();
    // The member is emptied before the window is hidden, so anything that runs during the hiding
    // finds no current lesson.
    if (const auto window = std::exchange(_contextTutorialController, nullptr))
        WindowsPool::Instance().HideWindow(window);
}

ContextTutorialHelper::Condition ContextTutorialHelper::ConditionOf(ContextTutorialStage stage)
{
    // The stored number is cast without a check, so a value that has no name in the enum can come
    // out; callers have to allow for it.
    return static_cast<Condition>(ContextLessons::StageOf(static_cast<int>(stage)));
}

void ContextTutorialHelper::SetCondition(ContextTutorialStage stage, Condition condition)
{
    ContextLessons::SetStage(static_cast<int>(stage), static_cast<int32_t>(condition));
}

bool ContextTutorialHelper::TryShowContextTutorial()
{
    // The first boxes may hold an item that a lesson is about before the main tutorial is over.
    if (_contextTutorialController || !_services.TutorialModule().IsEnded())
        return false;
    // Lessons already begun are settled before a new one may start. If the ball lesson is at None
    // and the gear lesson at AdShow, the gear offer comes first, even when the ball is ready.
    for (const auto& [stage, offer] : OFFERS)
        switch (ConditionOf(stage)) {
        case Condition::None:
        case Condition::Completed:
            // This leaves the switch and not the loop, so the next lesson is looked at.
            break;
        case Condition::Running:
            Show(stage);
            return false;
        case Condition::AdShow:
            ShowAdOfferForStage(stage);
            return true;
        default:
            return false; // A later version may have stored other conditions.
        }
    for (const auto& [stage, offer] : OFFERS) {
        const bool isBall = stage == ContextTutorialStage::BallUpgradeAndEquip;
        // The condition is tested first, so the readiness checks, which may themselves store
        // Completed, run only for a lesson that has not begun.
        if (ConditionOf(stage) == Condition::None && (isBall ? IsBallReady() : IsGearReady())) {
            // Stored before the window opens, so that a game closed early in the lesson finds it
            // at Running next time.
            SetCondition(stage, Condition::Running);
            Show(stage);
            return true;
        }
    }
    return false;
}

bool ContextTutorialHelper::IsBallReady() const
{
    const auto ball = _services.PlayerData().PlayerInventory().GetInventoryItem(TUTORIAL_UPGRADE_BALL_ID);
    if (!ball || !ball->Entity)
        return false;
    const ItemCardData card(ball->EntityTemplate, ball->Entity);
    // A ball at level 2 or higher has been upgraded without the lesson, which is then closed for
    // good.
    if (card.CurrentLevel > 1) {
        SetCondition(ContextTutorialStage::BallUpgradeAndEquip, Condition::Completed);
        return false;
    }
    const Client::IPlayerData& player = _services.PlayerData();
    // The lesson has the player press the upgrade button, so both the upgrade and its price must
    // be within reach. Otherwise the condition stays at None and a later call asks again.
    return card.IsReadyToUpgrade()
        && card.IsEnoughToUpgrade(player.CurrenrySilver().Get(), player.CurrenryGold().Get());
}

// Gear that is not owned leaves the condition alone, so the lesson can still come. Owned gear is
// ready only while it is new and not worn; once it is worn or no longer new, the lesson counts as
// completed. Without an active preset it counts as not worn.
bool ContextTutorialHelper::IsGearReady() const
{
    const Client::PlayerInventory& inventory = _services.PlayerData().PlayerInventory();
    if (!inventory.IsEntityOwned(TUTORIAL_EQUIP_ITEM_ID))
        return false;
    const auto preset = inventory.ActivePreset();
    const bool isWorn = preset && std::ranges::find(preset->Entities, TUTORIAL_EQUIP_ITEM_ID) != preset->Entities.end();
    if (!isWorn && inventory.IsItemNew(TUTORIAL_EQUIP_ITEM_ID))
        return true;
    SetCondition(ContextTutorialStage::GearEquip, Condition::Completed);
    return false;
}

void ContextTutorialHelper::Show(ContextTutorialStage stage)
{
    _contextTutorialController = std::make_shared<ContextTutorialController>(_services, _metaMenuHolder);
    // The window is shown first, because ShowContextTutorial does nothing without a view. The
    // listener is added before the lesson starts, so its end cannot be missed.
    WindowsPool::Instance().ShowWindow(_contextTutorialController, WindowLayer::Blocker);
    _contextTutorialController->OnContextTutorialEnded.Add({*this, &ContextTutorialHelper::OnEnded});
    _contextTutorialController->ShowContextTutorial(stage);
}

void ContextTutorialHelper::OnEnded(ContextTutorialStage stage)
{
    SetCondition(stage, Condition::AdShow);
    WindowsPool::Instance().HideWindow(std::exchange(_contextTutorialController, nullptr));
    ShowAdOfferForStage(stage);
}

void ContextTutorialHelper::ShowAdOfferForStage(ContextTutorialStage stage)
{
    // Stored before the offer is tried, so the offer gets one attempt, whether or not a window
    // comes of it.
    SetCondition(stage, Condition::Completed);
    const LessonOffer& lesson = *std::ranges::find(OFFERS, stage, &LessonOffer::Stage);
    // The end of the stage is raised either way: when the offer has been hidden, or at once if
    // there is none.
    if (const auto window = TutorialAdOfferController::TryShow(_services, lesson.Offer))
        window->OnWindowWasHidden.Add({*this, &ContextTutorialHelper::OnOfferHidden});
    else
        OnContextTutorialStageEnded.Raise();
}

void ContextTutorialHelper::OnOfferHidden(BaseController& offer)
{
    // The handler takes itself off, so another hiding of the same window would not raise the end
    // twice.
    offer.OnWindowWasHidden.Remove({*this, &ContextTutorialHelper::OnOfferHidden});
    OnContextTutorialStageEnded.Raise();
}

// --- Lessons after a box. It may have brought an item that a lesson waits for, which begins when the player is back in
// the menu

void ContextTutorialHelper::OnInventoryUpdated()
{
    _wasChestOpened = false;
    // Dropping the earlier binding keeps one listener however many updates come in a row.
    _focus.Clear();
    Bind(_focus, WindowsPool::Instance().FocusedWindow(), {*this, &ContextTutorialHelper::OnFocused});
}

void ContextTutorialHelper::OnFocused(const std::shared_ptr<BaseController>& window)
{
    // The order matters: a chest window has to be focused after the update and the main menu after
    // that. An update without a chest starts no lesson this way.
    if (std::dynamic_pointer_cast<ChestOpenWindowController>(window))
        _wasChestOpened = true;
    else if (_wasChestOpened && std::dynamic_pointer_cast<MainMenuController>(window))
        _services.RewardQueue().WhenMenuIsFree({*this, &ContextTutorialHelper::ShowOnHomePage});
}

/// On another page the lesson waits for the next focus of this one.
void ContextTutorialHelper::ShowOnHomePage()
{
    // The player may have moved on while the rewards were shown, so the focus is checked again
    // here.
    if (!std::dynamic_pointer_cast<MainMenuController>(WindowsPool::Instance().FocusedWindow().Get()))
        return;
    // The watch ends whether or not a lesson starts; the next inventory update sets it up again.
    _focus.Clear();
    TryShowContextTutorial();
}

} // namespace Tutorial

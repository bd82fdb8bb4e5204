/*
 * Runs what the player may do on the result window besides going on: the match's chat, videos for
 * silver, and gold for a chest that found no slot. StartOffers ties clicks, advertisement events
 * and balances to their handlers, and UpdateOffers decides anew which buttons are seen when an
 * advertisement loads or a placement changes. A click only asks for a video or sends a request;
 * the reward or the answer comes later as an event, and success leads to Continue. What the later
 * step needs is kept in `_returnedSoft`, set at the start, and `_factor`, set at the click.
 */
#include <algorithm>
#include <cmath>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Progress.h"
#include "core/services/CoreServices.h"
#include "core/services/FailedAnswer.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/ui/Label.h"
#include "foundation/PlayerStorage.h"
#include "foundation/scene/SceneBehaviours.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/NotificationIntegration.h"
#include "model/ads/AdConfigs.h"
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "model/shop/Shop.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/match/chat/InGameEmojiChatModule.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/result/PostGameSilverMultiplier.h"
#include "screens/shop/RealMoneyPopups.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using Client::ConfigLocator;
using Shared::Messages::Configs::BuyInReturnConfig;
using Shared::Messages::RewardLine::UnlockChestWithHardRequest;
using Shared::Messages::RewardLine::UnlockChestWithHardResponse;

namespace UISystem {

using CompletedState = Shared::Messages::MatchCompleted::CompletedState;

namespace {

/// Gives the silver that can be bought back in a room. The answer is 0 for a room that is not listed.
uint64_t FindBuyInReturn(int32_t roomId)
{
    // A missing config also gives 0, and UpdateOffers then hides the defeat offer, as it wants
    // more than 0.
    const auto config = ConfigLocator::BorrowTypedConfig<BuyInReturnConfig>();
    if (!config)
        return 0;
    const auto& items = config->BuyInReturnItems;
    const auto item = std::ranges::find(items, roomId, &Shared::Messages::Configs::BuyInReturnItem::RoomId);
    const uint64_t value = item == items.end() ? 0 : item->ReturnValue;
    return value;
}

} // namespace

// --- The chat goes on

void PostGameController::StartChat()
{
    // The view's chat widgets are set up for every match; only the work on the chat itself is left
    // out when there is none.
    PostGameView& view = *LocalView();
    view.EmojiChatPlayerInput->Init(nullptr);
    view.EmojiChatOutput->Init(view.UserPanelPlayer->EmojiBubbleRoot(), view.UserPanelOpponent->EmojiBubbleRoot());
    // The notifier belongs to the menu button, so OnContinueShown runs when the animator switches
    // that button on, after the result was seen.
    _subscriptions.Add(view.BtnMainMenuStateNotifier->OnGOEnabled, {*this, &PostGameController::OnContinueShown});
    if (!_match.Chat)
        return;
    InGameEmojiChatModule& chat = *_match.Chat;
    chat.SetPlayerInput(*view.EmojiChatPlayerInput);
    chat.Output = *view.EmojiChatOutput;
    chat.Prepare();
    chat.ToPostgameState();
    // Input stays off while the result is played out. OnContinueShown turns it on again.
    chat.SwitchInput(false);
}

/// Starts the players' talk about the result, now that it was seen.
void PostGameController::OnContinueShown()
{
    using Client::Vocabulary::LOCAL_NOTIFICATION_REQUESTED_VALUE;
    // This stands before the chat check, so that a match without a chat can also ask for
    // notifications. Both conditions must hold: the fifth tutorial stage is active and the stored
    // flag is not yet set.
    if (_services.TutorialModule().IsStageActive(Tutorial::TutorialStage::Fifth)
        && !PlayerStorage::GetBool(LOCAL_NOTIFICATION_REQUESTED_VALUE)) {
        _services.NotificationIntegration().CheckRecevedNotification();
        _services.NotificationIntegration().RequestNotificationAccess({});
    }
    if (!_match.Chat)
        return;
    _match.Chat->SwitchInput(true);
    // The server's result may still be on its way when the button appears. The counted scores then
    // decide the state that the chat is told.
    const auto& result = _services.PlayerData().LastMatchData().LastMatchCompleted().Get();
    const Scores scores = CountScores();
    if (_match.Chat->TriggerHelper())
        _match.Chat->TriggerHelper()->OnGameResultShowed(result ? Judge(*result).State : scores.State(), scores.Player,
                                                         scores.Opponent);
}

// --- More silver for a video

void PostGameController::StartOffers()
{
    PostGameView& view = *LocalView();
    const Client::IPlayerData& player = _services.PlayerData();
    // This must be known before UpdateOffers runs below, which compares it with 0.
    _returnedSoft = FindBuyInReturn(player.LastMatchData().LastPlayedRoomId);
    view.LblSilverFromAd->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(_returnedSoft)));
    Bind(_subscriptions, player.CurrenryGold(),
         [label = view.LblCurrencyGold](uint64_t gold) { label->SetText(UIUtils::CurrencyFormat(gold)); });
    Bind(_subscriptions, player.CurrenrySilver(),
         [label = view.LblCurrencySilver](uint64_t silver) { label->SetText(UIUtils::CurrencyFormat(silver)); });

    _subscriptions.Add(view.BtnLoseAd->Command().OnClick, {*this, &PostGameController::OnLoseAdClick});
    _subscriptions.Add(view.BtnUnlockChestNow->Command().OnClick, {*this, &PostGameController::OnUnlockChestClick});
    _subscriptions.Add(view.ObjSilverMultiplier->OnMultiplySilverClick, {*this, &PostGameController::OnMultiplySilver});
    _subscriptions.Add(_services.AdIntegration().AdForPlacementLoaded, {*this, &PostGameController::OnAdLoaded});
    _subscriptions.Add(_services.AdIntegration().AdRewardForPlacementReceived,
                       {*this, &PostGameController::OnAdReward});
    _subscriptions.Add(player.AdPlacementData().OnPlacementUpdated, {*this, &PostGameController::UpdateOffers});
    view.BtnUnlockChestNow->SetAvailable(true);
    // The events above tell only of changes, so the first state of the buttons has to be worked
    // out here.
    UpdateOffers();
}

// Works out all offer buttons from the current state and keeps nothing between calls, so it can be
// called at any time and any number of times. A match has one state, so the offers for a win and
// for a defeat are never seen together. Without a result both are hidden.
void PostGameController::UpdateOffers()
{
    const auto& result = _services.PlayerData().LastMatchData().LastMatchCompleted().Get();
    const auto has = [&](CompletedState state) { return result && result->State == state; };
    const Client::AdIntegration& ads = _services.AdIntegration();
    // Multiplying needs a match that the server answered, a win, and a video that can be offered
    // now.
    const bool canMultiply =
        _match.IsOfServer && has(CompletedState::Win) && ads.CanOfferReward(PlacementId::WinRewardMultipyer);
    PostGameView& view = *LocalView();
    view.ObjSilverMultiplier->Owner()->SetActive(canMultiply);
    // Exactly one of the two menu buttons is active, whichever way `canMultiply` falls.
    view.BtnMainMenuSimplified->Owner()->SetActive(canMultiply);
    view.BtnMainMenu->Owner()->SetActive(!canMultiply);
    view.BtnLoseAd->Owner()->SetActive(has(CompletedState::Loose) && _returnedSoft > 0
                                       && ads.CanOfferReward(PlacementId::SoftPostgame));
}

// Advertisements for other placements change nothing on this window and are passed over.
void PostGameController::OnAdLoaded(PlacementId placement)
{
    if (placement == PlacementId::WinRewardMultipyer || placement == PlacementId::SoftPostgame)
        UpdateOffers();
}

// Takes the segment on which the arrow stopped, 1 to 5, and starts the video for it.
void PostGameController::OnMultiplySilver(int segment)
{
    _services.ClientAnalytic().TrackEvent("postmatch_multiply", {{"postmatch_multiplier_id", segment}});
    const auto config = ConfigLocator::BorrowTypedConfig<Shared::Messages::Configs::AdWinMultiplyersConfig>();
    // The factor is stored before the video starts, because OnAdReward takes it from `_factor` and
    // not from the reward. Without a config, or for a segment that it does not know, the factor is
    // 1 and the silver stays as it was.
    _factor = config ? config->GetMultiplyer(segment).value_or(1.0f) : 1.0f;
    // The doubled braces stand for single ones in the text: segment 3 gives {"MultiplyerId":3}.
    _services.AdIntegration().TryShowRewardedVideo(PlacementId::WinRewardMultipyer,
                                                   Engine::Format("{{\"MultiplyerId\":{0}}}", segment));
}

void PostGameController::OnLoseAdClick(UIButton& /*button*/)
{
    TellOfRoom("ad_soft_return_tap");
    _services.AdIntegration().TryShowRewardedVideo(PlacementId::SoftPostgame);
}

// Comes for every rewarded placement, so it first sorts out which offer was meant. Both offers end
// in Continue, but they leave their silver in different places: a win changes the result's own
// reward, a defeat fills `ReturnedSilver`.
void PostGameController::OnAdReward(PlacementId placement,
                                    const std::shared_ptr<Shared::Messages::Entities::BaseEntity>& /*reward*/)
{
    // The product is rounded to the nearest whole number, halves upwards: 25 silver with a factor
    // of 1.5 is 37.5 and becomes 38. The result is changed in place, so whoever reads it later
    // sees the larger sum.
    if (placement == PlacementId::WinRewardMultipyer) {
        // All of the silver is left to the menu, which lets it fly in.
        if (const auto result = _services.PlayerData().LastMatchData().LastMatchCompleted().Get();
            result && result->Rewards)
            result->Rewards->AddSilver =
                static_cast<uint64_t>(std::llround(static_cast<double>(result->Rewards->AddSilver) * _factor));
        // After this video no other advertisement may follow, unlike after the one for a defeat.
        return Continue(/*shouldSkipInterstitial=*/true, /*isAdWatched=*/true);
    }
    if (placement != PlacementId::SoftPostgame)
        return;
    TellOfRoom("ad_soft_return_rewardreceived");
    _services.PlayerData().LastMatchData().ReturnedSilver = _returnedSoft; // The menu lets the silver fly in.
    Continue(/*shouldSkipInterstitial=*/false, /*isAdWatched=*/true);
}

// --- A chest without a slot, for gold

bool PostGameController::HasNoFreeSlot() const
{
    // The extra chest counts only if it belongs to the latest match: with `ForGameOrder` 42 and 43
    // matches in total it is an old one, and the answer is false. All slots must be taken as well.
    // Any missing piece of data also gives false.
    const Client::IPlayerData& player = _services.PlayerData();
    const auto& extra = player.ExtraWinChest().Get();
    const auto& stats = player.Stats().Get();
    return extra && extra->WinChest && stats && stats->ShortStat
        && extra->ForGameOrder == stats->ShortStat->TotalMatches
        && std::cmp_equal(player.WinChestList().Get().size(), Game::Constants::MAX_WIN_CHEST_SLOT_COUNT);
}

void PostGameController::OnUnlockChestClick(UIButton& /*button*/)
{
    const Client::IPlayerData& player = _services.PlayerData();
    const auto& extra = player.ExtraWinChest().Get();
    const auto& result = player.LastMatchData().LastMatchCompleted().Get();
    // A second click must not send a second request while the first is waiting, and nothing may be
    // bought once the window has moved on.
    if (_unlock.IsWaiting() || _hasContinued || !extra || !extra->WinChest || !result)
        return;
    TellOfRoom("postmatch_unlocknow");

    // A negative price is raised to 0 first, as the cast to an unsigned type would turn it into a
    // huge one.
    const auto price = static_cast<uint64_t>(std::max(extra->WinChest->OpenPrice, 0));
    const uint64_t gold = player.CurrenryGold().Get();
    // With 100 gold and a price of 120 the popup is told of the missing 20. No request is sent,
    // and the button stays available for another try.
    if (gold < price)
        return BuyGoldPopupController::ShowMissing(_services, price - gold);
    const auto request = std::make_shared<UnlockChestWithHardRequest>();
    request->WinChestId = result->WinChestInventoryId;
    _unlock.Send(request);
    // The button comes back in OnChestUnlocked, whatever the answer is.
    LocalView()->BtnUnlockChestNow->SetAvailable(false);
}

void PostGameController::OnChestUnlocked(const std::shared_ptr<UnlockChestWithHardResponse>& response)
{
    // The view may be gone by the time the answer comes. The button is released before the answer
    // is checked, so that the player can try again after a failure.
    if (LocalView())
        LocalView()->BtnUnlockChestNow->SetAvailable(true);
    if (!response || Client::HasFailed(*response)) // There is no answer when the server broke down at the request.
        return;
    // Opening the chest takes a while, and this controller may be gone at its end. The callback
    // therefore holds a Ref and tests it before it continues.
    const auto goOn = [result = Engine::Ref(this)] {
        if (result)
            result->Continue(/*shouldSkipInterstitial=*/false, /*isAdWatched=*/false);
    };
    // Without a reward there is nothing to open, and the way on is taken at once.
    if (!response->Reward)
        return goOn();
    const ChestOpenHelper helper(_services);
    // Here Continue is left to the helper, which is handed `goOn` for it.
    helper.OpenChest(
        ChestOpenHelper::CreateChest(response->Reward),
        {.AnalyticData = helper.ChestAnalytics(response->Reward->TemplateId, "postmatch"), .IsAtResult = true}, goOn);
}

} // namespace UISystem

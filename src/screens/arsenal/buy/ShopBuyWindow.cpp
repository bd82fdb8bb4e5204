/*
 * Runs one window in two roles: it sells an item of the shop, or it shows a won chest that opens
 * by waiting, with gold, or sooner after an ad. Setup stores its arguments and fills the texts,
 * then SwitchState picks the visible buttons by the popup state and starts the countdown. Ticks
 * refresh the time and the price, and a change in the player's chest list repeats the filling and
 * the switching. A purchase leaves the window open for its answer, while starting or paying for an
 * unlock closes it at once. The window must be shown before Setup.
 */
#include "screens/arsenal/buy/ShopBuyWindow.h"

#include <algorithm>
#include <string>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/PlayerInventory.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Format.h"
#include "engine/base/TimeHelper.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundTypes.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/Lookups.h"
#include "model/chests/ChestMessages.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/Templates.h"
#include "model/fame/FameProgress.h"
#include "model/player/PlayerComponents.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/arsenal/buy/ChestStats.h"
#include "screens/system/CountdownText.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "screens/system/UniversalBuyButton.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Client::EntityTemplatesHolder;
using Client::Localization;
using Engine::Text;
using Shared::Messages::CurrencyType;
using Shared::Messages::Placements::Configs::PlacementId;
using namespace Shared::Messages;
using namespace Shared::Messages::RewardLine;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

namespace {

/// The facts that a window tells of any thing, beside its name and picture.
struct Details {
    // Ready to be shown: "x3" for three chests or card packs, the short number form for currency
    // and upgradeable items, and empty for the rest.
    std::string Count;
    std::string SubTitle;
    // Turned off for chests alone, though their Count is filled all the same.
    bool ShowsCount = true;
    // Stays None unless the thing is a pack of silver or gold.
    CurrencyType Reward = CurrencyType::None;
    /// The cards in the thing. The pointer is null for things that hold none.
    const IRandomRarityPack* Cards = nullptr;
    // Goes on to ChestStats::Setup, which takes it from 0 to 1. It has a meaning only when
    // ShowsNewCardChance is set.
    float NewCardChance = 0.0f;
    bool ShowsNewCardChance = false;
};

/// Answers whether a card may come out of which the player has none yet: of an item that is found in this tour, and for
/// which the player is famous enough.
bool HoldsNewCard(const Client::CoreLoop::CoreServices& services, const ChestTemplate& chest, int32_t tour)
{
    const Client::PlayerData& player = services.PlayerData();
    const auto& fame = player.FameInfo().Get();
    // It is enough that one entry of the progress has reached the level. When there is no fame
    // data, the player passes as famous enough, so fame then rules out no item.
    const auto isFamous = [&](int32_t level) {
        return !fame
            || std::ranges::any_of(fame->Progress, [&](const auto& reached) { return reached->FameLevel >= level; });
    };
    // One fitting row of the drop table is enough. A row is passed over when its item can't be
    // found as an upgradeable one or when the chest gives no cards of its rarity. In tour 3, an
    // item with room 4 doesn't count, while one with room 3 does.
    return std::ranges::any_of(chest.RarityDropTable, [&](const auto& drop) {
        const auto item = services.TemplateHolder().GetCastedTemplateById<IUpgradeableEntityTemplate>(drop->EntityId);
        return item && chest.GetCardsCountByRarity(drop->Rarity) > 0 && item->CardRoomTypeId <= tour
            && (item->UnlockCondition != UnlockCondition::Fame || isFamous(item->FameLevel))
            && !player.PlayerInventory().IsEntityOwned(item->Id);
    });
}

Details DetailsOf(const Client::CoreLoop::CoreServices& services, const BaseEntityTemplate& itemTemplate, int32_t count,
                  int32_t roomId)
{
    // The kinds are tried in a fixed order: chest, currency pack, card pack, then the rest. The
    // count set at the start stays for the kinds that don't replace it.
    const EntityTemplatesHolder& templates = services.TemplateHolder();
    Details details;
    details.Count = UIUtils::KiloFormatWithoutSpace(static_cast<float>(count));
    // The id may stand for a group of chests, and the player's last tour decides which chest of it
    // is meant. For anything that is not a chest the result is null.
    const int32_t lastTour = services.PlayerData().LastUnlockerRoomId().Get();
    const auto chest =
        templates.GetCastedTemplateById<ChestTemplate>(templates.GetChestFromGroup(itemTemplate.Id, lastTour));
    const auto* pack = dynamic_cast<const CardPackTemplate*>(&itemTemplate);
    if (chest) {
        if (const auto visual = templates.GetVisualChestData(chest->Id)) {
            // Without visual data the chance stays hidden, but the card counts are still shown.
            details.NewCardChance = visual->NewCardDropChance;
            // Both must agree: the chest's own data allows the chance to be shown, and there is
            // still a card for the player to discover. A roomId below 1 means that no tour was
            // given, so the last one is used.
            details.ShowsNewCardChance =
                visual->NewCardChanceDisplay && HoldsNewCard(services, *chest, roomId >= 1 ? roomId : lastTour);
        }
        details.Count = Engine::Format("x{0}", count);
        // The tour is named only if the caller gave one; the fallback to the last tour above is
        // not shown to the player.
        details.SubTitle = roomId >= 1 ? Localization::Format(Client::Vocabulary::TOUR_LOC_KEY, roomId) : "";
        details.ShowsCount = false;
        // Details doesn't own the cards, so the template has to live on elsewhere for as long as
        // Details is used.
        details.Cards = chest.get();
    } else if (itemTemplate.Type == EntityType::SilverPack || itemTemplate.Type == EntityType::GoldPack) {
        details.Reward = itemTemplate.Type == EntityType::SilverPack ? CurrencyType::Silver : CurrencyType::Gold;
    } else if (pack) {
        details.Count = Engine::Format("x{0}", count);
        details.Cards = pack;
    } else if (!dynamic_cast<const IUpgradeableEntityTemplate*>(&itemTemplate)) {
        // Upgradeable items keep the count from above. What is left, such as a booster, has no
        // count in this window.
        details.Count.clear();
    }
    return details;
}

} // namespace

ShopBuyWindowController::ShopBuyWindowController(Client::CoreLoop::CoreServices& services,
                                                 const MetaMenuObjectProvider* objectProvider)
    : _services(services)
    , _objectProvider(objectProvider)
    , _itemFlowController(std::make_shared<ItemFlowController>())
    , _purchase(services.NetworkLayer(), {*this, &ShopBuyWindowController::OnPurchaseItemResponse})
    , _unlockTimer(Director::Instance().StateScheduler())
    , _winChestConfig(Client::ConfigLocator::GetTypedConfig<Configs::WinChestsConfig>())
{
}

ShopBuyWindowController::~ShopBuyWindowController() = default;

void ShopBuyWindowController::OnWindowDidShow()
{
    ShopBuyWindowView& view = *LocalView();
    const auto onClick = [this](UIButton& button, auto handler) {
        _subscriptions.Add(button.Command().OnClick, [this, handler](UIButton&) { (this->*handler)(); });
    };
    // All clicks go through methods without arguments, so they work on the members that Setup has
    // stored and not on the values of the moment when the window was shown.
    onClick(*view.BuyBtn, &ShopBuyWindowController::OnBuyClick);
    onClick(*view.BtnClose, &ShopBuyWindowController::HideWindow);
    onClick(*view.StartUnlockingBtn, &ShopBuyWindowController::StartUnlockingBtnClick);
    onClick(*view.OpenNowBtn, &ShopBuyWindowController::OpenNowBtnClick);
    onClick(*view.BtnWatchAd, &ShopBuyWindowController::HandleWatchAdClick);
    // The controller may be shown again while an earlier purchase still waits, and then a second
    // one must not be started.
    view.BuyBtn->SetAvailable(!_purchase.IsWaiting());
    _subscriptions.Add(_unlockTimer.Extention.OnTick, {*this, &ShopBuyWindowController::HandleTimerTick});
    // When the countdown ends, the chest no longer needs this window, so it closes by itself.
    _subscriptions.Add(_unlockTimer.OnTimerEnded, [this] { HideWindow(); });
    _unlockTimer.Reset();
    const auto& player = _services.PlayerData();
    // Whether an ad can be offered may change while the window is open, by new placement data or
    // by an ad that has finished loading. Both lead to the same update of the button.
    _subscriptions.Add(player.AdPlacementData().OnPlacementUpdated, {*this, &ShopBuyWindowController::UpdateAdInfo});
    Bind(_subscriptions, player.WinChestList(), [this](const auto&) { OnWinChestListUpdated(); }, /*silent=*/true);
    _subscriptions.Add(_services.AdIntegration().AdForPlacementLoaded, [this](PlacementId placement) {
        if (placement == PlacementId::SkipWinChestTimer)
            UpdateAdInfo();
    });
}

void ShopBuyWindowController::OnWindowWillHide()
{
    // HandleTimerTick uses the view without a check, so no tick may come once the window is gone.
    _unlockTimer.Stop();
    if (ShopBuyWindowView* view = LocalView())
        view->BtnClose->Owner()->SetActive(true); // The tutorial may have hidden the button.
}

// --- What is shown

void ShopBuyWindowController::Setup(const Template& baseEntityTemplate, const BuyData& itemBuyData,
                                    const WinChest& winChest, int32_t appearanceRoomId, PopupState state)
{
    ShopBuyWindowView* view = LocalView();
    if (!view)
        return;
    // The members are set before anything is filled, because the methods below read them and not
    // the arguments.
    _winChest = winChest;
    _currentState = state;
    _itemBuyData = itemBuyData;
    _baseEntityTemplate = baseEntityTemplate;
    view->LblPrice->SetText(itemBuyData ? UIUtils::KiloFormatWithoutSpace(itemBuyData->Price) : "");
    if (itemBuyData)
        ShowCurrency(itemBuyData->CurrencyType, *view->ImgSilver, *view->ImgGold);
    // Without a template the picture, the title and the stats stay as they were.
    if (baseEntityTemplate)
        FillVisual(appearanceRoomId);
    // This has to come before SwitchState. It writes the full unlock time, and the countdown that
    // SwitchState may start then writes the time left into the same label.
    FillWinChest();
    SwitchState();
}

void ShopBuyWindowController::FillVisual(int32_t appearanceRoomId)
{
    ShopBuyWindowView& view = *LocalView();
    // The look follows the player's last tour, while the details below take the tour in which the
    // thing appeared.
    const Client::ItemLook look =
        _services.TemplateHolder().GetLook(*_baseEntityTemplate, _services.PlayerData().LastUnlockerRoomId().Get());
    // A won chest may come without an offer, and then it counts as one piece.
    const Details details =
        DetailsOf(_services, *_baseEntityTemplate, _itemBuyData ? _itemBuyData->Count : 1, appearanceRoomId);
    view.Title->SetText(Localization::GetTranslation(look.Name));
    // The stats are hidden for things that hold no cards, as the window may have shown a chest
    // before.
    view.Stats->Owner()->SetActive(details.Cards != nullptr);
    if (details.Cards)
        view.Stats->Setup(details.Cards->GetTotalCardCount(), details.NewCardChance,
                          details.Cards->GetCardsCountByRarity(EntityRarity::Rare),
                          details.Cards->GetCardsCountByRarity(EntityRarity::Epic),
                          details.Cards->GetCardsCountByRarity(EntityRarity::Legendary), details.ShowsNewCardChance);
    view.ShopItemCell->Owner()->SetActive(true);
    view.ShopItemCell->ApplyCellColor(Client::HSVSettings::Default);
    view.ShopItemCell->Setup({
        .ItemId = _baseEntityTemplate->Id,
        .Title = look.Name,
        .SubTitle = details.SubTitle,
        .Icon = LoadItemSprite(look.IconPath),
        .Count = details.Count,
        .ShowsCount = details.ShowsCount,
        .Reward = details.Reward,
    });
}

void ShopBuyWindowController::FillWinChest()
{
    if (!_winChest)
        return;
    ShowUnlockPrice();
    // A timer that never runs, built only so that the full time gets the same format as the
    // countdown. A chest with no unlock time gets an empty text.
    GameTimerExtention whole;
    whole.Setup(0.0f, static_cast<float>(_winChest->UnlockTimeInSeconds));
    LocalView()->UnlockTimerTxt->SetText(_winChest->UnlockTimeInSeconds > 0 ? CountdownText::Short(whole) : "");
}

void ShopBuyWindowController::ShowUnlockPrice()
{
    // The price depends on the present time, so it is worked out anew at each call. The chest must
    // be set; FillWinChest checks that before it calls.
    const uint64_t price = _winChest->GetUnlockPrice(TimeHelper::UnixNow());
    LocalView()->OpenNowPriceTxt->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(price)));
}

void ShopBuyWindowController::SwitchState()
{
    using enum PopupState;
    // With None, the buttons and a running countdown are left as they are.
    if (_currentState == None)
        return;
    ShopBuyWindowView& view = *LocalView();
    // Some parts are widgets that sit on a scene object, others are scene objects themselves. The
    // choice is made at compile time, so one call serves both.
    const auto show = [](auto& part, bool isShown) {
        if constexpr (requires { part->Owner(); })
            part->Owner()->SetActive(isShown);
        else
            part->SetActive(isShown);
    };
    // This relies on the order of PopupState: every value from MainMenuChestReadyToStart on is
    // taken for a won chest. A new state has to be placed on the right side of it.
    const bool isWon = _currentState >= MainMenuChestReadyToStart;
    // In this stage of the tutorial, opening with gold and closing are taken away, so that
    // starting the unlock is the one button left.
    const bool isLearning = _currentState == MainMenuChestReadyToStart
        && _services.TutorialModule().IsStageActive(Tutorial::TutorialStage::Six);
    show(view.UnlockPanel, isWon);
    // The still timer is the default for every state. It gives way to the running one further
    // down, and only when there is a date to count to.
    show(view.ImgTimerStatic, true);
    show(view.TimerRunning, false);
    show(view.AlreadyInProgressBtn, _currentState == MainMenuChestLocked);
    show(view.StartUnlockingBtn, _currentState == MainMenuChestReadyToStart);
    show(view.OpenNowBtn, isWon && !isLearning);
    view.OpenNowBtn->SetEnable(!isLearning);
    show(view.BtnClose, !isLearning);
    show(view.BuyBtn, _currentState == ShopChestBuy);
    // Hidden first for all states; UpdateAdInfo may bring it back for a chest in progress.
    show(view.BtnWatchAd, false);
    // Stops the countdown of the former state or chest, which would otherwise go on and close the
    // window at its end.
    _unlockTimer.Reset();
    if (_currentState != MainMenuChestInProgress)
        return;
    UpdateAdInfo();
    // The timer gets the difference in seconds: a chest that opens at 1000 when it is now 910
    // counts down from 90. Without a date, the still timer remains.
    const auto openDate = _winChest ? _winChest->OpenDate() : std::nullopt;
    if (!openDate)
        return;
    show(view.ImgTimerStatic, false);
    show(view.TimerRunning, true);
    // When the time has run out already, the timer has to end in the next frame, and not never.
    _unlockTimer.StartInRealTime(std::max(static_cast<float>(*openDate - TimeHelper::UnixNow()), 0.01f));
}

void ShopBuyWindowController::UpdateAdInfo()
{
    // The events that lead here come in any state, but the button belongs only to a chest in
    // progress. In other states SwitchState has hidden it, and it must stay so.
    if (_currentState == PopupState::MainMenuChestInProgress)
        LocalView()->BtnWatchAd->Owner()->SetActive(
            _services.AdIntegration().CanOfferReward(PlacementId::SkipWinChestTimer));
}

void ShopBuyWindowController::HandleTimerTick()
{
    ShopBuyWindowView& view = *LocalView();
    const GameTimerExtention& left = _unlockTimer.Extention;
    view.UnlockTimerTxt->SetText(CountdownText::Short(left));
    // ShowUnlockPrice needs a chest, and the timer is started only for a chest that has an opening
    // date.
    ShowUnlockPrice(); // The price falls with the time that is left.
    // Near the end, an ad is no longer offered. With a limit of 5 minutes, the button stays at 5
    // and goes at 4. It is hidden at every tick, since UpdateAdInfo may show it again in between.
    if (left.HoursLeft < 1 && _winChestConfig && left.MinutesLeft < _winChestConfig->UnskippableTimeInMinutes)
        view.BtnWatchAd->Owner()->SetActive(false);
}

void ShopBuyWindowController::OnWinChestListUpdated()
{
    if (!_winChest)
        return;
    // The list brings new data for the chest, which is matched by its id. If the chest is no
    // longer in the list, the window keeps what it shows.
    const WinChest changed =
        FindBy(_services.PlayerData().WinChestList().Get(), &Shared::Messages::WinChest::Id, _winChest->Id);
    if (!changed)
        return;
    // The reward of an ad is recognised by the drop in the unlock time since the click on the ad
    // button. With a skip of 30 minutes, going from 7200 to 5400 seconds is a drop of 1800 and is
    // reported, while a smaller one is not.
    if (_winChestConfig
        && _winChestConfig->SkipTimeInMinutes * 60 <= _winChestUnlockTimeBeforeAd - changed->UnlockTimeInSeconds)
        _services.ClientAnalytic().TrackEvent("win_chest_ad_rewardreceived", AboutChest());
    _winChest = changed;
    // The popup state is unchanged, so SwitchState shows the same buttons again, and for a chest
    // in progress it starts the countdown with the new opening date.
    _unlockTimer.Reset();
    FillWinChest();
    SwitchState();
}

// --- In the shop

void ShopBuyWindowController::OnBuyClick()
{
    // The button is locked only when TryPurchase returns true. OnPurchaseItemResponse unlocks it
    // again.
    if (_baseEntityTemplate && _itemBuyData
        && TryPurchase(_services, _baseEntityTemplate->Id, _itemBuyData->CurrencyType, _itemBuyData->Price,
                       OnNotEnoughCurrency, _purchase))
        LocalView()->BuyBtn->SetAvailable(false);
}

void ShopBuyWindowController::OnPurchaseItemResponse(const std::shared_ptr<PurchaseItemResponse>& response)
{
    // The window may have been closed during the wait. The button is unlocked before the checks
    // for failure, so that an error doesn't leave it locked.
    if (LocalView())
        LocalView()->BuyBtn->SetAvailable(true);
    if (!response || response->Error || !_baseEntityTemplate)
        return;
    _services.ClientAnalytic().TrackEvent(
        "shop_buy_success",
        {{"item_id", _baseEntityTemplate->Id.Str()}, {"hard_spent", _itemBuyData ? _itemBuyData->Price : uint64_t{0}}});
    // The coins follow what was really received and not what was asked for. If the answer holds no
    // entity, both casts give null and nothing flies.
    const BaseEntity* bought = response->Entity.get();
    if (dynamic_cast<const SilverPackItem*>(bought))
        PlayCoins(/*isGold=*/false);
    else if (dynamic_cast<const GoldPackItem*>(bought))
        PlayCoins(/*isGold=*/true);
}

void ShopBuyWindowController::PlayCoins(bool isGold)
{
    // The flight starts at the item cell of this window, so the window must still be open. Without
    // a provider there is no place to fly to.
    if (!_objectProvider || !IsActive())
        return;
    const auto& target = isGold ? _objectProvider->GoldCoinRoot : _objectProvider->SilverCoinRoot;
    if (!target)
        return;
    using FlowType = ItemFlowController::FlowType;
    // The window of the flow has to be shown before Play, and it goes on the same layer as this
    // one.
    WindowsPool::Instance().ShowWindow(_itemFlowController, Layer());
    _itemFlowController->Play(LocalView()->ShopItemCell->Owner(), target->Owner(),
                              isGold ? FlowType::Gold : FlowType::Silver, SoundTypes::None);
}

// --- A chest that was won

Client::AnalyticParameters ShopBuyWindowController::AboutChest() const
{
    return {{"chest_template_id", _winChest->RewardTemplateId.Str()}};
}

template <class Request>
void ShopBuyWindowController::SendForChest()
{
    // Serves any request that has a WinChestId. The callers have checked that there is a chest.
    const auto request = std::make_shared<Request>();
    request->WinChestId = _winChest->Id;
    _services.NetworkLayer().Send(request);
}

void ShopBuyWindowController::StartUnlockingBtnClick()
{
    if (!_winChest)
        return;
    _services.ClientAnalytic().TrackFirstSteps("win_chest_start_unlocking", AboutChest());
    SendForChest<StartWinChestUnlockRequest>();
    // Asked for after the start request, so that the list can already hold the chest with its
    // unlock begun.
    _services.NetworkLayer().Ask<GetWinChestsRequest>();
    // The event gets its own copy of the pointer, so a handler that changes _winChest through
    // Setup doesn't change what it was given.
    OnChestWillInProgress.Raise(WinChest(_winChest));
    HideWindow();
}

void ShopBuyWindowController::OpenNowBtnClick()
{
    if (!_winChest)
        return;
    _services.ClientAnalytic().TrackEvent("win_chest_open_now", AboutChest());
    // Worked out at the click, as the price on the label may be a moment old.
    const uint64_t price = _winChest->GetUnlockPrice(TimeHelper::UnixNow());
    const uint64_t gold = _services.PlayerData().CurrenryGold().Get();
    // The event tells how much is missing: with 30 gold and a price of 50 it is 20. The check also
    // keeps the unsigned difference from wrapping round. Gold equal to the price is enough.
    if (gold < price) {
        OnNotEnoughCurrency.Raise(CurrencyType::Gold, price - gold);
        return;
    }
    // The first event counts clicks, this one only those that the player could pay for, together
    // with the price.
    Client::AnalyticParameters about = AboutChest();
    about.Set("hard_spent", price);
    _services.ClientAnalytic().TrackEvent("win_chest_open_now_success", about);
    SendForChest<UnlockChestWithHardRequest>();
    OnChestWillOpen.Raise(WinChest(_winChest));
    HideWindow();
}

void ShopBuyWindowController::HandleWatchAdClick()
{
    if (!_winChest)
        return;
    // Remembered so that OnWinChestListUpdated can tell how much time the ad has saved. It must be
    // taken before the video, while _winChest still has the old time.
    _winChestUnlockTimeBeforeAd = _winChest->UnlockTimeInSeconds;
    _services.ClientAnalytic().TrackEvent("win_chest_ad_skip", AboutChest());
    _services.AdIntegration().TryShowRewardedVideo(PlacementId::SkipWinChestTimer);
}

} // namespace UISystem

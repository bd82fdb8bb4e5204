#include "screens/match/rooms/PrepareMatchController.h"

#include <algorithm>
#include <string>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/constants/Player.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "foundation/Settings.h"
#include "foundation/Vibration.h"
#include "foundation/sound/SoundBehaviour.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "model/entities/TemplateConfigs.h"
#include "model/match/MatchMessages.h"
#include "model/match/Rooms.h"
#include "model/match/ShortPlayerData.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ConsumableLook.h"
#include "screens/arsenal/RewardQueue.h"
#include "screens/match/rooms/PrepareMatchParts.h"
#include "screens/profile/PlayerProfileDataProvider.h"
#include "screens/system/BaseAlertWindowController.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages;
using Client::ConfigLocator;

namespace UISystem {

namespace {

constexpr float WAITING_TIME_SPREAD = 1.5f; ///< seconds
constexpr float REVEAL_SECONDS = 5.0f;
constexpr float TUTORIAL_REVEAL_SECONDS = 4.0f;

void ShowAvatar(Engine::Image& image, const Engine::Text& avatarId)
{
    image.SetSprite(Client::LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarTexture(avatarId));
}

} // namespace

bool PrepareMatchController::IsTutorialMatch() const
{
    const Tutorial::TutorialModule& tutorial = _services.TutorialModule();
    return tutorial.IsLesson() || tutorial.IsStageActive(Tutorial::TutorialStage::Fifth);
}

void PrepareMatchController::OnWindowDidShow()
{
    _matchRequestId = _purchaseRequestId = std::nullopt;
    _isOpponentFound = _isConsumableBuyInProgress = _consumablePurchased = false;
    _noRewards = _services.RewardQueue().Hold();
    PrepareMatchView& view = *LocalView();
    _subscriptions.Add(_tipsUtil.NewTipChoosen, {*this, &PrepareMatchController::NewTipChoosen});
    _tipsUtil.StartTips();
    _subscriptions.Add(view._cancelButton->Command().OnClick, {*this, &PrepareMatchController::HandleCancelClick});
    view._cancelButton->Owner()->SetActive(false);
    view._animator->SetTrigger("Intro");
    // The sound plays until somebody is found.
    view._soundBehaviour->Play(SoundTypes::PrematchOpponentSearch, /*loop=*/true);

    const auto rooms = ConfigLocator::BorrowTypedConfig<Configs::RoomsConfig>();
    if (const auto room = rooms ? rooms->GetRoomData(SelectedRoomId) : nullptr)
        view._prizeBonusText->SetText(UIUtils::CurrencyFormat(static_cast<uint64_t>(std::max(room->WinSilver, 0))));

    Network::NetworkLayer& network = _services.NetworkLayer();
    network.RegisterHandler<StartMatchResponse>({*this, &PrepareMatchController::OnMatchFoundResponse});
    network.RegisterHandler<PurchaseItemResponse>({*this, &PrepareMatchController::OnPurchaseItemResponse});
    network.RegisterHandler<ErrorResponse>({*this, &PrepareMatchController::OnErrorResponse});
    const float waiting = IsTutorialMatch() ? TUTORIAL_FAKE_WAITING_TIME : FAKE_WAITING_TIME;
    Director::Instance().StateScheduler().Schedule(
        {*this, &PrepareMatchController::RequestServerMatch},
        Engine::Random::Shared().Range(waiting, waiting + WAITING_TIME_SPREAD));

    const auto& player = _services.PlayerData();
    view._playerRating->SetText(std::to_string(player.Rating().Get()));
    ShowAvatar(*view._playerAvatar, player.AvatarID().Get());
    view._playerNick->Setup(player.Nick().Get(), player.IsPremiumAcive().Get());

    TrackOpening();
    _services.ClientAnalytic().TrackAdjustEvent("level_start", {{"level_line", std::to_string(SelectedRoomId)}});
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::MatchLoading, /*force=*/true);

    SetupConsumables();
    _subscriptions.Add(view._consumables->OnBuyBtnClicked, {*this, &PrepareMatchController::OnConsumablesBuy});
}

void PrepareMatchController::OnWindowWillHide()
{
    _noRewards.reset();
    if (PrepareMatchView* view = LocalView())
        view->_soundBehaviour->Stop();
    _tipsUtil.StopTips();
    _services.NetworkLayer().UnRegisterAllHandlers(this);
    Director::Instance().StateScheduler().Unschedule({*this, &PrepareMatchController::RequestServerMatch});
}

void PrepareMatchController::TrackOpening() const
{
    Client::ClientAnalytic& analytic = _services.ClientAnalytic();
    if (!analytic.Helper || !Client::ClientAnalyticHelper::NeedTrackEventForValue(analytic.Helper->GetTotalGames()))
        return;
    Client::AnalyticParameters parameters = Client::ClientAnalyticHelper::PlayerStats(_services.PlayerData());
    parameters.Set("room_id", SelectedRoomId);
    parameters.Set("booster_count", _services.PlayerData().ConsumablesData().GetAnalyticConsumablesCount());
    analytic.TrackEvent("prematch", parameters);
}

// --- Boosters

void PrepareMatchController::SetupConsumables()
{
    const Client::IPlayerData& player = _services.PlayerData();
    PrepareMatchConsumables& offer = *LocalView()->_consumables;
    offer.Owner()->SetActive(player.LastUnlockerRoomId().Get() > 1);
    const auto config = ConfigLocator::BorrowTypedConfig<Configs::ConsumableBoostersConfig>();
    PrepareMatchConsumables::Cards cards;
    if (config) {
        auto items = config->ConsumablePrematch;
        std::ranges::stable_sort(items, {}, &Configs::ConsumablePrematchItem::Order);
        for (const auto& item : items) {
            const auto pack = _services.TemplateHolder().GetTemplateById(item->Id);
            const auto type = pack ? ConsumableTypeOf(*pack) : std::nullopt;
            if (!type || player.ConsumablesData().HasConsumableForType(*type))
                continue;
            auto price = std::make_shared<ItemCardData::BuyData>();
            price->CurrencyType = item->GoldCost > 0 ? CurrencyType::Gold : CurrencyType::Silver;
            price->Price = static_cast<uint64_t>(std::max(item->GoldCost, 0));
            auto card = std::make_shared<ItemCardData>(pack, nullptr, "", false, false, std::move(price));
            if (CanBuyConsumable(*card))
                cards.push_back(std::move(card));
        }
    }
    LocalView()->_crowd->SetActive(cards.empty() || !offer.Owner()->IsActive());
    offer.Setup(std::move(cards));
}

bool PrepareMatchController::CanBuyConsumable(const ItemCardData& card) const
{
    const Client::IPlayerData& player = _services.PlayerData();
    const bool isGold = card.ItemBuyData->CurrencyType == CurrencyType::Gold;
    const uint64_t wallet = isGold ? player.CurrenryGold().Get() : player.CurrenrySilver().Get();
    return card.ItemBuyData->Price <= wallet;
}

void PrepareMatchController::OnConsumablesBuy(const ItemCardData& card)
{
    _services.ClientAnalytic().TrackEvent("prematch_booster_tap",
                                          {{"item_id", card.Template->Id.Str()}, {"room_id", SelectedRoomId}});
    if (!CanBuyConsumable(card))
        return;
    _isConsumableBuyInProgress = true;
    const auto request = std::make_shared<PurchaseItemRequest>();
    request->ShopItemId = card.Template->Id;
    _services.NetworkLayer().Send(request);
    _purchaseRequestId = request->RequestId;
}

void PrepareMatchController::OnPurchaseItemResponse(const std::shared_ptr<PurchaseItemResponse>& response)
{
    if (response->RequestId != _purchaseRequestId)
        return; // The player has just bought it in the shop.
    _isConsumableBuyInProgress = false;
    _consumablePurchased |= !response->Error;
}

// --- The opponent

void PrepareMatchController::RequestServerMatch()
{
    constexpr float RETRY_SECONDS = 0.3f;
    if (_isConsumableBuyInProgress) {
        Director::Instance().StateScheduler().Schedule({*this, &PrepareMatchController::RequestServerMatch},
                                                       RETRY_SECONDS);
        return;
    }
    const auto request = std::make_shared<StartMatchRequest>();
    request->RoomID = SelectedRoomId;
    request->ControlType = Settings::ControlType().Get();
    _services.NetworkLayer().Send(request);
    _matchRequestId = request->RequestId;
}

void PrepareMatchController::HandleCancelClick(UIButton& /*button*/)
{
    Director::Instance().StateScheduler().Unschedule({*this, &PrepareMatchController::RequestServerMatch});
    const bool isAsked = _matchRequestId.has_value();
    CancelMatch();
    if (isAsked)
        _services.NetworkLayer().RegisterHandler<StartMatchResponse>({*this, &PrepareMatchController::OnLateResponse});
}

void PrepareMatchController::CancelMatch()
{
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::MatchLoading);
    OnCancelMatch.Raise();
}

/// Takes a match that the server has begun although the player did not want to wait any longer. The stake is paid
/// already.
void PrepareMatchController::OnLateResponse(const std::shared_ptr<StartMatchResponse>& response)
{
    _services.NetworkLayer().UnRegisterAllHandlers(this);
    if (response->Error || !response->OpponentPlayerData)
        return;
    WindowsPool::Instance().ShowWindow(shared_from_this(), WindowLayer::High);
    OnMatchFoundResponse(response);
}

void PrepareMatchController::OnMatchFoundResponse(const std::shared_ptr<StartMatchResponse>& response)
{
    Logger::Global().LogInfo("{0}", *response);
    PrepareMatchView* view = LocalView();
    const auto& opponent = response->OpponentPlayerData;
    if (std::exchange(_isOpponentFound, true))
        return;
    if (response->Error || !opponent || !view) {
        Logger::Global().LogError("No opponent was found for room {0}", SelectedRoomId);
        CancelMatch();
        return ShowNoOpponent();
    }
    // This may be the answer to a request from an earlier showing, which the player cancelled.
    Director::Instance().StateScheduler().Unschedule({*this, &PrepareMatchController::RequestServerMatch});
    view->_opponentRating->SetText(std::to_string(opponent->Rating));
    view->_opponentNick->Setup(Game::Constants::NickOrDefault(opponent->Nick), opponent->PaidRewardLineUnlocked);
    ShowAvatar(*view->_opponentAvatar, opponent->Avatar);
    ShowStats(*opponent);
    const bool isTutorial = IsTutorialMatch();
    ShowOpponentFind(isTutorial);
    Director::Instance().StateScheduler().Schedule({*this, &PrepareMatchController::RaiseMatchFound},
                                                   isTutorial ? TUTORIAL_REVEAL_SECONDS : REVEAL_SECONDS);
}

/// When the server breaks down at a request, it sends this general answer.
void PrepareMatchController::OnErrorResponse(const std::shared_ptr<ErrorResponse>& response)
{
    if (response->RequestId == _matchRequestId)
        OnMatchFoundResponse(std::make_shared<StartMatchResponse>());
    else if (response->RequestId == _purchaseRequestId)
        _isConsumableBuyInProgress = false;
}

void PrepareMatchController::ShowStats(const ShortPlayerData& opponent)
{
    // The players' stats are those of their profiles, which make up what an old record lacks.
    Client::PlayerProfileDataProvider own(_services.PlayerData()), others(_services.PlayerData());
    own.Setup(_services.PlayerData().PlayerId().Get());
    others.Setup(opponent);
    const auto valuesOf = [](const Client::PlayerProfileData& profile) {
        return PrepareMatchStats::Values{static_cast<float>(profile.PlayerStats->WinRate), profile.EquipRate,
                                         static_cast<float>(profile.Charisma)};
    };
    LocalView()->_playersStats->Setup(valuesOf(own.Profile()), valuesOf(others.Profile()));
}

void PrepareMatchController::ShowOpponentFind(bool isTutorial)
{
    PrepareMatchView& view = *LocalView();
    view._animator->SetTrigger(isTutorial ? "MatchFoundTutorial" : "MatchFound");
    view._soundBehaviour->Play(SoundTypes::PrematchOpponentFound);
    Vibration::Taptic(Engine::HapticPreset::HeavyImpact);
    if (!_consumablePurchased)
        view._consumables->DisableCells();
}

void PrepareMatchController::ShowNoOpponent()
{
    _noOpponentAlert =
        std::make_shared<BaseAlertWindowController>(Client::Localization::GetTranslation("PrematchNobodyTitle"),
                                                    Client::Localization::GetTranslation("PrematchNobody"));
    _noOpponentAlert->AddButton(BaseAlertWindowController::HSVButtonType::Green,
                                Client::Localization::GetTranslation("ButtonOk"),
                                [this] { WindowsPool::Instance().HideWindow(_noOpponentAlert); });
    WindowsPool::Instance().ShowWindow(_noOpponentAlert, WindowLayer::Blocker);
}

void PrepareMatchController::NewTipChoosen(const char* tip)
{
    if (PrepareMatchView* view = LocalView())
        view->_tipsText->SetText(tip);
}

} // namespace UISystem

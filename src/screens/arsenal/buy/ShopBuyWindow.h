#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "foundation/GameTimer.h"
#include "integrations/AnalyticParameters.h"
#include "model/chests/WinChests.h"
#include "screens/arsenal/ItemCardData.h"
#include "screens/arsenal/buy/TryPurchase.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}
namespace Shared::Messages {
struct PurchaseItemResponse;
}

namespace UISystem {

class ChestStats;
class ItemFlowController;
class ShopItemCell;
class UIButton;
struct MetaMenuObjectProvider;

class ShopBuyWindowView final : public BaseView {
public:
    Engine::Ref<Engine::Label> Title;
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<UIButton> BuyBtn;
    Engine::Ref<UISystem::ShopItemCell> ShopItemCell;
    Engine::Ref<ChestStats> Stats;
    Engine::Ref<Engine::SceneObject> ImgGold;
    Engine::Ref<Engine::SceneObject> ImgSilver;
    Engine::Ref<Engine::Label> LblPrice;
    Engine::Ref<UIButton> OpenNowBtn;
    Engine::Ref<UIButton> StartUnlockingBtn;
    Engine::Ref<UIButton> AlreadyInProgressBtn;
    Engine::Ref<Engine::Label> OpenNowPriceTxt;
    Engine::Ref<Engine::Label> UnlockTimerTxt;
    Engine::Ref<Engine::SceneObject> UnlockPanel; ///< The panel with everything about a chest that was won.
    Engine::Ref<UIButton> BtnWatchAd;
    Engine::Ref<Engine::SceneObject> ImgTimerStatic;
    Engine::Ref<Engine::SceneObject> TimerRunning;

    FIELDS(FIELDS_OF(BaseView), FIELD(Title), FIELD(BtnClose), FIELD(BuyBtn), FIELD(ShopItemCell), FIELD(Stats),
           FIELD(ImgGold), FIELD(ImgSilver), FIELD(LblPrice), FIELD(OpenNowBtn), FIELD(StartUnlockingBtn),
           FIELD(AlreadyInProgressBtn), FIELD(OpenNowPriceTxt), FIELD(UnlockTimerTxt), FIELD(UnlockPanel),
           FIELD(BtnWatchAd), FIELD(ImgTimerStatic), FIELD(TimerRunning))
};

/// The window for one thing of any kind: it sells the thing, tells what it is, or has a chest that was won unlocked.
///
///     WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
///     window->Setup(chestTemplate, nullptr, nullptr, -1, ShopBuyWindowController::PopupState::QuestChestInfo);
class ShopBuyWindowController final : public WindowController<ShopBuyWindowView> {
public:
    enum class PopupState : int32_t {
        None, ///< The buttons stay as they are.
        ShopChestBuy,
        QuestChestInfo,
        MainMenuChestReadyToStart,
        MainMenuChestLocked, ///< Another chest is being unlocked.
        MainMenuChestInProgress,
    };
    using Template = std::shared_ptr<ItemCardData::BaseEntityTemplate>;
    using BuyData = std::shared_ptr<ItemCardData::BuyData>;
    using WinChest = std::shared_ptr<Shared::Messages::WinChest>;

    NotEnoughCurrencyEvent OnNotEnoughCurrency;
    Engine::Event<const WinChest&> OnChestWillOpen; ///< The player opens the chest for gold.
    Engine::Event<const WinChest&> OnChestWillInProgress;

    /// The provider tells where bought coins fly to. Without it they do not fly.
    explicit ShopBuyWindowController(Client::CoreLoop::CoreServices& services,
                                     const MetaMenuObjectProvider* objectProvider = nullptr);
    ~ShopBuyWindowController() override;

    /// Sets the thing. The window must be shown already. Buy data, chest and room are given as the state needs them,
    /// and are otherwise null, or -1 for the room.
    void Setup(const Template& baseEntityTemplate, const BuyData& itemBuyData, const WinChest& winChest,
               int32_t appearanceRoomId, PopupState state);
    UIButton* BtnStartUnlocking() const { return LocalView() ? LocalView()->StartUnlockingBtn.Get() : nullptr; }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    // --- What is shown

    void FillVisual(int32_t appearanceRoomId);
    void FillWinChest();
    void ShowUnlockPrice();
    void SwitchState();
    void UpdateAdInfo();
    void HandleTimerTick();
    void OnWinChestListUpdated();

    // --- What the player does

    void OnBuyClick();
    void OnPurchaseItemResponse(const std::shared_ptr<Shared::Messages::PurchaseItemResponse>& response);
    void PlayCoins(bool isGold);
    void StartUnlockingBtnClick();
    void OpenNowBtnClick();
    void HandleWatchAdClick();
    template <class Request>
    void SendForChest();
    Client::AnalyticParameters AboutChest() const;

    Client::CoreLoop::CoreServices& _services;
    const MetaMenuObjectProvider* _objectProvider;
    const std::shared_ptr<ItemFlowController> _itemFlowController;
    PendingPurchase _purchase;
    GameTimer _unlockTimer;
    /// The config of the chests, which is null without the server's configs.
    std::shared_ptr<Shared::Messages::Configs::WinChestsConfig> _winChestConfig;

    Template _baseEntityTemplate;
    BuyData _itemBuyData;
    WinChest _winChest;
    int32_t _winChestUnlockTimeBeforeAd = 0; ///< The seconds that were left when an advertisement was last asked for.
    PopupState _currentState = PopupState::None;
};

} // namespace UISystem

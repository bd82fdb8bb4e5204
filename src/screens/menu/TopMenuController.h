#pragma once

#include "core/services/Forward.h"
#include "screens/arsenal/RewardQueue.h"
#include "screens/menu/MoneyCounter.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

class SettingsController;

class TopMenuView final : public BaseView {
public:
    Engine::Ref<Engine::Label> GoldLbl;
    Engine::Ref<Engine::Label> SilverLbl;
    Engine::Ref<Engine::Label> RatingLbl;
    Engine::Ref<UIButton> UserPic;
    Engine::Ref<Engine::Rectangle> SilverIcon;
    Engine::Ref<Engine::Rectangle> GoldIcon;
    Engine::Ref<UIButton> BtnSilver;
    Engine::Ref<UIButton> BtnGold;
    Engine::Ref<TooltipButton> RatingTooltipButton;
    Engine::Ref<CoinFlow> SilverFlow;
    Engine::Ref<CoinFlow> GoldFlow;

    FIELDS(FIELDS_OF(BaseView), FIELD(GoldLbl), FIELD(SilverLbl), FIELD(RatingLbl), FIELD(UserPic), FIELD(SilverIcon),
           FIELD(GoldIcon), FIELD(BtnSilver), FIELD(BtnGold), FIELD(RatingTooltipButton), FIELD(SilverFlow),
           FIELD(GoldFlow))
};

/// The bar along the upper edge of the main menu, with the player's rating, silver and gold, and the way to the
/// settings. Until the rewards of the last match were seen, it shows what the player had before them.
class TopMenuController final : public WindowController<TopMenuView>,
                                public IMetaCoreController,
                                public IMoneyCounters {
public:
    Engine::Event<> OnSilverButtonClicked;
    Engine::Event<> OnGoldButtonClicked;
    Engine::Event<> OnSettingsButtonClicked; ///< Comes before the settings open.
    Engine::Event<> OnRatingTooltipClicked;

    /// While the bar is shown, the provider knows the places of the counters.
    TopMenuController(Client::CoreLoop::CoreServices& services, MetaMenuObjectProvider& objectProvider);

    void FlyIn(uint64_t silver, uint64_t gold) override;
    void ShowCollected() override;
    bool IsCounting() const override { return _silver.IsCounting() || _gold.IsCounting(); }

protected:
    void OnWindowDidShow() override;
    void OnWindowDidHide() override;

private:
    bool IsCovered() const;
    RewardQueue::Money Uncollected() const;
    void ShowRating(const int32_t& rating);
    void OnSilverChanged(const uint64_t& silver);
    void OnGoldChanged(const uint64_t& gold);
    void OnSettingsClick(UIButton&);
    void CheckLastGameResult();

    Client::CoreLoop::CoreServices& _services;
    MetaMenuObjectProvider& _objectProvider;
    const std::shared_ptr<SettingsController> _settingsController;
    MoneyCounter _silver{MoneyCounter::FlowType::Silver};
    MoneyCounter _gold{MoneyCounter::FlowType::Gold};
};

} // namespace UISystem

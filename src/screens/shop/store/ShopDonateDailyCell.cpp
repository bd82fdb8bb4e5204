#include "screens/shop/store/ShopDonateDailyCell.h"

#include <string>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/FeatureData.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "engine/base/TimeHelper.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "model/events/DonateDaily.h"
#include "screens/shop/store/ShopCell.h"
#include "screens/system/CountdownText.h"
#include "ui/widgets/UIButton.h"

using Client::Localization;
using Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily::DonateDailyConfig;
using Shared::Messages::Entities::Templates::ConsumableBoosterPackTemplate;

namespace UISystem {

void ShopDonateDailyCell::OnCreated()
{
    _gameTimer = std::make_unique<GameTimer>(Director::Instance().StateScheduler());
}

void ShopDonateDailyCell::Setup(std::string_view title, bool isSeenBefore,
                                const Client::EntityTemplatesHolder& templateHolder,
                                const Client::DonateDailyData& donateDailyData)
{
    ShowSectionTitle(_lblTitle.Get(), title);
    ShowRewards(templateHolder);
    ShowPeriod(donateDailyData);
    // A player who has taken the day's gold has been here, and needs no mark to find it.
    _imgCellBadge->SetActive(!isSeenBefore && !_objDailyRewardCollected->IsActiveSelf());
}

void ShopDonateDailyCell::ShowRewards(const Client::EntityTemplatesHolder& templateHolder)
{
    const auto config = Client::ConfigLocator::GetTypedConfig<DonateDailyConfig>();
    if (!config || !config->InstantReward)
        return;
    const std::string dailyGold = std::to_string(config->DailyGoldReward);
    _lblMainMessage->SetText(Localization::Format("PaidCalendarGain", config->DaysLength));
    _lblTotalGold->SetText(std::to_string(config->InstantReward->Gold
                                          + config->DailyGoldReward * static_cast<uint64_t>(config->DaysLength)));
    _lblInstantGold->SetText(std::to_string(config->InstantReward->Gold));
    _lblDailyGold->SetText(dailyGold);
    _btnCollect->SetText(dailyGold);

    const auto& packId = config->InstantReward->RewardTemplate;
    const auto pack = templateHolder.GetCastedTemplateById<ConsumableBoosterPackTemplate>(packId);
    const Client::ConsumablePackData* visual =
        Client::LocalConfigHolder::Default().VisualConsumablesConfig->GetPackDataByID(packId);
    if (!pack || !visual)
        Logger::Global().LogError("The treasury gives {0}, which is no pack of boosters", packId);
    const std::string count = pack ? "x" + std::to_string(pack->Count) : "";
    for (const auto& [icon, label] :
         {std::pair(_imgTotalBoosterIcon, _lblTotalBoosters), std::pair(_imgInstantBoosterIcon, _lblInstantBooster)}) {
        icon->Owner()->SetActive(pack && visual);
        icon->SetSprite(visual ? visual->Icon : nullptr);
        label->SetText(count);
    }
}

void ShopDonateDailyCell::ShowPeriod(const Client::DonateDailyData& donateDailyData)
{
    const int32_t now = TimeHelper::UnixNow();
    const bool isRunning = donateDailyData.DonateDailyUnlocked(now);
    const bool canCollect = isRunning && donateDailyData.DailyRewardAvailable(now);
    const bool isCollected = isRunning && !canCollect;
    _objInstantRewardCollected->SetActive(isRunning);
    _objLeftDaysHolder->SetActive(isRunning);
    _objActiveHolder->SetActive(isRunning);
    _objDailyRewardHolder->SetActive(!canCollect);
    _objDailyRewardCollected->SetActive(isCollected);
    _btnCollect->Owner()->SetActive(canCollect);
    if (isRunning) {
        const int32_t days = donateDailyData.GetDonateDailyDaysLeft();
        _lblLeftDays->SetText(Localization::Format(days == 1 ? "PaidCalendarDayLeft" : "PaidCalendarDaysLeft", days));
    }
    const int32_t seconds = donateDailyData.TimeTillNextRewardInSeconds();
    if (!isCollected || seconds <= 0)
        return;
    _gameTimer->StartInRealTime(static_cast<float>(seconds));
    HandleTimerTick();
}

void ShopDonateDailyCell::SetWaiting(bool isWaiting) { _btnCollect->SetAvailable(!isWaiting); }

void ShopDonateDailyCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    _subscriptions.Clear();
    _subscriptions.Add(_btnCollect->Command().OnClick, [this](UIButton&) { OnCollectClick.Raise(); });
    _subscriptions.Add(_btnInfo->Command().OnClick, [this](UIButton&) { OnInfoClick.Raise(); });
    _subscriptions.Add(_gameTimer->Extention.OnTick, {*this, &ShopDonateDailyCell::HandleTimerTick});
    _subscriptions.Add(_gameTimer->OnTimerEnded, {*this, &ShopDonateDailyCell::HandleTimerEnded});
}

void ShopDonateDailyCell::HideView()
{
    _subscriptions.Clear();
    if (_gameTimer)
        _gameTimer->Stop();
    UIScrollViewCell::HideView();
}

void ShopDonateDailyCell::HandleTimerTick() { _lblTimer->SetText(CountdownText::Short(_gameTimer->Extention)); }

} // namespace UISystem

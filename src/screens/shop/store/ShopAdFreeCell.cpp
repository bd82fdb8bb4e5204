/*
 * Shows a row of rewards that are paid for by watching an advertisement. The row hands each item
 * to a card, and the card works out its look from two stored values: whether the reward is
 * available, and the moment its cooldown ends. Setup stores these values, and Activate draws the
 * card again from them when the row appears, so Setup has to come first. Taps and finished
 * cooldowns travel upwards as events that carry the placement, from the card through the row to
 * its listener.
 */
#include "screens/shop/store/ShopAdFreeCell.h"

#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/TimeHelper.h"
#include "engine/base/Utf.h"
#include "engine/picture/Sprite.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "model/entities/ChestTemplates.h"
#include "resources/LoadedAsset.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/shop/store/ShopCell.h"
#include "screens/system/CountdownText.h"
#include "ui/widgets/HSVHelper.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using Client::Localization;
using Shared::Messages::Entities::Templates::ChestGroupTemplate;
using Shared::Messages::Entities::Templates::ChestTemplate;
using ButtonType = Client::VisualHSVConfig::HSVButtonType;

namespace UISystem {

namespace {

constexpr const char* PATTERN_PATH = "Assets/AssetBundles/Textures/UI/Ads/PTN_ad.png";
constexpr const char* TIMER_FORMAT = "<i><size=75%>{0}</size></i>";
constexpr const char* WATCH_LABEL = "ButtonWatch";

} // namespace

// --- One item

void ShopAdCard::Setup(const ItemCardData& data, const ShopAdCardData& cardData)
{
    _placementId = cardData.PlacementId;
    _isAvailable = cardData.IsAvailable;
    // The remaining seconds become a fixed end time, so that a card shown again later still counts
    // down to the same moment. With 90.5 seconds left at time 1000, the end is 1090. An unknown
    // time gives 0, which lies in the past and so starts no countdown.
    _cooldownEnd = cardData.Time > 0.0 ? TimeHelper::UnixNow() + static_cast<int64_t>(cardData.Time) : 0;
    const ItemCardData::BuyData& reward = *data.ItemBuyData;
    const bool isSingleChest = std::dynamic_pointer_cast<ChestTemplate>(data.Template) != nullptr;
    const bool isChest = isSingleChest || std::dynamic_pointer_cast<ChestGroupTemplate>(data.Template);
    const bool isOfRoom = isChest && data.AppearanceRoomId >= 1;
    // A chest tied to a room has the room in its subtitle and an empty count. Other chests get a
    // count such as "x3", and anything else gets the short number format.
    const std::string count = isOfRoom ? ""
        : isChest                      ? "x" + std::to_string(reward.Count)
                                       : UIUtils::KiloFormatWithoutSpace(static_cast<float>(reward.Count));
    _item->Setup({
        .ItemId = data.Template->Id,
        .Title = data.Name,
        .SubTitle =
            isOfRoom ? Localization::Format(Client::Vocabulary::TOUR_LOC_KEY, data.AppearanceRoomId) : std::string(),
        .Icon = LoadFromContent<Engine::Sprite>(data.IconPath),
        .Count = count,
        .ShowsCount = !isSingleChest,
        .Reward = reward.RewardCurrencyType,
    });
    _item->SetupBgPattern(LoadFromContent<Engine::Sprite>(PATTERN_PATH), /*isActive=*/true);
    _imgBadge->SetActive(_isAvailable && isChest);
    ShowState();
}

void ShopAdCard::Activate()
{
    _item->Owner()->SetActive(true);
    // Activate can run again without a Clear in between, so the old subscription goes first.
    // Otherwise one tap would be raised twice.
    _subscriptions.Clear();
    _subscriptions.Add(_button->Command().OnClick, [this](UIButton&) { OnClick.Raise(_placementId); });
    ShowState();
}

// The end time is kept here, so the next Activate can start the countdown again with the seconds
// that are left by then.
void ShopAdCard::Clear()
{
    _subscriptions.Clear();
    if (_timer)
        _timer->Reset();
}

void ShopAdCard::ShowState()
{
    // The old countdown is reset before the early return below, so that a card which has become
    // available does not keep the timer of its last cooldown.
    if (_timer)
        _timer->Reset();
    const int64_t secondsLeft = _cooldownEnd - TimeHelper::UnixNow();
    const bool isCoolingDown = !_isAvailable && secondsLeft > 0;

    if (_isAvailable)
        _item->ApplyChestCellColor();
    else
        _item->ApplyCellColor(_itemDisabledState);
    const auto& tints = *Client::LocalConfigHolder::Default().VisualHSVConfig;
    HSVHelper::ApplyHSV(*_buttonHSV,
                        tints.GetHSVSettingForButton(_isAvailable ? ButtonType::Violet : ButtonType::Grayscale));
    _imgIconEffect->Factor = _imgAdEffect->Factor = _isAvailable ? 0.0f : 1.0f;
    _button->SetEnable(_isAvailable);
    // The timer picture and the advertisement picture take turns. A reward that is neither
    // available nor cooling down shows the grey advertisement picture and a disabled button,
    // without a countdown.
    _imgTimer->SetActive(isCoolingDown);
    _imgAdEffect->Owner()->SetActive(!isCoolingDown);
    _button->SetText(Engine::ToUpper(Localization::GetTranslation(WATCH_LABEL).Str()));
    if (!isCoolingDown)
        return;
    // The handlers are added only when the timer is created. The same timer serves later
    // cooldowns, so adding them at each start would make every tick and every end arrive several
    // times.
    if (!_timer) {
        _timer = std::make_unique<GameTimer>(Director::Instance().StateScheduler());
        _timer->Extention.OnTick.Add({*this, &ShopAdCard::HandleTimerTick});
        _timer->OnTimerEnded.Add({*this, &ShopAdCard::HandleTimerEnded});
    }
    _timer->StartInRealTime(static_cast<float>(secondsLeft));
}

void ShopAdCard::HandleTimerTick()
{
    _button->SetText(Engine::Format(TIMER_FORMAT, CountdownText::Short(_timer->Extention)));
}

// --- The row

void ShopAdFreeCell::Setup(std::string_view title, const std::vector<FreeItem>& items)
{
    ShowSectionTitle(_lblTitle.Get(), title);
    // The loop runs over the cards, not the items: with 2 items and 3 cards the third card is
    // hidden, and items beyond the last card are not shown.
    for (size_t i = 0; i < _cards.size(); ++i) {
        _cards[i]->Owner()->SetActive(i < items.size());
        if (i < items.size())
            _cards[i]->Setup(*items[i].Card, items[i].AdCard);
    }
}

void ShopAdFreeCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    _subscriptions.Clear();
    for (const auto& card : _cards) {
        card->Activate();
        _subscriptions.Add(card->OnClick,
                           [this](ShopAdCard::PlacementId placement) { OnAdCardClick.Raise(placement); });
        _subscriptions.Add(card->OnCooldownEnded,
                           [this](ShopAdCard::PlacementId placement) { OnAdCardCooldownEnded.Raise(placement); });
    }
}

void ShopAdFreeCell::HideView()
{
    _subscriptions.Clear();
    for (const auto& card : _cards)
        if (card)
            card->Clear();
    UIScrollViewCell::HideView();
}

} // namespace UISystem

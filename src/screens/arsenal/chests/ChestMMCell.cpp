#include "screens/arsenal/chests/ChestMMCell.h"

#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/TimeHelper.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/GameTimer.h"
#include "model/ads/Placements.h"
#include "model/chests/WinChests.h"
#include "screens/system/CountdownText.h"
#include "ui/widgets/HSVHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using Client::Localization;
using Engine::Text;

namespace UISystem {

namespace {

constexpr float PRICE_REFRESH_SECONDS = 10.0f;

} // namespace

// --- The tag

ChestMMTag::ChestMMTag() = default;

ChestMMTag::~ChestMMTag() = default;

void ChestMMTag::SetupTime(float seconds)
{
    struct Unit {
        float Seconds;
        const char* Key;
        const char* Plain; ///< The text that is shown where the language has none.
    };
    constexpr Unit UNITS[] = {
        {3600.0f, "CommonTimeLeftHours", "{0}h"},
        {60.0f, "CommonTimeLeftMinutes", "{0}m"},
        {0.0f, "CommonTimeLeftSeconds", "{0}s"},
    };
    std::string text;
    for (const auto& [length, key, plain] : UNITS)
        if (seconds > 0.0f && seconds >= length) {
            const Text format = Localization::GetTranslation(key);
            text = Engine::Format(format.empty() ? plain : format, seconds / std::max(length, 1.0f));
            break;
        }
    _timeText->SetText(text);
}

void ChestMMTag::StartTimer(float seconds, float unskippableTimeInMinutes)
{
    if (!_timer) {
        _timer = std::make_unique<GameTimer>(Director::Instance().StateScheduler());
        _timer->Extention.OnTick.Add({*this, &ChestMMTag::OnTimerTick});
        _timer->OnTimerEnded.Add({*this, &ChestMMTag::HandleTimerEnded});
    }
    _timer->Reset();
    _unskippableTimeInMinutes = unskippableTimeInMinutes;
    _isTimerSkippable = false;
    if (seconds <= 0.0f)
        return;
    _timer->StartInRealTime(seconds);
    const GameTimerExtention& left = _timer->Extention;
    _isTimerSkippable = unskippableTimeInMinutes <= static_cast<float>(left.MinutesLeft + 60 * left.HoursLeft);
}

void ChestMMTag::SetupVisual(bool isGreen)
{
    HSVHelper::ApplyHSV(*_hsvTagModifier, isGreen ? greenSettings : blueSettings);
    _timerText->Owner()->SetActive(isGreen);
    _timeText->Owner()->SetActive(!isGreen);
}

void ChestMMTag::OnTimerTick()
{
    const GameTimerExtention& left = _timer->Extention;
    _timerText->SetText(CountdownText::Short(left));
    if (!_isTimerSkippable || left.HoursLeft >= 1 || _unskippableTimeInMinutes <= static_cast<float>(left.MinutesLeft))
        return;
    _isTimerSkippable = false;
    OnTimerReachedUnskippableTime();
}

// --- The slot

void ChestMMCell::OnCreated() { _openBtn->Command().OnClick.Add({*this, &ChestMMCell::HandleOpenClick}); }

void ChestMMCell::OnDestroyed()
{
    if (Director::HasInstance())
        Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

void ChestMMCell::Setup(const Chest& winChest, ChestStatesMM state, std::shared_ptr<Engine::Sprite> chestIcon,
                        int32_t chestTourNumber, uint64_t speedupPrice, double openTimeInSec,
                        float unskippableTimeInMinutes, bool canSpeedUp)
{
    _winChest = winChest;
    _canSpeedUp = canSpeedUp;
    _chestIcon->SetSprite(std::move(chestIcon));
    _speedupPriceText->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(speedupPrice)));
    _chestTourText->SetText(Localization::Format(Client::Vocabulary::TOUR_LOC_KEY, chestTourNumber));
    _chestMMTag->SetupTime(static_cast<float>(winChest->UnlockTimeInSeconds));
    _chestMMTag->StartTimer(static_cast<float>(openTimeInSec), unskippableTimeInMinutes);
    _chestMMTag->OnTimerEnded = {*this, &ChestMMCell::HandleTimerEnded};
    _chestMMTag->OnTimerReachedUnskippableTime = {*this, &ChestMMCell::HideAd};
    SwitchState(state);
}

void ChestMMCell::SwitchState(ChestStatesMM state)
{
    struct Look {
        ChestStatesMM State;
        Objects ChestMMCell::* Shown;
        bool HasButton;
    };
    constexpr Look LOOKS[] = {
        {ChestStatesMM::Empty, &ChestMMCell::_emptyStateObjects, false},
        {ChestStatesMM::ReadyToOpen, &ChestMMCell::_readyStateObjects, true},
        {ChestStatesMM::ReadyToStart, &ChestMMCell::_readyToStartStateObjects, true},
        {ChestStatesMM::Locked, &ChestMMCell::_lockedStateObjects, true},
        {ChestStatesMM::InProgress, &ChestMMCell::_inProgressStateObjects, true},
    };
    for (const auto& object : _allActiveObjects)
        object->SetActive(false);
    _currentState = state;
    const auto look = std::ranges::find(LOOKS, state, &Look::State);
    if (look == std::end(LOOKS))
        return;

    for (const auto& object : this->*look->Shown)
        object->SetActive(true);
    const bool isInProgress = state == ChestStatesMM::InProgress;
    _openBtn->Owner()->SetActive(look->HasButton && (!isInProgress || _canSpeedUp));
    if (isInProgress || state == ChestStatesMM::ReadyToStart || state == ChestStatesMM::Locked)
        _chestMMTag->SetupVisual(/*isGreen=*/isInProgress);
    UpdateAd();
    if (isInProgress) {
        if (!_winChest->StartTimestamp) // The server has not yet told when the unlock began.
            _chestMMTag->StartTimer(static_cast<float>(_winChest->UnlockTimeInSeconds), 0.0f);
        _objSpeedUp->SetActive(_canSpeedUp);
        Director::Instance().StateScheduler().ScheduleUpdate({*this, &ChestMMCell::UpdatePrice}, PRICE_REFRESH_SECONDS);
    }
    if (_iconAnimation)
        state == ChestStatesMM::ReadyToOpen ? _iconAnimation->Play() : _iconAnimation->Rewind();
}

void ChestMMCell::SetAdPlacement(std::shared_ptr<Shared::Messages::Placements::Placement> placement)
{
    _adPlacement = std::move(placement);
    UpdateAd();
}

void ChestMMCell::HideAd() { _objAd->SetActive(false); }

void ChestMMCell::UpdateAd()
{
    _objAd->SetActive(_currentState == ChestStatesMM::InProgress && _adPlacement && _adPlacement->CanShow()
                      && _chestMMTag->IsTimerSkippable());
}

void ChestMMCell::UpdatePrice()
{
    if (_winChest && _winChest->StartTimestamp)
        _speedupPriceText->SetText(
            UIUtils::KiloFormatWithoutSpace(static_cast<float>(_winChest->GetUnlockPrice(TimeHelper::UnixNow()))));
}

} // namespace UISystem

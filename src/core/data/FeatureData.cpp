#include "core/data/FeatureData.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/data/ConfigLocator.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Clock.h"
#include "engine/base/TimeHelper.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "model/Lookups.h"
#include "model/ads/Cinema.h"
#include "model/events/Calendar.h"
#include "model/match/MatchMessages.h"
#include "model/shop/SpecialOffers.h"

using namespace Shared::Messages;

namespace Client {
namespace {

constexpr std::array FIRST_THROW_TYPES{ConsumableType::FirstThrowFocus, ConsumableType::FirstThrowLuck};
constexpr std::array ORDERED_TYPES{ConsumableType::RatingSaver, ConsumableType::RatingMultiplyer,
                                   ConsumableType::BallBlaster, ConsumableType::FirstThrowLuck,
                                   ConsumableType::FirstThrowFocus};

int32_t TimeTill(const std::optional<int32_t>& timestamp)
{
    return timestamp ? *timestamp - TimeHelper::UnixNow() : -1;
}

} // namespace

// --- UpdateReminder

void UpdateReminder::Plan(int32_t timestamp)
{
    const double left = (TimeHelper::FromUnixTimestamp(timestamp) - Engine::Clock::UtcNow()).TotalSeconds();
    if (left <= 0.0 && _isDue)
        return; // The reminder was told just now.
    _isDue = false;
    Director::Instance().GlobalScheduler().Schedule({*this, &UpdateReminder::Remind}, static_cast<float>(left));
}

void UpdateReminder::Cancel()
{
    _isDue = false;
    Director::Instance().GlobalScheduler().Unschedule({*this, &UpdateReminder::Remind});
}

void UpdateReminder::Remind()
{
    constexpr float SECONDS_BETWEEN = 30.0f;
    _isDue = true;
    Director::Instance().GlobalScheduler().Schedule({*this, &UpdateReminder::Remind}, SECONDS_BETWEEN);
    _updateRequired.Raise();
}

// --- AdCinemaData

List<std::shared_ptr<Cinema::CinemaAd>> AdCinemaData::Ads() const
{
    return _sharedCinema ? _sharedCinema->Ads : List<std::shared_ptr<Cinema::CinemaAd>>();
}

bool AdCinemaData::HasAnyUncollectedRewards() const
{
    return FindFirst(Ads(), [this](const Cinema::CinemaAd& ad) { return ad.Order >= ActiveAdOrder(); }) != nullptr;
}

void AdCinemaData::SetAdCinema(std::shared_ptr<PlayerSharedCinema> sharedCinema)
{
    _sharedCinema = std::move(sharedCinema);
    _updateReminder.Plan(ResetTimestamp());
    OnPlayerSharedCinemaUpdated.Raise();
}

// --- AdPlacementData

std::shared_ptr<Placements::Placement> AdPlacementData::GetPlacement(PlacementId placementId) const
{
    return _placements ? FindBy(_placements->Placements, &Placements::Placement::Id, placementId) : nullptr;
}

bool AdPlacementData::CanShowPlacement(PlacementId placementId) const
{
    const auto placement = GetPlacement(placementId);
    return placement && placement->ShowsLeft > 0;
}

void AdPlacementData::SetPlacements(std::shared_ptr<PlayerSharedPlacements> placements)
{
    _placements = std::move(placements);
    OnPlacementUpdated.Raise();
}

// --- ConsumablesData

std::optional<int32_t> ConsumablesData::CountOf(const std::shared_ptr<PlayerSharedConsumables>& consumables,
                                                ConsumableType type)
{
    const auto* found = consumables ? FindBy(consumables->Consumables, &Entities::Consumable::Type, type) : nullptr;
    return found ? std::optional(found->Count) : std::nullopt;
}

bool ConsumablesData::HasAnyConsumable() const
{
    return _consumables
        && std::ranges::any_of(_consumables->Consumables, [](const auto& each) { return each.Count > 0; });
}

bool ConsumablesData::HasConsumableForType(ConsumableType type) const
{
    return _consumables && std::ranges::any_of(_consumables->Consumables, [type](const auto& each) {
               return each.Type == type && each.Count > 0;
           });
}

std::optional<ConsumableType> ConsumablesData::GetFirstThrowConsumable() const
{
    const auto held =
        std::ranges::find_if(FIRST_THROW_TYPES, [this](ConsumableType type) { return HasConsumableForType(type); });
    return held == FIRST_THROW_TYPES.end() ? std::nullopt : std::optional(*held);
}

bool ConsumablesData::IsConsumablesForFirstThrowChanged() const
{
    return _consumables && _previousConsumables && std::ranges::any_of(FIRST_THROW_TYPES, [this](ConsumableType type) {
               return CountOf(_consumables, type) != CountOf(_previousConsumables, type);
           });
}

std::string ConsumablesData::GetAnalyticConsumablesCount() const
{
    std::array<int32_t, ORDERED_TYPES.size()> counts{};
    if (_consumables)
        for (const auto& each : _consumables->Consumables)
            if (const auto place = std::ranges::find(ORDERED_TYPES, each.Type); place != ORDERED_TYPES.end())
                counts[static_cast<size_t>(ORDERED_TYPES.end() - place - 1)] = each.Count;
    std::string text;
    for (const int32_t count : counts)
        text += (text.empty() ? "" : ";") + std::to_string(count);
    return "[" + text + "]";
}

void ConsumablesData::SetConsumables(std::shared_ptr<PlayerSharedConsumables> consumables)
{
    _previousConsumables = std::exchange(_consumables, std::move(consumables));
    if (_consumables)
        std::ranges::stable_sort(_consumables->Consumables, {},
                                 [](const auto& each) { return std::ranges::find(ORDERED_TYPES, each.Type); });
    OnConsumablesUpdated.Raise();
}

// --- DonateDailyData

bool DonateDailyData::IsDonateDailyWasSeen() const
{
    return PlayerStorage::GetBool(Vocabulary::DONATE_DAILY_HAS_SEEN_VALUE);
}

void DonateDailyData::DonateDailyWasSeen() const
{
    PlayerStorage::SetBool(Vocabulary::DONATE_DAILY_HAS_SEEN_VALUE, true, /*saveImmediately=*/true);
    OnDonateDailyHasSeen.Raise();
}

int32_t DonateDailyData::TimeTillEndInSeconds() const
{
    return _donateDaily ? TimeTill(_donateDaily->EndTimestamp) : -1;
}

int32_t DonateDailyData::TimeTillNextRewardInSeconds() const
{
    return _donateDaily ? TimeTill(_donateDaily->NextRewardTimestamp) : -1;
}

int32_t DonateDailyData::GetDonateDailyDaysLeft() const
{
    if (!DonateDailyUnlocked(TimeHelper::UnixNow()))
        return -1;
    constexpr float SECONDS_A_DAY = 86400.0f;
    return static_cast<int32_t>(std::floor(static_cast<float>(TimeTillEndInSeconds()) / SECONDS_A_DAY));
}

void DonateDailyData::SetDonateDaily(std::shared_ptr<PlayerSharedDonateDaily> donateDaily)
{
    _donateDaily = std::move(donateDaily);
    OnDonateDailyUpdated.Raise();
}

// --- EventRewardsData

std::shared_ptr<RewardableEvent> EventRewardsData::Find(RewardableEventType eventId) const
{
    return _rewardableEvents ? FindBy(_rewardableEvents->Events, &RewardableEvent::EventId, eventId) : nullptr;
}

bool EventRewardsData::IsRewardGiverForEventId(RewardableEventType eventId) const
{
    const auto event = Find(eventId);
    return !event || event->RewardGiven;
}

RewardableEventType EventRewardsData::GetRewardAvailableForCollect() const
{
    const auto event =
        _rewardableEvents ? FindBy(_rewardableEvents->Events, &RewardableEvent::RewardGiven, false) : nullptr;
    return event ? event->EventId : RewardableEventType{};
}

void EventRewardsData::SetRewardableEvents(std::shared_ptr<PlayerSharedRewardableEvents> rewardableEvents)
{
    _rewardableEvents = std::move(rewardableEvents);
    OnRewardableEventsUpdated.Raise();
}

// --- FreeCalendarData

List<std::shared_ptr<FreeCalendarData::CalendarReward>> FreeCalendarData::Rewards() const
{
    return _rewardCalendar ? _rewardCalendar->Rewards : List<std::shared_ptr<CalendarReward>>();
}

int32_t FreeCalendarData::RefreshTimestamp() const
{
    return _rewardCalendar ? _rewardCalendar->RefreshTimestamp.value_or(-1) : -1;
}

std::shared_ptr<FreeCalendarData::CalendarReward> FreeCalendarData::GetRewardForDay(int32_t rewardDay) const
{
    return FindBy(Rewards(), &CalendarReward::Day, rewardDay);
}

bool FreeCalendarData::HasRewardReadyToCollect() const
{
    return FindBy(Rewards(), &CalendarReward::Claimed, false)
        && (RefreshTimestamp() <= 0 || TimeHelper::UnixNow() >= RefreshTimestamp());
}

void FreeCalendarData::SetCalendar(std::shared_ptr<PlayerSharedRewardsCalendar> rewardCalendar)
{
    _rewardCalendar = std::move(rewardCalendar);
    if (RefreshTimestamp() > 0)
        _updateReminder.Plan(RefreshTimestamp());
    else
        _updateReminder.Cancel();
    OnRewardCalendarUpdated.Raise();
}

// --- SpecialOffersData

bool SpecialOffersData::IsOnSale(const Text& id) const
{
    if (!ConfigLocator::HasConfigs())
        return true;
    const auto config = ConfigLocator::GetTypedConfig<SpecialOffer::SpecialOfferGroupConfig>();
    const auto group = config ? config->Get(id) : nullptr;
    return group && group->GetTierConfig(GetPlayerTierForGroup(id));
}

bool SpecialOffersData::HasAnyOfferToShow() const
{
    return std::ranges::any_of(_offerRotation, [this](const Text& id) { return IsOnSale(id); });
}

void SpecialOffersData::UpdateActiveOfferId() const
{
    const auto firstNotIn = [this](const List<Text>& seen) {
        const auto found =
            std::ranges::find_if(_offerRotation, [&](const Text& id) { return !seen.Contains(id) && IsOnSale(id); });
        return found == _offerRotation.end() ? Text("") : *found;
    };
    _activeOfferId = firstNotIn(_overallShowedOfferIds);
    if (_activeOfferId.empty())
        _activeOfferId = firstNotIn(_showedOfferIds);
    if (_activeOfferId.empty()) {
        _showedOfferIds.clear();
        _activeOfferId = firstNotIn(_showedOfferIds);
    }
    OnActiveOfferUpdated.Raise();
}

void SpecialOffersData::MarkOfferAsSeen(const Text& id) const
{
    for (List<Text>* seen : {&_showedOfferIds, &_overallShowedOfferIds})
        if (!seen->Contains(id))
            seen->push_back(id);
}

bool SpecialOffersData::ShouldShowActiveOfferOnMMEnter(int32_t mainMenuEnterCount, int64_t frequency) const
{
    return !_overallShowedOfferIds.Contains(_activeOfferId)
        || mainMenuEnterCount % std::max<int64_t>(frequency, 1) == 0;
}

int32_t SpecialOffersData::GetPlayerTierForGroup(const Text& groupId) const
{
    const auto offer = _specialOffers ? _specialOffers->GetRunningOffer(groupId) : nullptr;
    return offer ? offer->SuggestedTier : 0;
}

void SpecialOffersData::SetSpecialOffers(std::shared_ptr<PlayerSharedSpecialOffers> offers)
{
    if (!offers)
        return;
    _offerRotation = Engine::EMPTY;
    for (const auto& group : offers->Running)
        if (group)
            _offerRotation.push_back(group->Id);
    _specialOffers = offers;
    UpdateActiveOfferId();
    OnSpecialOffersUpdated.Raise(*offers);
}

// --- OneTimeOfferData

void OneTimeOfferData::SetOneTimeOffer(std::shared_ptr<OneTimeOffer> offer)
{
    _offer = std::move(offer);
    OnOneTimeOfferUpdated.Raise();
}

} // namespace Client

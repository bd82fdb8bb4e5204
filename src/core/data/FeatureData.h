#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "foundation/BindType.h"
#include "model/ads/Placements.h"
#include "model/events/RewardableEvents.h"
#include "model/player/PlayerComponents.h"

namespace Shared::Messages {
struct MatchCompleted;
struct ReplayTurnData;
namespace SpecialOffer {
struct OneTimeOffer;
}
} // namespace Shared::Messages

// Small holders of parts of the player's data that answer the questions of one feature each. Until the server has sent
// its part, a holder says that there is nothing. Times are Unix seconds. Screens see constant holders: they listen to
// them and note what the player has seen, but only the server's answers set what is in them.

namespace Client {

using Engine::List;
using Engine::Text;
using namespace Shared::Messages::Models;
using Shared::Messages::Configs::ConsumableType;
using Shared::Messages::Models::Prototypes::RewardableEvents::RewardableEvent;
using Shared::Messages::Models::Prototypes::RewardableEvents::RewardableEventType;
using Shared::Messages::Placements::Configs::PlacementId;

/// Tells when a part of the player's data is to be asked for anew, and tells it again every half a minute until a newer
/// one has come: nobody may listen at that moment, and the phone's clock may be ahead of the server's.
class UpdateReminder final : public Engine::Object {
public:
    explicit UpdateReminder(Engine::Event<>& updateRequired)
        : _updateRequired(updateRequired)
    {
    }

    /// Tells it at once when the time is past.
    void Plan(int32_t timestamp);
    void Cancel();

private:
    void Remind();

    Engine::Event<>& _updateRequired;
    bool _isDue = false;
};

/// The rewards for watching one advertisement after the other.
class AdCinemaData final : public Engine::Object {
public:
    mutable Engine::Event<> OnPlayerSharedCinemaUpdated;
    mutable Engine::Event<>
        OnPlayerSharedCinemaUpdateRequired; ///< Raised when the reset time has come, so that somebody asks the server.

    int32_t ActiveAdOrder() const { return _sharedCinema ? _sharedCinema->Order : -1; }
    int32_t ResetTimestamp() const { return _sharedCinema ? _sharedCinema->ResetTimestamp : 0; }
    List<std::shared_ptr<Shared::Messages::Cinema::CinemaAd>> Ads() const;
    bool HasAnyUncollectedRewards() const;

    void SetAdCinema(std::shared_ptr<PlayerSharedCinema> sharedCinema);

private:
    std::shared_ptr<PlayerSharedCinema> _sharedCinema;
    UpdateReminder _updateReminder{OnPlayerSharedCinemaUpdateRequired};
};

/// The places where an advertisement may be shown for a reward.
class AdPlacementData final : public Engine::Object {
public:
    mutable Engine::Event<> OnPlacementUpdated;

    std::shared_ptr<Shared::Messages::Placements::Placement> GetPlacement(PlacementId placementId) const;
    bool CanShowPlacement(PlacementId placementId) const;

    void SetPlacements(std::shared_ptr<PlayerSharedPlacements> placements);

private:
    std::shared_ptr<PlayerSharedPlacements> _placements;
};

/// The boosters for the next match.
class ConsumablesData final : public Engine::Object {
public:
    mutable Engine::Event<> OnConsumablesUpdated;

    const std::shared_ptr<PlayerSharedConsumables>& Consumables() const { return _consumables; }
    bool HasAnyConsumable() const;
    bool HasConsumableForType(ConsumableType type) const;
    /// Gives the booster that takes effect in the first throw.
    std::optional<ConsumableType> GetFirstThrowConsumable() const;
    bool IsConsumablesForFirstThrowChanged() const;
    /// Gives a text such as "[0;2;0;0;1]".
    std::string GetAnalyticConsumablesCount() const;

    /// Sorts the component's list into the order of the screens.
    void SetConsumables(std::shared_ptr<PlayerSharedConsumables> consumables);

private:
    static std::optional<int32_t> CountOf(const std::shared_ptr<PlayerSharedConsumables>& consumables,
                                          ConsumableType type);

    std::shared_ptr<PlayerSharedConsumables> _consumables;
    std::shared_ptr<PlayerSharedConsumables> _previousConsumables;
};

/// The treasury: a donation that pays out daily for some time.
class DonateDailyData final : public Engine::Object {
public:
    mutable Engine::Event<> OnDonateDailyUpdated;
    mutable Engine::Event<> OnDonateDailyHasSeen;

    bool IsDonateDailyWasSeen() const;
    void DonateDailyWasSeen() const;
    bool HasDonateDaily() const { return _donateDaily != nullptr; }
    bool DonateDailyUnlocked(int32_t timestamp) const
    {
        return _donateDaily && _donateDaily->DonateDailyUnlocked(timestamp);
    }
    bool DailyRewardAvailable(int32_t timestamp) const
    {
        return _donateDaily && _donateDaily->DailyRewardAvailable(timestamp);
    }
    int32_t TimeTillEndInSeconds() const; ///< This time, and the next, are -1 when there is no end.
    int32_t TimeTillNextRewardInSeconds() const;
    int32_t GetDonateDailyDaysLeft() const;

    void SetDonateDaily(std::shared_ptr<PlayerSharedDonateDaily> donateDaily);

private:
    std::shared_ptr<PlayerSharedDonateDaily> _donateDaily;
};

/// The rewards of events that wait for the player.
class EventRewardsData final : public Engine::Object {
public:
    mutable Engine::Event<> OnRewardableEventsUpdated;

    bool HasRewardForEventId(RewardableEventType eventId) const { return Find(eventId) != nullptr; }
    /// The answer is also true for an event without a reward.
    bool IsRewardGiverForEventId(RewardableEventType eventId) const;
    /// The answer is 0 when nothing waits.
    RewardableEventType GetRewardAvailableForCollect() const;

    void SetRewardableEvents(std::shared_ptr<PlayerSharedRewardableEvents> rewardableEvents);

private:
    std::shared_ptr<RewardableEvent> Find(RewardableEventType eventId) const;

    std::shared_ptr<PlayerSharedRewardableEvents> _rewardableEvents;
};

/// The calendar of daily rewards.
class FreeCalendarData final : public Engine::Object {
public:
    using CalendarReward = Shared::Messages::Models::Prototypes::Calendar::CalendarReward;

    mutable Engine::Event<> OnRewardCalendarUpdated;
    /// Raised when a new day has come, so that somebody asks the server.
    mutable Engine::Event<> OnRewardCalendarUpdateRequired;

    List<std::shared_ptr<CalendarReward>> Rewards() const;
    int32_t RefreshTimestamp() const; ///< The time is -1 when there is none.
    bool HasAnyRewards() const { return !Rewards().empty(); }
    std::shared_ptr<CalendarReward> GetRewardForDay(int32_t rewardDay) const;
    bool HasRewardReadyToCollect() const;

    void SetCalendar(std::shared_ptr<PlayerSharedRewardsCalendar> rewardCalendar);

private:
    std::shared_ptr<PlayerSharedRewardsCalendar> _rewardCalendar;
    UpdateReminder _updateReminder{OnRewardCalendarUpdateRequired};
};

/// The bundles on offer, which are shown one after the other.
class SpecialOffersData final : public Engine::Object {
public:
    static constexpr int32_t MAIN_MENU_ENTER_COUNT_DIVIDER = 2;

    mutable Engine::Event<const PlayerSharedSpecialOffers&> OnSpecialOffersUpdated;
    mutable Engine::Event<> OnActiveOfferUpdated;

    const std::shared_ptr<PlayerSharedSpecialOffers>& SpecialOffers() const { return _specialOffers; }
    /// Gives the offer to show next. The id is empty when none runs.
    const Text& ActiveOfferId() const { return _activeOfferId; }
    void UpdateActiveOfferId() const;
    void MarkOfferAsSeen(const Text& id) const;
    /// New offers at once, others at every second visit to the menu.
    bool ShouldShowActiveOfferOnMMEnter(int32_t mainMenuEnterCount,
                                        int64_t frequency = MAIN_MENU_ENTER_COUNT_DIVIDER) const;
    bool HasAnyOfferToShow() const;
    int32_t GetPlayerTierForGroup(const Text& groupId) const;

    void SetSpecialOffers(std::shared_ptr<PlayerSharedSpecialOffers> offers);

private:
    /// Answers whether the config still has the offer, and the player's tier of it: the server may have withdrawn
    /// either while the offer runs. Without configs each counts.
    bool IsOnSale(const Text& id) const;

    std::shared_ptr<PlayerSharedSpecialOffers> _specialOffers;
    List<Text> _offerRotation = Engine::EMPTY;
    mutable Text _activeOfferId = "";
    mutable List<Text> _showedOfferIds = Engine::EMPTY; ///< The offers shown in this pass through the rotation.
    mutable List<Text> _overallShowedOfferIds = Engine::EMPTY; ///< The offers shown since the game was started.
};

class OneTimeOfferData final : public Engine::Object {
public:
    using OneTimeOffer = Shared::Messages::SpecialOffer::OneTimeOffer;

    mutable Engine::Event<> OnOneTimeOfferUpdated;
    mutable BindType<bool> CanShowOneTimeOffer; ///< The value is false while the menu is busy.

    OneTimeOfferData() { CanShowOneTimeOffer.Set(true); }
    const std::shared_ptr<OneTimeOffer>& Offer() const { return _offer; }
    void ExpireLastOffer() const { _offer.reset(); }

    void SetOneTimeOffer(std::shared_ptr<OneTimeOffer> offer);

private:
    mutable std::shared_ptr<OneTimeOffer> _offer;
};

/// The course of the last match against another player.
class LastMatchData final {
public:
    using MatchCompleted = Shared::Messages::MatchCompleted;

    int32_t LastPlayedRoomId = 0;
    uint64_t ReturnedSilver = 0; ///< The silver that was bought back after a defeat.
    /// The turns that the server may not have heard of when the line cut the match off.
    struct UnansweredTurns {
        Text OpponentId; ///< The opponent's id tells which match it was.
        std::vector<std::shared_ptr<Shared::Messages::ReplayTurnData>> Replays;
    } Unanswered;

    const IReadOnlyBindType<std::shared_ptr<MatchCompleted>>& LastMatchCompleted() const { return _lastMatchCompleted; }
    void SetLastMatchCompleted(std::shared_ptr<MatchCompleted> result) { _lastMatchCompleted.Set(std::move(result)); }
    void ClearLastMatchData() { _lastMatchCompleted.Set(nullptr); }

private:
    BindType<std::shared_ptr<MatchCompleted>> _lastMatchCompleted;
};

/// The tower that was played last.
struct LastPVEMatchData {
    int32_t FameLvlID = 0;
    Text ActivityID;

    void Setup(int32_t fameLvlID, Text activityID) { *this = {fameLvlID, std::move(activityID)}; }
    void Clear() { *this = {-1, ""}; }
    bool IsEmpty() const { return ActivityID.empty() || FameLvlID == -1; }
};

/// The ball of the current throw, as the match hands it from screen to lane.
struct DummyBallModel {
    BindType<Text> TemplateId;
    BindType<int32_t> Spin;
    BindType<float> Rotation;
    BindType<int32_t> MaxSpin;
    BindType<float> Trajectory;
    BindType<float> Mass;

    DummyBallModel()
    {
        TemplateId.Set("");
        Mass.Set(1.0f);
    }
};

/// The throwing player's values in the current match.
struct DummyPlayerModel {
    BindType<float> AimAngleSpeed;
    BindType<float> Speed;
    BindType<int32_t> Loft;
    BindType<float> LoftAngle;
    BindType<int32_t> Stamina;
    BindType<float> Concentration;
};

} // namespace Client

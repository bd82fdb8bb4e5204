#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/data/FeatureData.h"
#include "core/data/PlayerInventory.h"
#include "core/data/PlayerItemStats.h"
#include "engine/base/Map.h"
#include "foundation/BindType.h"
#include "model/match/MatchMessages.h"
#include "model/player/PlayerAttributes.h"
#include "model/player/PlayerSharedModel.h"

namespace Shared::Messages {
struct MainMenuChest;
namespace WheelOfFortune::Requests {
struct GetSpinnerItemsResponse;
}
} // namespace Shared::Messages

namespace Client {

using Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsResponse;

template <class T>
using Observed = IReadOnlyBindType<std::shared_ptr<T>>;

/// The client's copy of the player's state, which the server owns. Screens bind to its values; only answers of the
/// server change them, component by component, each value told before the next is set.
class PlayerData final : public Engine::Object {
public:
    using WinChests = List<std::shared_ptr<Shared::Messages::WinChest>>;
    using ArsenalPresets = List<std::shared_ptr<Shared::Messages::Entities::ArsenalPreset>>;

    explicit PlayerData(EntityTemplatesHolder& templateHolder);

    // --- Values

    /// The value is true from the first login on.
    const IReadOnlyBindType<bool>& IsAuthorized() const { return _isAuthorized; }
    const IReadOnlyBindType<Text>& PlayerId() const { return _playerId; }
    const IReadOnlyBindType<Text>& Nick() const { return _nick; }
    const IReadOnlyBindType<Text>& AvatarID() const { return _avatarID; }
    const IReadOnlyBindType<int32_t>& Rating() const { return _rating; }
    const IReadOnlyBindType<int64_t>& ProfileViewCount() const { return _profileViewCount; }
    const IReadOnlyBindType<uint64_t>& CurrenrySilver() const { return _currenrySilver; }
    const IReadOnlyBindType<uint64_t>& CurrenryGold() const { return _currenryGold; }
    const IReadOnlyBindType<List<int32_t>>& UnlockedRooms() const { return _unlockedRooms; }
    const IReadOnlyBindType<int32_t>& LastUnlockerRoomId() const { return _lastUnlockerRoomId; }
    const IReadOnlyBindType<Shared::Messages::PlayerLogicState>& LogicState() const { return _logicState; }
    const IReadOnlyBindType<bool>& AdsDisabled() const { return _adsDisabled; }
    /// The player has bought the season pass.
    const IReadOnlyBindType<bool>& IsPremiumAcive() const { return _isPremiumAcive; }
    const IReadOnlyBindType<bool>& Debug() const { return _debug; }
    /// The advertisements that brought the player, or "non".
    const IReadOnlyBindType<Text>& AdSet() const { return _adSet; }
    void SetAdSet(const Text& newAdSet) const { _adSet.Set(newAdSet); }

    // --- Components as the server sent them last. They are null before

    const Observed<PlayerSharedStat>& Stats() const { return _stats; }
    /// These attributes are never null.
    const Observed<Shared::Messages::Models::PlayerAttributes>& PlayerAttributes() const { return _playerAttributes; }
    const Observed<PlayerSharedRewardLine>& RewardLine() const { return _rewardLine; }
    const Observed<PlayerSharedQuests>& Quests() const { return _quests; }
    const Observed<PlayerSharedAdRewardLine>& AdRewardLine() const { return _adRewardLine; }
    const Observed<PlayerSharedRecommendations>& CardRecommendations() const { return _cardRecommendations; }
    const Observed<PlayerSharedOneTimeAdOffers>& PlayerOneTimeAdOffers() const { return _playerOneTimeAdOffers; }
    const Observed<PlayerSharedWheelOfFortuneTickets>& WheelOfFortuneTickets() const { return _wheelOfFortuneTickets; }
    const Observed<PlayerSharedLeagues>& Leagues() const { return _leagues; }
    const Observed<PlayerSharedFameInfo>& FameInfo() const { return _fameInfo; }
    const Observed<PlayerSharedABTests>& ABTests() const { return _abTests; }
    const Observed<PlayerSharedLavaEvent>& LavaEvent() const { return _lavaEvent; }
    const IReadOnlyBindType<WinChests>& WinChestList() const { return _winChestList; }
    const Observed<Shared::Messages::ExtraWinChest>& ExtraWinChest() const { return _extraWinChest; }
    const Observed<Shared::Messages::MainMenuChest>& MainMenuChest() const { return _mainMenuChest; }
    const Observed<GetSpinnerItemsResponse>& WheelOfFortuneRewards() const { return _wheelOfFortuneRewards; }

    // --- Holders, one for each feature

    const Client::PlayerInventory& PlayerInventory() const { return _playerInventory; }
    const Client::PlayerItemStats& PlayerItemStats() const { return _playerItemStats; }
    const Client::OneTimeOfferData& OneTimeOfferData() const { return _holders->OneTimeOffer; }
    const Client::SpecialOffersData& SpecialOffersData() const { return _holders->SpecialOffers; }
    const Client::DonateDailyData& DonateDaily() const { return _holders->DonateDaily; }
    const Client::ConsumablesData& ConsumablesData() const { return _holders->Consumables; }
    const Client::AdCinemaData& AdCinemaData() const { return _holders->AdCinema; }
    const Client::AdPlacementData& AdPlacementData() const { return _holders->AdPlacement; }
    const Client::FreeCalendarData& FreeCalendarData() const { return _holders->FreeCalendar; }
    const Client::EventRewardsData& EventRewardsData() const { return _holders->EventRewards; }

    // --- The phone's own notes of the match, which are no part of the server's state: whoever plays it writes them

    Client::LastMatchData& LastMatchData() const { return _holders->LastMatch; }
    Client::LastPVEMatchData& LastPVEMatchData() const { return _holders->LastPVEMatch; }
    DummyBallModel& BallModel() const { return _holders->BallModel; }
    DummyPlayerModel& PlayerIngameModel() const { return _holders->PlayerIngameModel; }

    /// The answer is null when the player has no attribute of this name.
    std::shared_ptr<Attributes::PlayerAbstractAttribute> GetAttribute(std::string_view name) const;
    Engine::Map<Text, int32_t> GetAnalyticPlayerStats() const;

    /// Gives the steps of towers that are open, not begun and not yet looked at.
    std::vector<Text> GetUnviewedActivities() const;
    void MarkPVEActivityViewed(const Text& id) const;

    // --- From the server's answers

    void SetPlayerModel(const std::shared_ptr<PlayerSharedModel>& playerModel);
    void UpdateComponents(List<std::shared_ptr<IPlayerSharedComponent>> components);
    void SetWheelOfFortuneItems(std::shared_ptr<GetSpinnerItemsResponse> response);
    void SetWinChestList(WinChests winChests);
    void SetCurrentOneTimeOffer(std::shared_ptr<Shared::Messages::SpecialOffer::OneTimeOffer> oneTimeOffer);
    void SetMMChest(std::shared_ptr<Shared::Messages::MainMenuChest> mainMenuChest);
    void SetPlayerSpeed(int32_t speed) { _playerItemStats.SetPlayerSpeed(speed); }
    void SetLastMatchResult(std::shared_ptr<Shared::Messages::MatchCompleted> lastMatchData);
    void SetLastPlayerRoomId(int32_t roomId) { _holders->LastMatch.LastPlayedRoomId = roomId; }
    void SetArsenalPresets(int32_t activePreset, ArsenalPresets presets);
    void SetRackspotPreset(std::shared_ptr<Shared::Messages::Entities::RackspotPreset> preset);
    void UpgradeItem(uint64_t silver, uint64_t gold, std::shared_ptr<BaseEntity> upgradedEntity);
    /// An absent or empty text leaves the name or picture as it is.
    void SetPlayerVisual(const Text& nick, const Text& avatar);
    void SetPlayerAttributes(std::shared_ptr<Shared::Messages::Models::PlayerAttributes> attributes);

private:
    struct Holders {
        Client::LastMatchData LastMatch;
        Client::LastPVEMatchData LastPVEMatch;
        Client::OneTimeOfferData OneTimeOffer;
        Client::SpecialOffersData SpecialOffers;
        Client::DonateDailyData DonateDaily;
        Client::ConsumablesData Consumables;
        Client::AdCinemaData AdCinema;
        Client::AdPlacementData AdPlacement;
        Client::FreeCalendarData FreeCalendar;
        Client::EventRewardsData EventRewards;
        DummyBallModel BallModel;
        DummyPlayerModel PlayerIngameModel;
    };
    struct ComponentRow;
    static const ComponentRow COMPONENT_ROWS[];

    void OnComponentChanged(const std::shared_ptr<IPlayerSharedComponent>& component);
    void HandleTemplateHolderInited();
    void UpdateStats();

    EntityTemplatesHolder& _templateHolder;
    std::shared_ptr<PlayerSharedModel> _playerModel;

    BindType<bool> _isAuthorized;
    BindType<Text> _playerId;
    BindType<Text> _nick;
    BindType<Text> _avatarID;
    BindType<int32_t> _rating;
    BindType<int64_t> _profileViewCount;
    BindType<uint64_t> _currenrySilver;
    BindType<uint64_t> _currenryGold;
    BindType<List<int32_t>> _unlockedRooms;
    BindType<int32_t> _lastUnlockerRoomId;
    BindType<Shared::Messages::PlayerLogicState> _logicState;
    BindType<bool> _adsDisabled;
    BindType<bool> _isPremiumAcive;
    BindType<bool> _debug;
    mutable BindType<Text> _adSet; ///< The server does not send this value. Whoever learns it sets it.

    BindType<std::shared_ptr<PlayerSharedStat>> _stats;
    BindType<std::shared_ptr<Shared::Messages::Models::PlayerAttributes>> _playerAttributes;
    BindType<std::shared_ptr<PlayerSharedRewardLine>> _rewardLine;
    BindType<std::shared_ptr<PlayerSharedQuests>> _quests;
    BindType<std::shared_ptr<PlayerSharedAdRewardLine>> _adRewardLine;
    BindType<std::shared_ptr<PlayerSharedRecommendations>> _cardRecommendations;
    BindType<std::shared_ptr<PlayerSharedOneTimeAdOffers>> _playerOneTimeAdOffers;
    BindType<std::shared_ptr<PlayerSharedWheelOfFortuneTickets>> _wheelOfFortuneTickets;
    BindType<std::shared_ptr<PlayerSharedLeagues>> _leagues;
    /// The value is told anew when an activity was looked at.
    mutable BindType<std::shared_ptr<PlayerSharedFameInfo>> _fameInfo;
    BindType<std::shared_ptr<PlayerSharedABTests>> _abTests;
    BindType<std::shared_ptr<PlayerSharedLavaEvent>> _lavaEvent;
    BindType<WinChests> _winChestList;
    BindType<std::shared_ptr<Shared::Messages::ExtraWinChest>> _extraWinChest;
    BindType<std::shared_ptr<Shared::Messages::MainMenuChest>> _mainMenuChest;
    BindType<std::shared_ptr<GetSpinnerItemsResponse>> _wheelOfFortuneRewards;

    Client::PlayerInventory _playerInventory;
    Client::PlayerItemStats _playerItemStats;
    const std::unique_ptr<Holders> _holders = std::make_unique<Holders>();
};

/// The player's data as everybody but the server's answers sees them: the server's state is constant, and what the
/// phone itself notes beside it is not.
using IPlayerData = const PlayerData;

} // namespace Client

/*
 * Takes what the server sends about the player and spreads it over bound values and feature
 * holders. A login or a later update arrives as a list of components: missing ones are dropped,
 * the others go into the kept model, once there is one, and then to the first table row whose
 * class fits. The inventory and the item templates may come in either order, so the item stats are
 * worked out again after either. Narrower setters serve answers that change one thing, such as an
 * upgrade. Viewed activities are kept apart from all this, in the phone's own storage.
 */
#include "core/data/PlayerData.h"

#include <algorithm>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/VocabularyKeys.h"
#include "foundation/Logger.h"
#include "foundation/PlayerStorage.h"
#include "model/Lookups.h"
#include "model/chests/WinChests.h"
#include "model/events/WheelOfFortune.h"
#include "model/fame/FameProgress.h"
#include "model/season/SeasonPass.h"
#include "model/shop/SpecialOffers.h"
#include "wire/Records.h"

using namespace Shared::Messages;

namespace Client {
namespace {

constexpr const char* VIEWED_ACTIVITIES_KEY = "VIEWED_ACTIVITIES_KEY";

/// Takes missing records out of the player's lists, since nobody who reads them asks whether one is there.
template <class T>
void TakeOver(T& data)
{
    // The text names the lists that lost a record, and it is empty when nothing was dropped, so
    // sound data logs nothing.
    if (const std::string lists = Wire::DropEmptyRecords(data); !lists.empty())
        Logger::Global().LogWarning("The player has empty records in {0}", lists);
}

} // namespace

/// The change that a component makes. There is one row for each class of component.
struct PlayerData::ComponentRow {
    /// The answer is false when the component is of another class.
    bool (*Apply)(PlayerData& data, const std::shared_ptr<IPlayerSharedComponent>& component);

    // APPLY is a template argument and not a captured value. The lambda below therefore captures
    // nothing and can turn into the plain function pointer that a constexpr row needs.
    template <class T, void (*APPLY)(PlayerData&, const std::shared_ptr<T>&)>
    static constexpr ComponentRow For()
    {
        return {[](PlayerData& data, const std::shared_ptr<IPlayerSharedComponent>& component) {
            const auto wanted = std::dynamic_pointer_cast<T>(component);
            if (wanted)
                APPLY(data, wanted);
            // True ends the search in OnComponentChanged, so it has to mean that the class fitted,
            // whatever APPLY did with the component.
            return wanted != nullptr;
        }};
    }
    /// Makes the row of a component that is kept as it is.
    template <class T, BindType<std::shared_ptr<T>> PlayerData::* VALUE>
    static constexpr ComponentRow Keep()
    {
        // VALUE is a pointer to a member, fixed at compile time like APPLY above. The bound value
        // shares the component with whoever else holds it; nothing is copied.
        return {[](PlayerData& data, const std::shared_ptr<IPlayerSharedComponent>& component) {
            const auto wanted = std::dynamic_pointer_cast<T>(component);
            if (wanted)
                (data.*VALUE).Set(wanted);
            return wanted != nullptr;
        }};
    }
};

// The first row that fits wins, and the cast also accepts derived classes. If one component class
// ever derives from another listed here, the derived one must stand before its base, or its row is
// never reached.
constexpr PlayerData::ComponentRow PlayerData::COMPONENT_ROWS[] = {
    ComponentRow::For<PlayerSharedInfo,
                      [](PlayerData& data, const auto& info) {
                          data._nick.Set(info->Nick);
                          data._rating.Set(info->Rating);
                          data._adsDisabled.Set(info->AdsDisabled);
                      }>(),
    ComponentRow::For<PlayerSharedState,
                      [](PlayerData& data, const auto& state) { data._logicState.Set(state->LogicState); }>(),
    ComponentRow::For<PlayerSharedWallet,
                      [](PlayerData& data, const auto& wallet) {
                          data._currenrySilver.Set(wallet->Silver);
                          data._currenryGold.Set(wallet->Gold);
                      }>(),
    ComponentRow::For<PlayerSharedRooms,
                      [](PlayerData& data, const auto& rooms) {
                          data._unlockedRooms.Set(rooms->UnlockedRooms);
                          // Forced, so listeners are told even when the room id is the same as
                          // before.
                          data._lastUnlockerRoomId.Set(rooms->LastUnlockedRoomId, /*forced=*/true);
                      }>(),
    ComponentRow::For<PlayerSharedInventory,
                      [](PlayerData& data, const auto& inventory) {
                          data._playerInventory.SetInventory(inventory);
                          // Stats need the templates. When these are not there yet,
                          // HandleTemplateHolderInited or the inventory's own update does the work
                          // later.
                          if (data._templateHolder.IsInited())
                              data.UpdateStats();
                      }>(),
    ComponentRow::Keep<Models::PlayerAttributes, &PlayerData::_playerAttributes>(),
    ComponentRow::Keep<PlayerSharedStat, &PlayerData::_stats>(),
    ComponentRow::For<PlayerSharedRewardLine,
                      [](PlayerData& data, const auto& line) {
                          data._rewardLine.Set(line);
                          // A line without a current season says nothing about the purchase, so
                          // the flag then keeps its last value.
                          if (line->CurrentSeason)
                              data._isPremiumAcive.Set(line->CurrentSeason->PaidRewardLineUnlocked);
                      }>(),
    ComponentRow::Keep<PlayerSharedQuests, &PlayerData::_quests>(),
    ComponentRow::Keep<PlayerSharedAdRewardLine, &PlayerData::_adRewardLine>(),
    ComponentRow::For<PlayerSharedPlacements,
                      [](PlayerData& data, const auto& placements) {
                          data._holders->AdPlacement.SetPlacements(placements);
                      }>(),
    ComponentRow::For<PlayerSharedSpecialOffers,
                      [](PlayerData& data, const auto& offers) {
                          using SpecialOffer::SpecialOfferGroupEntity;
                          const Text& last = offers->LastOfferId;
                          // An empty list is no error, whatever the last id says. With offers "a"
                          // and "b" running, a last id of "c" is reported. The report stops
                          // nothing: the offers are set below either way.
                          if (!offers->Running.empty() && !FindBy(offers->Running, &SpecialOfferGroupEntity::Id, last))
                              Logger::Global().LogAndReportError(Engine::Format(
                                  "SPECIAL OFFER CRITICAL ERROR! running do not contain LastOfferId {0}", last));
                          data._holders->SpecialOffers.SetSpecialOffers(offers);
                      }>(),
    ComponentRow::Keep<PlayerSharedOneTimeAdOffers, &PlayerData::_playerOneTimeAdOffers>(),
    ComponentRow::Keep<PlayerSharedRecommendations, &PlayerData::_cardRecommendations>(),
    ComponentRow::Keep<PlayerSharedWheelOfFortuneTickets, &PlayerData::_wheelOfFortuneTickets>(),
    ComponentRow::For<PlayerSharedWinChests,
                      [](PlayerData& data, const auto& chests) {
                          // Goes through the setter and not straight to the value, so that missing
                          // chests are dropped and listeners are told even of an equal list.
                          data.SetWinChestList(chests->Chests);
                          data._extraWinChest.Set(chests->ExtraWinChest);
                      }>(),
    ComponentRow::Keep<PlayerSharedLeagues, &PlayerData::_leagues>(),
    ComponentRow::Keep<PlayerSharedLavaEvent, &PlayerData::_lavaEvent>(),
    ComponentRow::For<PlayerSharedFeed,
                      [](PlayerData& data, const auto& feed) { data._profileViewCount.Set(feed->ProfileViews); }>(),
    ComponentRow::Keep<PlayerSharedFameInfo, &PlayerData::_fameInfo>(),
    ComponentRow::Keep<PlayerSharedABTests, &PlayerData::_abTests>(),
    ComponentRow::For<PlayerSharedConsumables,
                      [](PlayerData& data, const auto& consumables) {
                          // Boosters that turn a defeat are not shown anywhere.
                          std::erase_if(consumables->Consumables.Items(),
                                        [](const auto& each) { return each.Type == ConsumableType::WinOnLoose; });
                          // The items were erased from the component itself, not from a copy, and
                          // before this call, so the holder never gets to see them.
                          data._holders->Consumables.SetConsumables(consumables);
                      }>(),
    ComponentRow::For<PlayerSharedCinema,
                      [](PlayerData& data, const auto& cinema) { data._holders->AdCinema.SetAdCinema(cinema); }>(),
    ComponentRow::For<PlayerSharedRewardableEvents,
                      [](PlayerData& data, const auto& events) {
                          data._holders->EventRewards.SetRewardableEvents(events);
                      }>(),
    ComponentRow::For<PlayerSharedRewardsCalendar,
                      [](PlayerData& data, const auto& calendar) {
                          data._holders->FreeCalendar.SetCalendar(calendar);
                      }>(),
    ComponentRow::For<PlayerSharedDonateDaily,
                      [](PlayerData& data, const auto& daily) { data._holders->DonateDaily.SetDonateDaily(daily); }>(),
};

// Gives the values something to read before the first login. What is not set here keeps the
// default of its bound value.
PlayerData::PlayerData(EntityTemplatesHolder& templateHolder)
    : _templateHolder(templateHolder)
    , _playerInventory(templateHolder)
{
    _playerId.Set("1");
    _unlockedRooms.Set(Engine::EMPTY);
    _debug.Set(true);
    _adSet.Set(Vocabulary::NO_ADSET);
    // An empty set of attributes keeps the promise that they are never null, even before the
    // server has sent any.
    _playerAttributes.Set(std::make_shared<Models::PlayerAttributes>());
    _winChestList.Set(Engine::EMPTY);
    // Each change of the inventory, whether a new one, a preset or an upgrade, ends in this event,
    // so the setters below need not ask for new stats themselves.
    _playerInventory.OnInventoryUpdated.Add({*this, &PlayerData::UpdateStats});
}

// Handles a login. The model must not be null, as it is read at once.
void PlayerData::SetPlayerModel(const std::shared_ptr<PlayerSharedModel>& playerModel)
{
    _playerId.Set(playerModel->PlayerId);
    // The first model is kept, and so is any that comes while templates are missing. Otherwise the
    // kept one stays, and UpdateComponents writes the new components into it one by one.
    if (!_templateHolder.IsInited() || !_playerModel) {
        _playerModel = playerModel;
        if (!_templateHolder.IsInited())
            _templateHolder.OnInited.Add({*this, &PlayerData::HandleTemplateHolderInited});
    }
    // The components are gathered in a list of their own first. The model being walked may be the
    // kept one, and UpdateComponents writes into that, which must not happen during a walk over
    // its map.
    List<std::shared_ptr<IPlayerSharedComponent>> components = Engine::EMPTY;
    for (const auto& [name, component] : playerModel->Components)
        components.push_back(component);
    UpdateComponents(components);
    // Set last, so whoever waits for the login finds the components already in place.
    _isAuthorized.Set(true);
}

// The list is taken by value because missing entries are removed from it; the caller's list stays
// whole.
void PlayerData::UpdateComponents(List<std::shared_ptr<IPlayerSharedComponent>> components)
{
    TakeOver(components);
    for (const auto& component : components) {
        // The kept model is brought up to date before any listener hears of the component. There
        // is no model when components come ahead of the first login.
        if (_playerModel)
            _playerModel->SetComponent(component);
        OnComponentChanged(component);
    }
}

// Tries the rows from the top until one accepts. A component that no row knows changes no value
// here and is merely kept in the model.
void PlayerData::OnComponentChanged(const std::shared_ptr<IPlayerSharedComponent>& component)
{
    for (const ComponentRow& row : COMPONENT_ROWS)
        if (row.Apply(*this, component))
            return;
}

void PlayerData::HandleTemplateHolderInited()
{
    // Takes itself off the event, since one run is enough: later inventories reach UpdateStats
    // through OnInventoryUpdated.
    _templateHolder.OnInited.Remove({*this, &PlayerData::HandleTemplateHolderInited});
    UpdateStats();
}

// Works out the stats from the equipped gear and the equipped balls. It may be called at any time,
// as it does nothing until an inventory has come.
void PlayerData::UpdateStats()
{
    const auto& inventory = _playerInventory.InventoryModel();
    if (!inventory)
        return;
    // The preset is null when the active index points at none. Its items then count as an empty
    // list, so the stats are still worked out, just without gear.
    const auto preset = _playerInventory.ActivePreset();
    const auto& rack = inventory->Rackspot;
    _playerItemStats.UpdateStats(preset ? preset->Entities : List<Text>(), rack ? rack->Entities : List<Text>(),
                                 *inventory, _templateHolder);
}

std::shared_ptr<Attributes::PlayerAbstractAttribute> PlayerData::GetAttribute(std::string_view name) const
{
    const auto& attributes = _playerAttributes.Value();
    return attributes ? attributes->Find<Attributes::PlayerAbstractAttribute>(name) : nullptr;
}

Engine::Map<Text, int32_t> PlayerData::GetAnalyticPlayerStats() const
{
    return {{"speed", _playerItemStats.SpeedStat().Get()},
            {"accuracy", _playerItemStats.AccuracyStat().Get()},
            {"loft", _playerItemStats.LoftStat().Get()},
            {"luck", _playerItemStats.StaminaStat().Get()},
            {"concentration", _playerItemStats.ConcentrationStat().Get()}};
}

// A step is listed when it is unlocked, has no level progress and its id is not in the stored
// list. With "a" and "b" unlocked and untouched and "a" stored as viewed, the answer is "b" alone.
std::vector<Text> PlayerData::GetUnviewedActivities() const
{
    const std::vector<std::string> viewed = PlayerStorage::GetList(VIEWED_ACTIVITIES_KEY);
    std::vector<Text> unviewed;
    if (!_fameInfo.Value())
        return unviewed;
    // Levels and steps are checked for null here, one by one, before they are read.
    for (const auto& level : _fameInfo.Value()->Progress)
        if (level)
            for (const auto& step : level->FameStepProgresses)
                if (step && step->Unlocked && step->LevelProgress.empty()
                    && std::ranges::find(viewed, step->FameStep.Str()) == viewed.end())
                    unviewed.push_back(step->FameStep);
    return unviewed;
}

// Const, so that screens holding the read-only view can call it. It changes the phone's storage
// and tells _fameInfo anew, which is mutable for this reason.
void PlayerData::MarkPVEActivityViewed(const Text& id) const
{
    std::vector<std::string> viewed = PlayerStorage::GetList(VIEWED_ACTIVITIES_KEY);
    // A second call for the same id neither writes to storage nor wakes listeners, and the stored
    // list stays free of duplicates.
    if (std::ranges::find(viewed, id.Str()) != viewed.end())
        return;
    viewed.push_back(id);
    PlayerStorage::SetList(VIEWED_ACTIVITIES_KEY, viewed, /*saveImmediately=*/true);
    // The pointer is the same as before, so the set must be forced to tell anybody. It comes after
    // the save, because a listener that calls GetUnviewedActivities reads the storage again.
    _fameInfo.Set(_fameInfo.Value(), /*forced=*/true);
}

void PlayerData::SetWheelOfFortuneItems(std::shared_ptr<GetSpinnerItemsResponse> response)
{
    _wheelOfFortuneRewards.Set(std::move(response));
}
void PlayerData::SetWinChestList(WinChests winChests)
{
    // Missing chests go before the list is set, as listeners run during the set and read the
    // entries unchecked.
    TakeOver(winChests);
    _winChestList.Set(std::move(winChests), /*forced=*/true);
}
void PlayerData::SetCurrentOneTimeOffer(std::shared_ptr<SpecialOffer::OneTimeOffer> oneTimeOffer)
{
    _holders->OneTimeOffer.SetOneTimeOffer(std::move(oneTimeOffer));
}
void PlayerData::SetMMChest(std::shared_ptr<Shared::Messages::MainMenuChest> mainMenuChest)
{
    // Forced, so that a chest changed in place, behind the same pointer, is told too.
    _mainMenuChest.Set(std::move(mainMenuChest), /*forced=*/true);
}
void PlayerData::SetLastMatchResult(std::shared_ptr<MatchCompleted> lastMatchData)
{
    _holders->LastMatch.SetLastMatchCompleted(std::move(lastMatchData));
}
void PlayerData::SetArsenalPresets(int32_t activePreset, ArsenalPresets presets)
{
    // The inventory raises its update event from here, and through it the stats follow the new
    // preset.
    _playerInventory.UpdateArsenalPresets(activePreset, std::move(presets));
}
void PlayerData::SetRackspotPreset(std::shared_ptr<Entities::RackspotPreset> preset)
{
    _playerInventory.UpdateRackspotPreset(std::move(preset));
}

// Takes the balances after the purchase, not the price. They are set before the item, so listeners
// of the inventory update already read the new money.
void PlayerData::UpgradeItem(uint64_t silver, uint64_t gold, std::shared_ptr<BaseEntity> upgradedEntity)
{
    _currenrySilver.Set(silver);
    _currenryGold.Set(gold);
    _playerInventory.UpgradeEntity(std::move(upgradedEntity));
}

void PlayerData::SetPlayerVisual(const Text& nick, const Text& avatar)
{
    if (!nick.empty())
        _nick.Set(nick);
    if (!avatar.empty())
        _avatarID.Set(avatar);
}

void PlayerData::SetPlayerAttributes(std::shared_ptr<Models::PlayerAttributes> attributes)
{
    TakeOver(attributes);
    // Null is replaced by an empty set, which keeps the attributes non-null for all who read them.
    _playerAttributes.Set(attributes ? std::move(attributes) : std::make_shared<Models::PlayerAttributes>());
}

} // namespace Client

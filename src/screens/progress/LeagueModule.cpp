/*
 * Keeps two league tables, one for the current and one for the previous season, and fills them
 * from the server. The player's data says which league and version each table belongs to, and a
 * change of season asks for a table again once the config has been loaded. Ask empties a table and
 * sends a request, and the answer is matched to its table by the request's id. The getters search
 * whichever tables fit the given league and version, so while an answer is on its way they find
 * nothing there.
 */
#include "screens/progress/LeagueModule.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Progress.h"
#include "core/services/FailedAnswer.h"
#include "engine/base/Clock.h"
#include "foundation/PlayerStorage.h"
#include "model/leagues/LeagueMessages.h"
#include "model/leagues/LeagueSeason.h"
#include "model/leagues/LeaguesConfig.h"
#include "model/match/ShortPlayerData.h"
#include "network/NetworkLayer.h"

using namespace Shared::Messages::Leagues;
using Engine::Text;
using Shared::Messages::Configs::LeaguesConfig;
using Shared::Messages::Models::PlayerSharedLeagues;

namespace Client {

LeagueModule::LeagueModule(IPlayerData& playerData, Network::NetworkLayer& networkLayer)
    : _playerData(playerData)
    , _networkLayer(networkLayer)
    , _current(RatingKind::Current, CurrentLeagueRatingUpdated)
    , _previous(RatingKind::Previous, PreviousLeagueRatingUpdated)
{
    // True here means that nothing is awaited, although both tables are still empty.
    // CheckOldLeagues asks for them all the same, because AskedAt has no value yet.
    CurrentLeagueRatingUpdated.Set(true);
    PreviousLeagueRatingUpdated.Set(true);
    networkLayer.RegisterHandler<GetRatingResponse>({*this, &LeagueModule::HandleRatingResponse});
    networkLayer.RegisterHandler<PromoteLeagueResponse>({*this, &LeagueModule::HandlePromotion});
    networkLayer.OnDisconnect.Add({*this, &LeagueModule::OnDisconnect});
    playerData.Leagues().Bind(
        ValueChangedDelegate<std::shared_ptr<PlayerSharedLeagues>>(*this, &LeagueModule::HandleLeaguesChanged));
}

LeagueModule::~LeagueModule() = default;

bool LeagueModule::IsUnlocked() const
{
    return _playerData.LastUnlockerRoomId().Get() >= Game::Constants::LEAGUE_UNLOCKED_ROOM_ID;
}

std::shared_ptr<LeagueInfo> LeagueModule::InfoOf(const Standing& standing) const
{
    const auto& leagues = _playerData.Leagues().Get();
    if (!leagues)
        return nullptr;
    return standing.Kind == RatingKind::Current ? leagues->CurrentLeagueInfo : leagues->PreviousLeagueInfo;
}

void LeagueModule::HandleLeaguesChanged(const std::shared_ptr<PlayerSharedLeagues>& /*leagues*/)
{
    for (Standing* standing : {&_current, &_previous}) {
        const auto info = InfoOf(*standing);
        // The old season is copied before it is overwritten, to be compared below. Going from
        // version 3 to 4 of the same league counts as a change. A missing VersionInfo gives
        // version 0, which stays distinct from the -1 of a player without a league.
        const LeagueVersionInfo before = standing->Season;
        standing->Season = info ? LeagueVersionInfo{info->LeagueId, info->VersionInfo ? info->VersionInfo->Version : 0}
                                : LeagueVersionInfo::Empty();
        // A season has ended while the tables were known.
        if (_leaguesConfig && !standing->Season.IsThis(before.Id, before.Version))
            Ask(*standing);
    }
}

// --- Asking for the tables

void LeagueModule::CheckLeagues()
{
    Ask(_current);
    Ask(_previous);
}

void LeagueModule::CheckOldLeagues()
{
    constexpr double STILL_NEW = 60.0; // seconds
    // A table that is still awaited is asked for again, whatever its age. A complete one is kept
    // for a minute: asked for at 100 s, it stays at 150 s and is renewed at 161 s. AskedAt is
    // tested before it is read.
    for (Standing* standing : {&_current, &_previous})
        if (!standing->IsComplete.Get() || !standing->AskedAt
            || Engine::Clock::RealTime() - *standing->AskedAt > STILL_NEW)
            Ask(*standing);
}

void LeagueModule::OnDisconnect(int32_t /*responseCode*/)
{
    // Without a time, both tables count as old at the next CheckOldLeagues. Their places stay
    // until Ask empties them.
    for (Standing* standing : {&_current, &_previous})
        standing->AskedAt.reset();
}

void LeagueModule::RequestLeagueInfo(const Text& leagueId, int32_t version)
{
    for (Standing* standing : {&_current, &_previous})
        if (standing->Season.IsThis(leagueId, version))
            Ask(*standing);
}

void LeagueModule::Ask(Standing& standing)
{
    const auto info = InfoOf(standing);
    // Without a part in the season there is nothing to ask for, and the table keeps its state, so
    // nobody is left waiting for an answer.
    if (!info)
        return;
    standing.IsComplete.Set(false);
    if (!_leaguesConfig)
        _leaguesConfig = ConfigLocator::GetTypedConfig<LeaguesConfig>();
    const auto league = _leaguesConfig ? _leaguesConfig->GetById(info->LeagueId) : nullptr;
    if (!league)
        Logger::Global().LogError("There is no league {0}", info->LeagueId);
    // A negative maximum would turn into a huge size in the reserve below, so it is raised to 0. A
    // league missing from the config also gives 0.
    const int32_t playerCount = league ? std::max(league->MaxPlayers, 0) : 0;
    standing.Slots.clear();
    standing.Slots.reserve(static_cast<size_t>(playerCount));

    // The whole league comes in one page. With the new request, the answer to an earlier one no longer counts.
    standing.Request = std::make_shared<GetRatingRequest>();
    standing.Request->RatingKind = standing.Kind;
    standing.Request->PageSize = playerCount;
    standing.AskedAt = Engine::Clock::RealTime();
    _networkLayer.Ask(standing.Request);
}

void LeagueModule::HandleRatingResponse(const std::shared_ptr<GetRatingResponse>& answer)
{
    // After a failed answer the table stays incomplete, which makes the next CheckOldLeagues ask
    // for it again.
    if (HasFailed(*answer))
        return;
    for (Standing* standing : {&_current, &_previous}) {
        if (!standing->Request || standing->Request->RequestId != answer->RequestId)
            continue;
        standing->Request.reset();
        // Places without a profile are left out, since the getters read slot->Profile without a
        // check. The table is declared complete only after this loop, so that listeners find it
        // filled.
        for (const auto& slot : answer->Slots)
            if (slot && slot->Profile)
                standing->Slots.push_back(slot);
        standing->IsComplete.Set(true);
    }
}

void LeagueModule::HandlePromotion(const std::shared_ptr<PromoteLeagueResponse>& answer)
{
    if (!answer->Error)
        UnseenPromotion = answer;
}

// --- What stands in them

std::vector<const LeagueModule::Standing*> LeagueModule::StandingsOf(const Text& leagueId, int32_t version) const
{
    std::vector<const Standing*> found;
    for (const Standing* standing : {&_previous, &_current})
        if (standing->Season.IsThis(leagueId, version))
            found.push_back(standing);
    return found;
}

int32_t LeagueModule::GetLeaguePlayerCount(const Text& leagueId, int32_t version) const
{
    const auto standings = StandingsOf(leagueId, version);
    return standings.empty() ? 0 : static_cast<int32_t>(standings.front()->Slots.size());
}

std::shared_ptr<RatingSlot> LeagueModule::GetLeagueRatingSlotByIndex(const Text& leagueId, int32_t version,
                                                                     int32_t index) const
{
    for (const Standing* standing : StandingsOf(leagueId, version)) {
        // An index outside the previous season's table is still tried in the current one when both
        // are of the same season.
        if (index < 0 || static_cast<size_t>(index) >= standing->Slots.size())
            continue;
        const auto& slot = standing->Slots[static_cast<size_t>(index)];
        // The player's new name or picture is seen at once.
        if (standing == &_current && slot->Profile->PlayerId == _playerData.PlayerId().Get()) {
            // This writes into the kept place itself, not into a copy. The previous season's table
            // keeps the name and picture that the server sent.
            slot->Profile->Nick = _playerData.Nick().Get();
            slot->Profile->Avatar = _playerData.AvatarID().Get();
        }
        return slot;
    }
    return nullptr;
}

int32_t LeagueModule::GetLeagueRatingSlotIndexForPlayerId(const Text& leagueId, int32_t version,
                                                          std::string_view playerId) const
{
    for (const Standing* standing : StandingsOf(leagueId, version)) {
        const auto found = std::ranges::find_if(standing->Slots,
                                                [&](const auto& slot) { return slot->Profile->PlayerId == playerId; });
        if (found != standing->Slots.end())
            return static_cast<int32_t>(found - standing->Slots.begin());
    }
    return -1;
}

// --- How far the player knows them

LeagueModule::LeagueAppearanceState LeagueModule::LeagueAppearance() const
{
    // The number itself is stored, so the values of the enum must keep their meaning: 0 is Closed,
    // 1 Unlocked and 2 Opened.
    return static_cast<LeagueAppearanceState>(PlayerStorage::GetInt(Vocabulary::LEAGUE_STATE));
}

void LeagueModule::SetLeagueAppearance(LeagueAppearanceState state)
{
    // Saved before the event, so that a listener who calls LeagueAppearance reads the new state.
    PlayerStorage::SetInt(Vocabulary::LEAGUE_STATE, static_cast<int32_t>(state), /*saveImmediately=*/true);
    OnLeagueAppearanceChanged.Raise(state);
}

} // namespace Client

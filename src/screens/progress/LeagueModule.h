#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "foundation/BindType.h"

namespace Shared::Messages {
namespace Configs {
struct LeaguesConfig;
}
namespace Leagues {
enum class RatingKind : int32_t;
struct GetRatingRequest;
struct GetRatingResponse;
struct LeagueInfo;
struct PromoteLeagueResponse;
struct RatingSlot;
} // namespace Leagues
namespace Models {
struct PlayerSharedLeagues;
}
} // namespace Shared::Messages

namespace Client {

/// The tables of the player's league: that of the running season and that of the last one. Each is complete or on its
/// way from the server.
class LeagueModule final : public Engine::Object {
public:
    using RatingSlot = Shared::Messages::Leagues::RatingSlot;

    /// Tells how far the player has come to know the leagues.
    enum class LeagueAppearanceState : int32_t { Closed, Unlocked, Opened };

    /// The league and the season that a table belongs to.
    struct LeagueVersionInfo {
        Engine::Text Id;
        int32_t Version;

        static LeagueVersionInfo Empty() { return {"", -1}; }
        bool IsThis(const Engine::Text& id, int32_t version) const { return Id == id && Version == version; }
    };

    // These values tell whether the tables are complete.
    BindType<bool> CurrentLeagueRatingUpdated;
    BindType<bool> PreviousLeagueRatingUpdated;
    /// Also raised when the state is set to what it was.
    Engine::Event<LeagueAppearanceState> OnLeagueAppearanceChanged;
    /// What the server gave for the last season, until the player has seen it. Its answer may find them in a match.
    std::shared_ptr<Shared::Messages::Leagues::PromoteLeagueResponse> UnseenPromotion;

    LeagueModule(IPlayerData& playerData, Network::NetworkLayer& networkLayer);
    ~LeagueModule();

    /// Answers whether the player has the room with which leagues open.
    bool IsUnlocked() const;

    /// Asks for both tables anew.
    void CheckLeagues();
    /// Asks for those that did not come within the last minute.
    void CheckOldLeagues();
    /// Asks anew for the table of this season.
    void RequestLeagueInfo(const Engine::Text& leagueId, int32_t version);

    // --- The table of a season; nothing for one that is neither the current nor the previous

    int32_t GetLeaguePlayerCount(const Engine::Text& leagueId, int32_t version) const;
    /// Gives a place of the table, or null when there is none. The answer must not be kept, as the next request empties
    /// the table.
    std::shared_ptr<RatingSlot> GetLeagueRatingSlotByIndex(const Engine::Text& leagueId, int32_t version,
                                                           int32_t index) const;
    /// Gives the player's index in the table, or -1 when they are not in it.
    int32_t GetLeagueRatingSlotIndexForPlayerId(const Engine::Text& leagueId, int32_t version,
                                                std::string_view playerId) const;

    /// Gives the value that is kept on the phone.
    LeagueAppearanceState LeagueAppearance() const;
    void SetLeagueAppearance(LeagueAppearanceState state);

private:
    /// One season and its table.
    struct Standing {
        Standing(Shared::Messages::Leagues::RatingKind kind, BindType<bool>& isComplete)
            : Kind(kind)
            , IsComplete(isComplete)
        {
        }
        const Shared::Messages::Leagues::RatingKind Kind;
        BindType<bool>& IsComplete;
        LeagueVersionInfo Season = LeagueVersionInfo::Empty();
        std::vector<std::shared_ptr<RatingSlot>> Slots; ///< The places, the best first.
        std::shared_ptr<Shared::Messages::Leagues::GetRatingRequest> Request; ///< The request that is not answered yet.
        std::optional<double> AskedAt; ///< The real time of the latest request in this connection.
    };

    void HandleLeaguesChanged(const std::shared_ptr<Shared::Messages::Models::PlayerSharedLeagues>& leagues);
    /// Gives the player's part in a season, or null when there is none.
    std::shared_ptr<Shared::Messages::Leagues::LeagueInfo> InfoOf(const Standing& standing) const;
    void Ask(Standing& standing);
    /// The next sign-in may be another player's.
    void OnDisconnect(int32_t responseCode);
    void HandleRatingResponse(const std::shared_ptr<Shared::Messages::Leagues::GetRatingResponse>& answer);
    void HandlePromotion(const std::shared_ptr<Shared::Messages::Leagues::PromoteLeagueResponse>& answer);
    /// The previous season's comes first where both are of one season.
    std::vector<const Standing*> StandingsOf(const Engine::Text& leagueId, int32_t version) const;

    IPlayerData& _playerData;
    Network::NetworkLayer& _networkLayer;
    /// The config of the leagues, which is null before its first use.
    std::shared_ptr<Shared::Messages::Configs::LeaguesConfig> _leaguesConfig;
    Standing _current;
    Standing _previous;
};

} // namespace Client

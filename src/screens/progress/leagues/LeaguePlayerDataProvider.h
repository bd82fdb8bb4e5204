#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "screens/progress/leagues/LeagueCells.h"
#include "ui/scroll/ScrollViewData.h"

namespace Shared::Messages::Configs {
struct LeagueDescription;
struct LeaguesConfig;
} // namespace Shared::Messages::Configs

namespace UISystem {

/// Knows in which row of the list a place of the table stands.
class ILeaugePlayerCellProvider {
public:
    /// Gives the row of a place. Places count from 0 here, and -1 stays -1.
    virtual int GetActualCellIndex(int place) const = 0;

protected:
    ~ILeaugePlayerCellProvider() = default;
};

/// The list with the table of one season of a league: its players by place, with a heading below those who rise and one
/// above those who fall. It can show one player at another place, for the table as it was before a match.
class LeaguePlayerDataProvider final : public Engine::Object,
                                       public IScrollViewDataSource,
                                       public IScrollViewDelegate,
                                       public ILeaugePlayerCellProvider {
public:
    Engine::Event<const Engine::Text&> OnChestIconClicked; ///< Tells the id of the chest's template.
    Engine::Event<const Engine::Text&> OnProfileClicked; ///< Tells the player's id.
    /// Tells whether the player's own row is seen, and which row that is.
    Engine::Event<bool, int> OnPlayerCellVisibilityChanged;

    explicit LeaguePlayerDataProvider(Client::CoreLoop::CoreServices& services);

    void Init(const Engine::Text& leagueId, int32_t version);
    void Clear();

    /// Gives the row at which the list is opened, a little above the player.
    int GetTargetCellIndex() const;
    /// Gives the player's row, or -1 when they are not in the list.
    int GetPlayerCellIndex() const;
    int GetActualCellIndex(int place) const override;

    void MovePlayerCell(int fromPlace, int toPlace);
    void ResetMovedCell() { MovePlayerCell(-1, -1); }

    /// Fills a copy of the player's own row.
    void SetupPlayerCell(LeaguePlayerCell& cell) const;

    int GetCellsCount() override { return _totalCount; }
    std::string GetCellTypeKeyForIndex(int index) override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;
    void CellWillHide(UIScrollViewCell& cell) override;

private:
    int PlayerPlace() const;
    /// Gives the index of the player who is shown at a place.
    int GetModifiedPlayerIndex(int place) const;
    LeaguePlayerCell::Place DescribePlace(int place) const;
    void RaiseChest(const Engine::Text& chestId) { OnChestIconClicked.Raise(chestId); }
    void RaiseProfile(const Engine::Text& playerId) { OnProfileClicked.Raise(playerId); }
    void HandleCellVisibilityChanged(UIScrollViewCell& cell);

    Client::CoreLoop::CoreServices& _services;
    Client::LeagueModule& _leagueModule;
    /// The config of the leagues, which is kept from `Init` to `Clear`.
    std::shared_ptr<Shared::Messages::Configs::LeaguesConfig> _leagueConfig;
    std::shared_ptr<Shared::Messages::Configs::LeagueDescription> _activeLeagueDesc;
    Engine::Text _leagueId = "";
    int32_t _leagueVersion = -1;
    // These are the rows of the headings. They are below 0 when there is none.
    int _promotionZoneIndex = -1;
    int _demotionZoneIndex = -1;
    int _totalCount = 0;
    // These are the places of the player who is shown elsewhere. They are -1 when nobody is.
    int _movedFromIndex = -1;
    int _movedToIndex = -1;
};

} // namespace UISystem

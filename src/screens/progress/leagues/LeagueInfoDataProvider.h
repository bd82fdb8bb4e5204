#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Object.h"
#include "engine/base/Text.h"
#include "ui/scroll/ScrollViewData.h"

namespace Shared::Messages::Configs {
struct LeagueDescription;
struct LeaguesConfig;
} // namespace Shared::Messages::Configs

namespace UISystem {

/// The list of all leagues, the lowest first.
class LeagueInfoDataProvider final : public Engine::Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    explicit LeagueInfoDataProvider(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

    void Init(const Engine::Text& playersLeagueId);
    void Clear();

    /// Gives the row of the player's league, or -1 when it is not among them.
    int GetPlayerCellIndex() const;
    /// Gives the row at which the list is opened, a little below the player's league.
    int GetTargetCellIndex() const;

    int GetCellsCount() override { return static_cast<int>(_leagueDescriptions.size()); }
    std::string GetCellTypeKeyForIndex(int /*index*/) override { return "Info"; }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;

private:
    Client::CoreLoop::CoreServices& _services;
    /// The config of the leagues, which is kept from `Init` to `Clear`.
    std::shared_ptr<Shared::Messages::Configs::LeaguesConfig> _leagueConfig;
    std::vector<std::shared_ptr<Shared::Messages::Configs::LeagueDescription>> _leagueDescriptions;
    Engine::Text _currentPlayerLeagueId = "";
};

} // namespace UISystem

#pragma once

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "ui/NoticeWindow.h"

namespace Client {

/// How far the player has come to know the leagues.
enum class LeagueAppearanceState : int32_t { Closed, Unlocked, Opened };

/// The player's league, of which nothing is known but whether it is open.
class LeagueModule final : public Engine::Object {
public:
    LeagueAppearanceState LeagueAppearance = LeagueAppearanceState::Closed;

    LeagueModule(IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/) {}

    void CheckLeagues() {}
};

/// Takes the player up to the next league. Nobody rises.
class LeaguePromotionModule final : public Engine::Object {
public:
    Engine::Event<> OnLeaguePromotionEnded;

    LeaguePromotionModule(IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/,
                          EntityTemplatesHolder& /*templateHolder*/, LeagueModule& /*leagueModule*/,
                          ClientAnalytic& /*analytics*/, PlayerVisualManager& /*playerVisualManager*/,
                          AdIntegration& /*adIntegration*/)
    {
    }

    bool ShouldShowLeaguePromotion() const { return false; }
    void ShowLeaguePromotion() { OnLeaguePromotionEnded.Raise(); }
};

} // namespace Client

namespace UISystem {

/// The table of the player's league.
class LeagueInfoPopupController final : public NoticeWindow {
public:
    LeagueInfoPopupController(Client::IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/,
                              Client::EntityTemplatesHolder& /*templateHolder*/, Client::LeagueModule& /*leagueModule*/,
                              Client::ClientAnalytic& /*analytics*/,
                              Client::PlayerVisualManager& /*playerVisualManager*/,
                              Client::JournalModule& /*journalModule*/)
        : NoticeWindow("League")
    {
    }
};

} // namespace UISystem

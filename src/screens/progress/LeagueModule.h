#pragma once

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "ui/windows/NoticeWindow.h"

namespace Client {

/// How far the player has come to know the leagues.
enum class LeagueAppearanceState : int32_t { Closed, Unlocked, Opened };

/// The player's league, of which nothing is known but whether it is open.
class LeagueModule final : public Engine::Object {
public:
    LeagueAppearanceState LeagueAppearance = LeagueAppearanceState::Closed;

    LeagueModule(IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/) { }

    void CheckLeagues() { }
};

/// Takes the player up to the next league. Nobody rises.
class LeaguePromotionModule final : public Engine::Object {
public:
    Engine::Event<> OnLeaguePromotionEnded;

    explicit LeaguePromotionModule(CoreLoop::CoreServices& /*services*/) { }

    bool ShouldShowLeaguePromotion() const { return false; }
    void ShowLeaguePromotion() { OnLeaguePromotionEnded.Raise(); }
};

} // namespace Client

namespace UISystem {

/// The table of the player's league.
class LeagueInfoPopupController final : public NoticeWindow {
public:
    explicit LeagueInfoPopupController(Client::CoreLoop::CoreServices& /*services*/)
        : NoticeWindow("League")
    {
    }
};

} // namespace UISystem

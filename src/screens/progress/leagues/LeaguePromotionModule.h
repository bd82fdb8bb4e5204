#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"

namespace Shared::Messages::Leagues {
struct PromoteLeagueResponse;
}
namespace UISystem {
class BaseController;
class LeagueInfoPopupController;
class NewLeaguePopupController;
class WaitingWindowController;
} // namespace UISystem

namespace Client {

struct LeagueVisualConfigData;

/// Takes a player who has risen up to the next league, window by window: the table of the ended season, its reward, the
/// new league, and where that one stands among the others.
class LeaguePromotionModule final : public Engine::Object {
public:
    Engine::Event<> OnLeaguePromotionEnded; ///< not after a refusal of the server

    explicit LeaguePromotionModule(CoreLoop::CoreServices& services);
    ~LeaguePromotionModule();

    /// The player has risen, or stayed in the highest league, and the reward waits or was not seen yet.
    bool ShouldShowLeaguePromotion() const;
    void ShowLeaguePromotion();
    /// For developers: with a made-up reward.
    void TestShowLeaguePromotion();
    /// Celebrates a league, whichever the player is in.
    static std::shared_ptr<UISystem::NewLeaguePopupController> MakeNewLeaguePopup(const LeagueVisualConfigData& visual);

private:
    using PromoteLeagueResponse = Shared::Messages::Leagues::PromoteLeagueResponse;

    /// How the player's league stands to that of the last season: above 0 it is a higher one.
    struct Step {
        int Difference = 0;
        bool IsHighest = false; ///< nobody rises from the present one
    };
    /// False without both leagues.
    bool FindStep(Step& step) const;

    void OnPromoteLeagueResponse(const std::shared_ptr<PromoteLeagueResponse>& answer);
    void StopWaiting();
    /// No answer has come: the menu goes on, and the answer is seen when nothing lies over it.
    void GiveUp();
    void ShowWhenAlone();
    // One after the other.
    void ShowLastSeason();
    void OnLastSeasonHidden(UISystem::BaseController& popup);
    void ShowNewLeague();
    void OnNewLeagueHidden(UISystem::BaseController& popup);
    void ShowLadder();
    void OnLadderHidden(UISystem::BaseController& popup);

    CoreLoop::CoreServices& _services;
    std::shared_ptr<UISystem::WaitingWindowController> _waitingWindow;
    std::shared_ptr<UISystem::LeagueInfoPopupController> _leagueInfoPopup; ///< shown twice
    std::shared_ptr<UISystem::NewLeaguePopupController> _newLeaguePopup;
};

} // namespace Client

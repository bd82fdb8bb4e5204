#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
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

/// Leads a player who has risen to the next league, window by window: the table of the ended season, its reward, the
/// new league, and where that one stands among the others.
class LeaguePromotionModule final : public Engine::Object {
public:
    /// The player has seen everything. The event does not come after a refusal of the server.
    Engine::Event<> OnLeaguePromotionEnded;

    explicit LeaguePromotionModule(CoreLoop::CoreServices& services);
    ~LeaguePromotionModule();

    /// The player has risen, or stayed in the highest league, and the reward waits or was not seen yet.
    bool ShouldShowLeaguePromotion() const;
    void ShowLeaguePromotion();
    /// Shows the windows for developers, with a made-up reward.
    void TestShowLeaguePromotion();
    /// Makes the window that celebrates a league, whichever the player is in.
    static std::shared_ptr<UISystem::NewLeaguePopupController> MakeNewLeaguePopup(const LeagueVisualConfigData& visual);

private:
    using PromoteLeagueResponse = Shared::Messages::Leagues::PromoteLeagueResponse;

    /// The difference between the player's league and that of the last season. It is above 0 when the new league is
    /// higher.
    struct Step {
        int Difference = 0;
        bool IsHighest = false; ///< Nobody can rise from the present league.
    };
    /// Finds the difference. The answer is false when one of the leagues is missing.
    bool FindStep(Step& step) const;

    void OnPromoteLeagueResponse(const std::shared_ptr<PromoteLeagueResponse>& answer);
    void StopWaiting();
    /// No answer has come: the menu goes on, and the answer is seen when nothing lies over it.
    void GiveUp();
    // These functions each show one window, and the next follows when it closes.
    void ShowLastSeason();
    void OnLastSeasonHidden(UISystem::BaseController& popup);
    void ShowNewLeague();
    void OnNewLeagueHidden(UISystem::BaseController& popup);
    void ShowLadder();
    void OnLadderHidden(UISystem::BaseController& popup);

    CoreLoop::CoreServices& _services;
    PendingRequest<PromoteLeagueResponse> _request;
    std::shared_ptr<UISystem::WaitingWindowController> _waitingWindow;
    std::shared_ptr<UISystem::LeagueInfoPopupController> _leagueInfoPopup; ///< The popup is shown twice.
    std::shared_ptr<UISystem::NewLeaguePopupController> _newLeaguePopup;
};

} // namespace Client

#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Graphic;
}
namespace Shared::Messages {
struct LeagueChanges;
}

namespace UISystem {

class LeagueBody;
class UIButton;
class UIWindowAnimator;

class LeagueInfoPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose; ///< The area all around the table.
    Engine::Ref<Engine::SceneObject> LblClose;
    Engine::Ref<UISystem::LeagueBody> LeagueBody;
    Engine::Ref<Engine::SceneObject> Blocker;
    Engine::Ref<UIButton> BtnPromotionClose;
    Engine::Ref<Engine::Graphic> ImgPromotionBack;
    Engine::Ref<UIWindowAnimator> WindowAnimator; ///< The animator of the table.

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(LblClose), FIELD(LeagueBody), FIELD(Blocker),
           FIELD(BtnPromotionClose), FIELD(ImgPromotionBack), FIELD(WindowAnimator))
};

/// Shows the table of the player's league over whatever is on the screen. Whoever opens the popup then says what to
/// show.
class LeagueInfoPopupController final : public WindowController<LeagueInfoPopupView> {
public:
    explicit LeagueInfoPopupController(Client::CoreLoop::CoreServices& services);

    /// Shows how the player has risen in a match.
    void RunPlayerProgress(std::shared_ptr<Shared::Messages::LeagueChanges> changes);
    /// Shows how the last season ended. Nothing changes for a player who has none.
    void ShowPreviousLeagueLayout();
    /// Shows the ladder, on which the player's new league lights up.
    void ShowLeaguePromotion();

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ToPlainState();
    /// Runs a step when the table is fully open, which may be at once.
    void OnceOpen(Engine::Action<> step);
    void RunOpenedProgress();
    void RunOpenedPromotion();
    bool IsCurrentTableComplete() const;

    Client::CoreLoop::CoreServices& _services;
    std::shared_ptr<Shared::Messages::LeagueChanges> _leaguesPostmatchChanges;
};

} // namespace UISystem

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
    Engine::Ref<UIButton> BtnClose; ///< all around the table
    Engine::Ref<Engine::SceneObject> LblClose;
    Engine::Ref<UISystem::LeagueBody> LeagueBody;
    Engine::Ref<Engine::SceneObject> Blocker;
    Engine::Ref<UIButton> BtnPromotionClose;
    Engine::Ref<Engine::Graphic> ImgPromotionBack;
    Engine::Ref<UIWindowAnimator> WindowAnimator; ///< of the table

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(LblClose), FIELD(LeagueBody), FIELD(Blocker),
           FIELD(BtnPromotionClose), FIELD(ImgPromotionBack), FIELD(WindowAnimator))
};

/// The table of the player's league over whatever is on the screen. It is told what to show once it is shown.
class LeagueInfoPopupController final : public WindowController<LeagueInfoPopupView> {
public:
    explicit LeagueInfoPopupController(Client::CoreLoop::CoreServices& services);

    /// The player's way up in a match.
    void RunPlayerProgress(std::shared_ptr<Shared::Messages::LeagueChanges> changes);
    /// How the last season ended. Nothing changes for a player who has none.
    void ShowPreviousLeagueLayout();
    /// The ladder, on which the player's new league lights up.
    void ShowLeaguePromotion();

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ToPlainState();
    /// At once when the table is fully open.
    void OnceOpen(Engine::Action<> step);
    void RunOpenedProgress();
    void RunOpenedPromotion();
    bool IsCurrentTableComplete() const;

    Client::CoreLoop::CoreServices& _services;
    std::shared_ptr<Shared::Messages::LeagueChanges> _leaguesPostmatchChanges;
};

} // namespace UISystem

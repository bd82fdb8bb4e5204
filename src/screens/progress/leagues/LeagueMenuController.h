#pragma once

#include "core/services/Forward.h"
#include "screens/system/MenuPage.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class LeagueBody;

class LeagueMenuView final : public BaseView {
public:
    Engine::Ref<UISystem::UISwipedPage> SwipedPage;
    Engine::Ref<UISystem::LeagueBody> LeagueBody;
    Engine::Ref<Engine::SceneObject> InitialLock; ///< The lock is shown until the second room is open.

    FIELDS(FIELDS_OF(BaseView), FIELD(SwipedPage), FIELD(LeagueBody), FIELD(InitialLock))
};

/// The menu's page with the player's league.
class LeagueMenuController final : public MenuPage<LeagueMenuView> {
public:
    explicit LeagueMenuController(Client::CoreLoop::CoreServices& services);

    void SetPageActive(bool active) override;
    void OnPageFocus() override;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    bool AreLeaguesOpen() const;
    void ShowTable();

    Client::CoreLoop::CoreServices& _services;
};

} // namespace UISystem

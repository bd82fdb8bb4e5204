#pragma once

#include <string>

#include "core/services/Forward.h"
#include "engine/ui/Label.h"
#include "model/entities/EntityType.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

// These popups open by themselves after a match.

namespace UISystem {

class NewFameLevelWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<Engine::Label> LblFameLevel;
    Engine::Ref<UIHsvModifierUpdated> OjbNewLevelBack;
    Engine::Ref<UIShinyTransparent> OjbNewLevelShine;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(LblFameLevel), FIELD(OjbNewLevelBack), FIELD(OjbNewLevelShine))
};

/// Announces a level of fame. Whoever opened the window closes it.
class NewFameLevelWindowController final : public WindowController<NewFameLevelWindowView> {
public:
    Engine::Action<> OnCloseClicked;

    /// Sets the level, while the window is shown.
    void Setup(Shared::Messages::Entities::EntityRarity rarity, const std::string& fameLevelName);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
};

class RateUsPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnAmazing;
    Engine::Ref<UIButton> BtnNotSoGood;
    Engine::Ref<UIButton> BtnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnAmazing), FIELD(BtnNotSoGood), FIELD(BtnClose))
};

/// Asks happy players for a rating in the store.
class RateUsPopupController final : public WindowController<RateUsPopupView> {
public:
    explicit RateUsPopupController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;

private:
    void HandleAmazingClick(UIButton&);
    void HandleNotSoGoodClick(UIButton&);

    Client::CoreLoop::CoreServices& _services;
};

class DiscordJoinPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnJoin;
    Engine::Ref<UIButton> BtnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnJoin), FIELD(BtnClose))
};

/// Invites the player to the players' chat server.
class DiscordJoinPopupController final : public WindowController<DiscordJoinPopupView> {
public:
    explicit DiscordJoinPopupController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;

private:
    void HandleJoinClick(UIButton&);

    Client::CoreLoop::CoreServices& _services;
};

} // namespace UISystem

/*
 * Fills three popups and answers their buttons. Each controller subscribes to its buttons when its
 * window is shown and keeps the subscriptions in `_subscriptions`. The fame popup leaves closing
 * to its opener, through `OnCloseClicked`; the other two handle their answers here and report them
 * to analytics.
 */
#include "screens/menu/MenuPopups.h"

#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "foundation/PlayerStorage.h"
#include "integrations/ClientAnalytic.h"
#include "ui/windows/UIUtils.h"

using Shared::Messages::Entities::EntityRarity;

namespace UISystem {

// --- A new level of fame

void NewFameLevelWindowController::Setup(EntityRarity rarity, const std::string& fameLevelName)
{
    NewFameLevelWindowView& view = *LocalView();
    // The view is used without a null test, so the window must be shown before this call. A rarity
    // other than the three below leaves the hue as it was.
    view.LblFameLevel->SetText(fameLevelName);
    // The colours are turned from those of the backdrop, which is painted for common levels.
    if (rarity == EntityRarity::Common)
        view.OjbNewLevelBack->Hue = 0.0f;
    else if (rarity == EntityRarity::Rare)
        view.OjbNewLevelBack->Hue = 0.187f;
    else if (rarity == EntityRarity::Epic)
        view.OjbNewLevelBack->Hue = -0.465f;
}

void NewFameLevelWindowController::OnWindowDidShow()
{
    _subscriptions.Add(LocalView()->BtnClose->Command().OnClick, [this](UIButton&) {
        // A copy is called, so the running action survives if it replaces or clears
        // `OnCloseClicked`.
        const Engine::Action<> clicked = OnCloseClicked;
        clicked();
    });
    LocalView()->OjbNewLevelShine->Play();
}

void NewFameLevelWindowController::OnWindowWillHide()
{
    // The view may already be gone here, unlike when the window is shown.
    if (const NewFameLevelWindowView* view = LocalView())
        view->OjbNewLevelShine->Stop();
}

// --- A word in the store

void RateUsPopupController::OnWindowDidShow()
{
    const RateUsPopupView& view = *LocalView();
    _subscriptions.Add(view.BtnAmazing->Command().OnClick, {*this, &RateUsPopupController::HandleAmazingClick});
    _subscriptions.Add(view.BtnNotSoGood->Command().OnClick, {*this, &RateUsPopupController::HandleNotSoGoodClick});
    CloseWith({view.BtnClose});
}

void RateUsPopupController::HandleAmazingClick(UIButton& /*button*/)
{
    constexpr const char* EVENT = "rate_us_popup_rate";
    // Both trackers get the same event name.
    _services.ClientAnalytic().TrackEvent(EVENT);
    _services.ClientAnalytic().TrackAdjustEvent(EVENT);
    UIUtils::OpenStore();
}

void RateUsPopupController::HandleNotSoGoodClick(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("rate_us_popup_support");
    HideWindow();
}

// --- The players' chat server

void DiscordJoinPopupController::OnWindowDidShow()
{
    _subscriptions.Add(LocalView()->BtnJoin->Command().OnClick, {*this, &DiscordJoinPopupController::HandleJoinClick});
    CloseWith({LocalView()->BtnClose});
}

void DiscordJoinPopupController::HandleJoinClick(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("join_discord_popup_join");
    // Remembers that the button was pressed, not that the player really joined.
    PlayerStorage::SetBool(Client::Vocabulary::DISCORD_JOIN_PRESS_BUTTON_VALUE, true);
    UIUtils::OpenDiscord();
    HideWindow();
}

} // namespace UISystem

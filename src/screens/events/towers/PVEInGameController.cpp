/*
 * Prepares the screen of a running tower match, wires its settings button and the end of aiming,
 * and plays the opening animation and sound on request.
 */
#include "screens/events/towers/PVEInGameController.h"

#include "core/data/VocabularyKeys.h"

namespace UISystem {

PVEInGameController::PVEInGameController(Client::CoreLoop::CoreServices& services)
    : _settings(services, Client::Vocabulary::LEAVE_GAME_PVE_LOC_KEY)
{
}

void PVEInGameController::OnWindowDidShow()
{
    const PVEInGameView& view = *LocalView();
    // The animated parts stay hidden until StartGame plays their show animation.
    view._inGameAnimator->Hide();
    _subscriptions.Add(view._settingsBtn->Command().OnClick, [this](UIButton&) { _settings.Show(); });
    _subscriptions.Add(view._slingshotModule->OnAimEnded, {*this, &PVEInGameController::OnAimEnded});
}

void PVEInGameController::OnWindowWillHide() { _settings.Hide(); }

void PVEInGameController::StartGame()
{
    InGameAnimator().PlayShowAnimation();
    LocalView()->_soundBehaviour->Play(SoundTypes::IngameWelcome);
}

} // namespace UISystem

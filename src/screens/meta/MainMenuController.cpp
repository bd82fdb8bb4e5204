#include "screens/meta/MainMenuController.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

void MainMenuController::OnWindowDidShow()
{
    _subscriptions.Add(LocalView()->BtnPlay->Command().OnClick, {*this, &MainMenuController::OnPlay});
    _subscriptions.Add(LocalView()->BtnPractice->Command().OnClick, {*this, &MainMenuController::OnPractice});
}

void MainMenuController::OnWindowDidHide() { _subscriptions.Clear(); }

void MainMenuController::OnPractice(UIButton& /*button*/)
{
    OnPracticeStart.Raise(std::max(_services.PlayerData().LastUnlockerRoomId().Get(), 1));
}

} // namespace UISystem

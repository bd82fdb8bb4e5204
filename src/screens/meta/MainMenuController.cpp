#include "screens/meta/MainMenuController.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "foundation/Settings.h"
#include "model/match/MatchMessages.h"
#include "network/NetworkLayer.h"
#include "ui/widgets/UIButton.h"

using Shared::Messages::StartMatchRequest;
using Shared::Messages::StartMatchResponse;

namespace UISystem {

void MainMenuController::OnWindowDidShow()
{
    _subscriptions.Add(LocalView()->BtnPlay->Command().OnClick, {*this, &MainMenuController::OnPlay});
    _subscriptions.Add(LocalView()->BtnPractice->Command().OnClick, {*this, &MainMenuController::OnPractice});
    _services.NetworkLayer().RegisterHandler<StartMatchResponse>({*this, &MainMenuController::OnAnswer});
}

void MainMenuController::OnWindowDidHide()
{
    _subscriptions.Clear();
    _services.NetworkLayer().UnRegisterAllHandlers(this);
}

int32_t MainMenuController::Room() const { return std::max(_services.PlayerData().LastUnlockerRoomId().Get(), 1); }

void MainMenuController::OnPlay(UIButton& button)
{
    button.SetEnable(false); // until the answer
    const auto request = std::make_shared<StartMatchRequest>();
    request->RoomID = Room();
    request->ControlType = Settings::ControlType();
    _services.NetworkLayer().Send(request);
}

void MainMenuController::OnAnswer(const std::shared_ptr<StartMatchResponse>& response)
{
    LocalView()->BtnPlay->SetEnable(true);
    if (!response->Error)
        OnMatchStart.Raise();
}

void MainMenuController::OnPractice(UIButton& /*button*/) { OnPracticeStart.Raise(Room()); }

} // namespace UISystem

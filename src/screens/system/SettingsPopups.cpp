/*
 * Fills the popups that lead to outside pages and documents, and carries the deletion of an
 * account from the typed word to the server's answer. The privacy popup opens the confirmation on
 * the High layer. There the state of the buttons is worked out anew from the typed text and from
 * whether a request is waiting, after each change of either. An answer without an error ends in
 * ForgetPlayer, which clears the local data and drops the connection.
 */
#include "screens/system/SettingsPopups.h"

#include "core/services/CoreServices.h"
#include "engine/base/Utf.h"
#include "engine/ui/TextInput.h"
#include "foundation/Logger.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/ClientAnalytic.h"
#include "model/session/SessionMessages.h"
#include "network/NetworkLayer.h"
#include "screens/system/ChinaAgreementWindowController.h"
#include "screens/system/SocialLinks.h"
#include "ui/windows/WindowsPool.h"

using Shared::Messages::WipePlayerRequest;
using Shared::Messages::WipePlayerResponse;

namespace UISystem {

// --- The game's pages elsewhere

void SocialPopupController::OnWindowDidShow()
{
    SocialPopupView& view = *LocalView();
    AddSocialLinks(_subscriptions, view);
    CloseWith({view.BtnClose, view.BtnCloseFullsize});
}

// --- Privacy

void PrivacyPopupController::OnWindowDidShow()
{
    PrivacyPopupView& view = *LocalView();
    const std::pair<UIButton*, std::string> documents[] = {
        {view.BtnPrivacy.Get(), ChinaAgreementWindowController::PRIVACY_AGREEMENT_URL()},
        {view.BtnTermOfUse.Get(), ChinaAgreementWindowController::USER_AGREEMENT_URL()},
    };
    // Each handler keeps its own copy of the address, because the array is gone by the time of a
    // tap.
    for (const auto& [button, address] : documents)
        _subscriptions.Add(button->Command().OnClick,
                           [address = address](UIButton&) { Engine::App().OpenAddress(address); });
    CloseWith({view.BtnClose, view.BtnCloseFull});
    _subscriptions.Add(view.BtnDeleteAccount->Command().OnClick, [this](UIButton&) {
        const auto question = std::make_shared<DeleteAccountConfirmationController>(_services);
        WindowsPool::Instance().ShowWindow(question, WindowLayer::High);
    });
}

// --- The end of an account

DeleteAccountConfirmationController::DeleteAccountConfirmationController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _wipe(services.NetworkLayer(), {*this, &DeleteAccountConfirmationController::OnWiped})
{
}

void DeleteAccountConfirmationController::OnWindowDidShow()
{
    DeleteAccountConfirmationView& view = *LocalView();
    // The text is set before anyone listens to Changed, so ShowButtons is called by hand to bring
    // the buttons in line with it.
    view.LblDelete->SetTextSilently("");
    ShowButtons();
    _subscriptions.Add(view.LblDelete->Changed, [this](const std::string&) { ShowButtons(); });
    CloseWith({view.BtnCancel, view.CloseBtn});
    _subscriptions.Add(view.BtnDelete->Command().OnClick, [this](UIButton&) { Delete(); });
}

/// Shows the buttons. While the answer is awaited there is no way back.
void DeleteAccountConfirmationController::ShowButtons()
{
    DeleteAccountConfirmationView& view = *LocalView();
    const bool canLeave = !_wipe.IsWaiting();
    // The text is lowered before it is compared, so "Delete" and "DELETE" both match WORD, but
    // "delet" does not.
    view.BtnDelete->SetAvailable(canLeave && Engine::ToLower(view.LblDelete->Text()) == WORD);
    view.BtnCancel->SetAvailable(canLeave);
    view.CloseBtn->SetAvailable(canLeave);
}

void DeleteAccountConfirmationController::Delete()
{
    // The request goes out first, because ShowButtons reads IsWaiting and would otherwise show the
    // state from before it.
    _wipe.Send(std::make_shared<WipePlayerRequest>());
    ShowButtons();
}

void DeleteAccountConfirmationController::OnWiped(const std::shared_ptr<WipePlayerResponse>& response)
{
    // A null response and one with an error both give the buttons back, so that the player can try
    // again or leave. The view is touched only while the window is active, since the answer may
    // come late.
    if (!(response && ForgetPlayer(_services, *response)) && IsActive())
        ShowButtons();
}

bool ForgetPlayer(Client::CoreLoop::CoreServices& services, const WipePlayerResponse& response)
{
    if (response.Error) {
        Logger::Global().LogError("The account was not deleted: {0}", response.Error->Message);
        return false;
    }
    // The local data goes before the connection, so whatever reacts to the disconnect no longer
    // finds the old player.
    PlayerStorage::DeleteAll();
    services.ClientAnalytic().WipeAccount();
    services.NetworkLayer().Disconnect();
    return true;
}

} // namespace UISystem

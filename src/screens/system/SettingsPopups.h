#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class TextInput;
}

namespace Shared::Messages {
struct WipePlayerResponse;
}

namespace UISystem {

class UIButton;

/// The settings open these windows.

class SocialPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnCloseFullsize; ///< The area all around the popup.
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<UIButton> BtnFB;
    Engine::Ref<UIButton> BtnInstagram;
    Engine::Ref<UIButton> BtnReddit;
    Engine::Ref<UIButton> BtnGiphy;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnCloseFullsize), FIELD(BtnClose), FIELD(BtnFB), FIELD(BtnInstagram),
           FIELD(BtnReddit), FIELD(BtnGiphy))
};

/// Leads to the game's pages elsewhere.
class SocialPopupController final : public WindowController<SocialPopupView> {
protected:
    void OnWindowDidShow() override;
};

class PrivacyPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnCloseFull; ///< The area all around the popup.
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<UIButton> BtnPrivacy;
    Engine::Ref<UIButton> BtnTermOfUse;
    Engine::Ref<UIButton> BtnDeleteAccount;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnCloseFull), FIELD(BtnClose), FIELD(BtnPrivacy), FIELD(BtnTermOfUse),
           FIELD(BtnDeleteAccount))
};

/// Shows the documents that the player has agreed to, and the way to be forgotten.
class PrivacyPopupController final : public WindowController<PrivacyPopupView> {
public:
    explicit PrivacyPopupController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;

private:
    Client::CoreLoop::CoreServices& _services;
};

class DeleteAccountConfirmationView final : public BaseView {
public:
    Engine::Ref<Engine::TextInput> LblDelete;
    Engine::Ref<UIButton> BtnCancel;
    Engine::Ref<UIButton> BtnDelete;
    Engine::Ref<UIButton> CloseBtn;

    FIELDS(FIELDS_OF(BaseView), FIELD(LblDelete), FIELD(BtnCancel), FIELD(BtnDelete), FIELD(CloseBtn))
};

/// Deletes the account of a player who types that they want it.
class DeleteAccountConfirmationController final : public WindowController<DeleteAccountConfirmationView> {
public:
    static constexpr const char* WORD = "delete";

    explicit DeleteAccountConfirmationController(Client::CoreLoop::CoreServices& services);

protected:
    void OnWindowDidShow() override;

private:
    void ShowButtons();
    void Delete();
    void OnWiped(const std::shared_ptr<Shared::Messages::WipePlayerResponse>& response);

    Client::CoreLoop::CoreServices& _services;
    Client::PendingRequest<Shared::Messages::WipePlayerResponse> _wipe;
};

/// Forgets the player on the phone once the server has deleted the account, and signs in anew. When the response holds
/// an error, nothing changes, and the answer is false.
bool ForgetPlayer(Client::CoreLoop::CoreServices& services, const Shared::Messages::WipePlayerResponse& response);

} // namespace UISystem

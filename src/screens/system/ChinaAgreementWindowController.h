#pragma once

#include "ui/windows/PlainWindow.h"

namespace UISystem {

/// The publisher's terms. Nobody plays before they have accepted them.
class ChinaAgreementWindowController final : public PlainWindow {
public:
    static constexpr const char* ACCEPT_BUTTON = "Accept";
    static constexpr const char* REFUSE_BUTTON = "Refuse";

    ChinaAgreementWindowController(Engine::Action<> acceptCallback, Engine::Action<> refuseCallback)
        : _acceptCallback(std::move(acceptCallback))
        , _refuseCallback(std::move(refuseCallback))
    {
        const Engine::Action<> accept(*this, &ChinaAgreementWindowController::Accept);
        const Engine::Action<> refuse(*this, &ChinaAgreementWindowController::Refuse);
        SetContent({"Agreement",
                    "To play, accept the privacy policy and the user agreement.",
                    {},
                    {{ACCEPT_BUTTON, accept}, {REFUSE_BUTTON, refuse}}});
    }

    void Accept() { Close(_acceptCallback); }
    void Refuse() { Close(_refuseCallback); }

private:
    /// Takes a copy: it outlives this window.
    void Close(Engine::Action<> callback)
    {
        HideWindow();
        callback();
    }

    const Engine::Action<> _acceptCallback;
    const Engine::Action<> _refuseCallback;
};

} // namespace UISystem

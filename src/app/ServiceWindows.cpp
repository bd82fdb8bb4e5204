/*
 * Puts windows behind interfaces through which services ask for them. The reconnect window keeps
 * the wish apart from what is on the screen, and Update brings the two together. The publisher's
 * windows are made anew when asked for and carry the caller's actions.
 */
#include "app/ServiceWindows.h"

#include "core/data/Localization.h"
#include "screens/system/ChinaAgreementWindowController.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;

namespace Client::CoreLoop {

// Only notes the wish. The window appears with the next Update that finds a line needed, whereas
// Hide takes effect at once.
void ReconnectWindow::Show() { _isWanted = true; }

void ReconnectWindow::Hide()
{
    _isWanted = false;
    WindowsPool::Instance().HideWindow(_window);
}

void ReconnectWindow::Update(bool isLineNeeded)
{
    // Comparing with IsActive makes repeated calls harmless: the pool is called only when the
    // state has to change.
    const bool isShown = _isWanted && isLineNeeded;
    if (isShown && !_window->IsActive())
        WindowsPool::Instance().ShowWindow(_window, WindowLayer::Blocker);
    else if (!isShown && _window->IsActive())
        WindowsPool::Instance().HideWindow(_window);
}

void PublisherWindows::ShowAgreement(Engine::Action<> accepted, Engine::Action<> refused)
{
    const auto window = std::make_shared<ChinaAgreementWindowController>(std::move(accepted), std::move(refused));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
}

void PublisherWindows::ShowExitQuestion(Engine::Action<> exit)
{
    if (_exitQuestion && _exitQuestion->IsActive())
        return;
    using HSVButtonType = BaseAlertWindowController::HSVButtonType;
    _exitQuestion =
        std::make_shared<BaseAlertWindowController>("", Localization::GetTranslation("ExitPopUpAreyouSure").Str());
    // "No" is bound to the window itself, so the window must exist before its buttons are added.
    _exitQuestion->AddButton(HSVButtonType::Red, Localization::GetTranslation("ButtonNoCancel"),
                             {*_exitQuestion, &BaseController::HideWindow});
    _exitQuestion->AddButton(HSVButtonType::Green, Localization::GetTranslation("ButtonYesExit"), std::move(exit));
    WindowsPool::Instance().ShowWindow(_exitQuestion, WindowLayer::Blocker);
}

} // namespace Client::CoreLoop

#include "screens/match/MatchSettings.h"

#include "core/data/Localization.h"
#include "screens/system/BaseAlertWindowController.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;

namespace UISystem {

void MatchSettings::Show()
{
    const auto question = std::make_shared<BaseAlertWindowController>("", Localization::GetTranslation(_question));
    using enum BaseAlertWindowController::HSVButtonType;
    question->AddButton(Green, Localization::GetTranslation("ButtonPlay"), {*this, &MatchSettings::Hide});
    question->AddButton(Red, Localization::GetTranslation("ButtonLeave"), {*this, &MatchSettings::Leave});
    _leaveQuestion = question;
    WindowsPool::Instance().ShowWindow(question, WindowLayer::Blocker);
}

void MatchSettings::Hide()
{
    if (const auto question = std::exchange(_leaveQuestion, nullptr))
        WindowsPool::Instance().HideWindow(question);
}

void MatchSettings::Leave()
{
    Hide();
    const Engine::Action<> leave = OnMatchLeave;
    leave();
}

} // namespace UISystem

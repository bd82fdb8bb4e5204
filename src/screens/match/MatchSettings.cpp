/*
 * Runs the way out of a match: a press in the settings opens a question above them, and its answer
 * either closes the question alone or also calls the leave listener and closes the settings.
 */
#include "screens/match/MatchSettings.h"

#include "core/data/Localization.h"
#include "screens/system/BaseAlertWindowController.h"
#include "screens/system/SettingsController.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;

namespace UISystem {

// Only a view of the key is kept, so its characters must outlive this object.
MatchSettings::MatchSettings(Client::CoreLoop::CoreServices& services, std::string_view question)
    : _question(question)
    , _settings(std::make_shared<SettingsController>(services, /*inMetaState=*/false))
{
    _settings->OnMatchLeavePressed.Add({*this, &MatchSettings::AskToLeave});
}

void MatchSettings::Show()
{
    // This is read anew on each show, so a listener added while the settings are open counts from
    // the next time on.
    _settings->CanLeaveMatch = static_cast<bool>(OnMatchLeave);
    WindowsPool::Instance().ShowWindow(_settings, WindowLayer::High);
}

void MatchSettings::Hide()
{
    CloseQuestion();
    WindowsPool::Instance().HideWindow(_settings);
}

void MatchSettings::AskToLeave(SettingsController& /*settings*/)
{
    CloseQuestion(); // Two fingers may ask twice.
    const auto question = std::make_shared<BaseAlertWindowController>("", Localization::GetTranslation(_question));
    using enum Client::VisualHSVConfig::HSVButtonType;
    question->AddButton(Green, Localization::GetTranslation("ButtonPlay"), {*this, &MatchSettings::CloseQuestion});
    question->AddButton(Red, Localization::GetTranslation("ButtonLeave"), {*this, &MatchSettings::Leave});
    _leaveQuestion = question;
    WindowsPool::Instance().ShowWindow(question, WindowLayer::Blocker);
}

void MatchSettings::CloseQuestion()
{
    // The member is emptied before the window is hidden, so a repeated call finds nothing to
    // close.
    if (const auto question = std::exchange(_leaveQuestion, nullptr))
        WindowsPool::Instance().HideWindow(question);
}

void MatchSettings::Leave()
{
    CloseQuestion();
    const Engine::Action<> leave = OnMatchLeave;
    leave();
    WindowsPool::Instance().HideWindow(_settings);
}

} // namespace UISystem

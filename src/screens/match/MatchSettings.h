#pragma once

#include <memory>
#include <string_view>

#include "core/services/Forward.h"
#include "engine/base/Action.h"

namespace UISystem {

class BaseController;
class SettingsController;

/// The settings during a match, and the question before it is left.
class MatchSettings final : public Engine::Object {
public:
    Engine::Action<> OnMatchLeave; ///< The player is sure about leaving. Without a listener the match cannot be left.

    /// The question is a key of the texts.
    MatchSettings(Client::CoreLoop::CoreServices& services, std::string_view question);
    ~MatchSettings() { Hide(); }

    void Show();
    void Hide();

private:
    void AskToLeave(SettingsController&);
    void CloseQuestion();
    void Leave();

    const std::string_view _question;
    const std::shared_ptr<SettingsController> _settings;
    std::shared_ptr<BaseController> _leaveQuestion; ///< The window with the question, while it is open.
};

} // namespace UISystem

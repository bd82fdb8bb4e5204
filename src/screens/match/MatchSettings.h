#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Action.h"

namespace UISystem {

class BaseController;

/// The question before a match is left.
class MatchSettings final : public Engine::Object {
public:
    Engine::Action<> OnMatchLeave; ///< the player is sure

    /// The question is a key of the texts.
    explicit MatchSettings(std::string_view question)
        : _question(question)
    {
    }
    ~MatchSettings() { Hide(); }

    void Show();
    void Hide();

private:
    void Leave();

    const std::string_view _question;
    std::shared_ptr<BaseController> _leaveQuestion; ///< while it is open
};

} // namespace UISystem

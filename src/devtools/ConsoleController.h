#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Subscriptions.h"
#include "engine/scene/Behaviour.h"
#include "foundation/Console.h"

namespace Engine {
class Overlay;
}

/// The developers' console on the screen, which a button at the left edge opens. Commands are listed, explained, put
/// into the input line and run. Commands with a value can be watched, also while others are looked for.
class ConsoleController final : public Engine::Behaviour, public Console::IOverlay {
public:
    static constexpr float MESSAGE_SHOW_DURATION = 2.0f; ///< seconds of real time

    void Setup(std::shared_ptr<Console::Commands> commands, std::shared_ptr<Console::Messages> messages,
               Engine::Action<const std::string&> onCommand) override;

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

private:
    using Command = std::shared_ptr<ConsoleCommandBase>;

    void Draw(Engine::Overlay& overlay);
    void DrawMessage(Engine::Overlay& overlay);
    void DrawInput(Engine::Overlay& overlay);
    void DrawCommands(Engine::Overlay& overlay, float top);
    void DrawHelp(Engine::Overlay& overlay, float top);
    void DrawWatched(Engine::Overlay& overlay, float top);
    /// Draws the two buttons that turn the pages of a list.
    void DrawPager(Engine::Overlay& overlay, float top, int rowsAPage, int rows, int count, int& page);
    void DrawWatchButton(Engine::Overlay& overlay, float x, float y, float width, const ConsoleCommandBase& command);

    void Open();
    void Close();
    void Run();
    void PutIntoInput(const ConsoleCommandBase& command);

    std::shared_ptr<Console::Commands> _activeCommands;
    std::shared_ptr<Console::Messages> _messages;
    Engine::Action<const std::string&> _onCommandExecute;
    Engine::Subscriptions _subscriptions;

    bool _isConsoleOpened = false;
    std::string _input;
    bool _shouldSelectCommandFormat = false;
    int _commandPageIndex = 0;
    int _commandOnPageCount = 0;
    Command _helpInfoCommand; ///< The command that is explained in place of the list.

    /// The names of the watched commands, in the order of adding. A command that comes and goes with a match is watched
    /// again in the next one.
    std::vector<std::string> _showCommands;
    int _showedCommandPageIndex = 0;

    bool _showMessages = false;
    double _messageShowTime = -1.0; ///< The real time since which the first message is seen, or -1 when there is none.

    // These sizes are in pixels.
    float _width = 0.0f;
    float _height = 0.0f;
    float _line = 0.0f;
    float _top = 0.0f; ///< The top of the input line.
};

/*
 * Draws the console anew on each Drawing event and handles its buttons in the same pass. Draw
 * computes the sizes first, since the other drawing methods place themselves by them, then shows
 * the message, the input line, and either the command list or the help of one command. A pressed
 * button mostly just changes a field, such as the input text or a page index, and the next drawing
 * shows the result. The command and message lists are shared with the caller of Setup, which must
 * run before the first drawing because both are used without a null check.
 */
#include "devtools/ConsoleController.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Color.h"
#include "engine/base/Format.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/Screen.h"
#include "ui/windows/WindowsPool.h"

using Engine::Overlay;
using Engine::OverlayStyle;
using Engine::Rect;
using UISystem::WindowsPool;

namespace {

constexpr const char* INPUT_FIELD = "commandInput";
constexpr int WATCHED_ROWS = 5;

// These are the signs on buttons.
constexpr const char* TAKE = "⇒";
constexpr const char* EXPLAIN = "ⓘ";
constexpr const char* WATCHED = "〇";
constexpr const char* NOT_WATCHED = "◡";
constexpr const char* OPEN = "►";
constexpr const char* CLOSE = "◄";

// The last page may be partly filled: 12 entries at 9 a page leave 12 - 9 = 3 rows on page 1. A
// page past the end, as when the list has shrunk, gives 0 and not a negative count.
int RowsOfPage(int count, int page, int rowsAPage) { return std::clamp(count - page * rowsAPage, 0, rowsAPage); }

} // namespace

void ConsoleController::Setup(std::shared_ptr<Console::Commands> commands, std::shared_ptr<Console::Messages> messages,
                              Engine::Action<const std::string&> onCommand)
{
    _activeCommands = std::move(commands);
    _messages = std::move(messages);
    _onCommandExecute = std::move(onCommand);
    // The watched names belong to the previous setup, so watching starts empty.
    _showCommands.clear();
}

void ConsoleController::OnEnabled()
{
    _subscriptions.Add(Overlay::Current().Drawing, {*this, &ConsoleController::Draw});
}

void ConsoleController::Draw(Overlay& overlay)
{
    // The sizes are read on every drawing, so the layout follows a change of the screen size.
    _width = Engine::Screen::Size().x;
    _height = Engine::Screen::Size().y;
    _line = 0.04f * _height;
    _top = 0.25f * _height;
    // The smaller side sets the font size, so text is equally large in portrait and landscape:
    // 1080 pixels give 1080 / 30 = 36.
    for (OverlayStyle* style : {&overlay.TextStyle, &overlay.FieldStyle, &overlay.ButtonStyle})
        style->FontSize = static_cast<int>(std::min(_width, _height)) / 30;

    // This stands before the check for the closed console, so messages also appear while only the
    // opening button is visible.
    DrawMessage(overlay);
    if (!_isConsoleOpened) {
        if (overlay.Button({0.0f, _top, _line, _line}, OPEN))
            Open();
        return;
    }

    // The box is drawn twice, so that the game behind it is dark enough.
    overlay.Box({0.0f, 0.0f, _width, _height});
    overlay.Box({0.0f, 0.0f, _width, _height});
    if (overlay.Button({0.0f, _top, _line, _line}, CLOSE))
        Close();
    DrawInput(overlay);
    // Half the height less three lines is left for the list. The height cancels out: 0.5 / 0.04 -
    // 3 = 9.5, cut to 9 rows.
    _commandOnPageCount = static_cast<int>((0.5f * _height - 3.0f * _line) / _line);
    const float panel = _top + 2.0f * _line;
    if (_helpInfoCommand) {
        DrawHelp(overlay, panel);
        DrawWatched(overlay, panel);
    } else {
        DrawCommands(overlay, panel);
        DrawWatched(overlay, panel + static_cast<float>(_commandOnPageCount) * _line);
    }
}

// Open and Close must stay a pair, or the transparent blocker of the windows stays up after the
// console is gone.
void ConsoleController::Open()
{
    _isConsoleOpened = true;
    WindowsPool::Instance().ShowTransparentBlocker();
}

void ConsoleController::Close()
{
    // The typed text and both pages start afresh at the next opening, while the explained command
    // and the watched names are kept.
    _input.clear();
    _commandPageIndex = _showedCommandPageIndex = 0;
    _isConsoleOpened = false;
    WindowsPool::Instance().HideTransparentBlocker();
}

// --- The line that is typed

void ConsoleController::DrawInput(Overlay& overlay)
{
    overlay.Box({_line, _top, _width - 1.3f * _line, _line});
    // The focus is taken back on every drawing, so typing goes to the input line without a click
    // on it.
    if (overlay.FocusedField() != INPUT_FIELD)
        overlay.Focus(INPUT_FIELD);
    if (_shouldSelectCommandFormat) {
        // Selects what follows the first blank, so that typing replaces the arguments and keeps
        // the name. In "ab cd" the blank is at 2 and the selection runs from 3 to 5. Without a
        // blank the whole text is selected.
        const size_t blank = _input.find(' ');
        overlay.Select(_input, blank == std::string::npos ? 0 : static_cast<int>(blank) + 1,
                       static_cast<int>(_input.size()));
        _shouldSelectCommandFormat = false;
    }
    // A copy is changed, so the other fields keep their background. The box drawn above serves as
    // this field's background.
    OverlayStyle clear = overlay.FieldStyle;
    clear.Background = Engine::Color::CLEAR;
    overlay.Field({1.25f * _line, _top, _width - 2.0f * _line, _line}, INPUT_FIELD, _input, clear);

    if (overlay.Button({(_width - 4.0f * _line) / 2.0f, _top + _line, 4.0f * _line, _line}, "Run"))
        Run();
    if (overlay.Button({_width - 4.0f * _line, _top + _line, 4.0f * _line, _line},
                       _showMessages ? "Show message" : "No message")) {
        _showMessages = !_showMessages;
        // The front message gets its full time again after the switch.
        _messageShowTime = -1.0;
    }
}

void ConsoleController::Run()
{
    if (!_input.empty())
        _onCommandExecute(_input);
    _input.clear();
}

void ConsoleController::PutIntoInput(const ConsoleCommandBase& command)
{
    _input = command.Format();
    // The selection waits for the next DrawInput, because the input line of this drawing is
    // already done.
    _shouldSelectCommandFormat = true;
}

// --- Commands

void ConsoleController::DrawCommands(Overlay& overlay, float top)
{
    const int count = static_cast<int>(_activeCommands->size());
    const int first = _commandPageIndex * _commandOnPageCount;
    const int rows = RowsOfPage(count, _commandPageIndex, _commandOnPageCount);
    const float right = _width - 10.0f;
    overlay.Box({0.0f, top, _width, static_cast<float>(_commandOnPageCount) * _line});
    for (int i = 0; i < rows; ++i) {
        // The copied pointer keeps the command alive for the whole row.
        const Command command = (*_activeCommands)[first + i];
        const float y = top + static_cast<float>(i) * _line;
        // The check comes first, so a command that can't be run now gets no button at all.
        if (command->CanBeExecuted() && overlay.Button({0.0f, y, _line, _line}, TAKE))
            PutIntoInput(*command);
        overlay.Text({_line + 5.0f, y, right - 4.0f * _line - 10.0f, _line}, command->Format());
        if (command->ToString)
            DrawWatchButton(overlay, right - 3.0f * _line - 10.0f, y, _line, *command);
        if (overlay.Button({right - 2.0f * _line - 10.0f, y, _line, _line}, EXPLAIN))
            _helpInfoCommand = command;
    }
    DrawPager(overlay, top, _commandOnPageCount, rows, count, _commandPageIndex);
}

void ConsoleController::DrawHelp(Overlay& overlay, float top)
{
    // The copy keeps the command valid after the closing button has reset the field.
    const Command command = _helpInfoCommand;
    const float rows = static_cast<float>(_commandOnPageCount);
    const float half = _width / 2.0f;
    // The last two rows of the panel hold the buttons, and the text gets the rest.
    const float buttons = top + (rows - 2.0f) * _line;
    overlay.Box({0.0f, top, _width, rows * _line});
    OverlayStyle wrapped = overlay.TextStyle;
    wrapped.Wraps = true;
    overlay.Text({10.0f, top, _width - 20.0f, (rows - 2.0f) * _line},
                 Engine::Format("{0} - {1}", command->Format(), command->Description), wrapped);

    // Here the buttons stay in place but disabled. The flag belongs to the shared overlay, so it
    // must be true again before anything else is drawn.
    overlay.IsEnabled = command->CanBeExecuted();
    if (overlay.Button({10.0f, buttons, half - 20.0f, _line}, TAKE))
        PutIntoInput(*command);
    overlay.IsEnabled = static_cast<bool>(command->ToString);
    DrawWatchButton(overlay, half + 10.0f, buttons, half - 20.0f, *command);
    overlay.IsEnabled = true;
    if (overlay.Button({10.0f, buttons + _line, half - 20.0f, _line}, CLOSE))
        _helpInfoCommand = nullptr;
}

void ConsoleController::DrawPager(Overlay& overlay, float top, int rowsAPage, int rows, int count, int& page)
{
    const float height = static_cast<float>(rowsAPage) * _line / 2.0f;
    const float x = _width - _line - 20.0f;
    overlay.IsEnabled = page > 0;
    if (overlay.Button({x, top, _line, height}, "▲"))
        --page;
    // True while entries follow this page. With 12 entries at 9 a page, page 0 gives 9 < 12, and
    // page 1 gives 3 + 9 < 12, which is false. On a page past the end only the way back is
    // enabled.
    overlay.IsEnabled = rows + page * rowsAPage < count;
    if (overlay.Button({x, top + height, _line, height}, "▼"))
        ++page;
    overlay.IsEnabled = true;
}

// --- Watched values

void ConsoleController::DrawWatchButton(Overlay& overlay, float x, float y, float width,
                                        const ConsoleCommandBase& command)
{
    const auto watched = std::ranges::find(_showCommands, command.Id);
    const bool isWatched = watched != _showCommands.end();
    if (!overlay.Button({x, y, width, _line}, isWatched ? WATCHED : NOT_WATCHED))
        return;
    if (isWatched)
        _showCommands.erase(watched);
    else
        _showCommands.push_back(command.Id);
}

void ConsoleController::DrawWatched(Overlay& overlay, float top)
{
    std::vector<Command> watched;
    // The names are looked up afresh each time. A name without a command at present is passed over
    // but stays in the list.
    for (const std::string& id : _showCommands)
        if (const auto found = std::ranges::find(*_activeCommands, id, [](const Command& c) { return c->Id; });
            found != _activeCommands->end() && (*found)->ToString)
            watched.push_back(*found);
    if (watched.empty())
        return;

    const int count = static_cast<int>(watched.size());
    const int first = _showedCommandPageIndex * WATCHED_ROWS;
    const int rows = RowsOfPage(count, _showedCommandPageIndex, WATCHED_ROWS);
    overlay.Box({0.0f, top, _width, WATCHED_ROWS * _line});
    for (int i = 0; i < rows; ++i) {
        const ConsoleCommandBase& command = *watched[first + i];
        const float y = top + static_cast<float>(i) * _line;
        overlay.Text({5.0f, y, _width - 10.0f - 2.0f * _line, _line},
                     Engine::Format("{0}: {1}", command.Id, command.ToString()));
        // This may erase a name from _showCommands. The loop is not disturbed, because it runs
        // over the separate list built above.
        DrawWatchButton(overlay, _width - 20.0f - 2.0f * _line, y, _line, command);
    }
    DrawPager(overlay, top, WATCHED_ROWS, rows, count, _showedCommandPageIndex);
}

// --- Messages

void ConsoleController::DrawMessage(Overlay& overlay)
{
    // Emptying the shared list here keeps unwanted messages from piling up.
    if (!_showMessages)
        _messages->clear();
    const double now = Engine::Clock::RealTime();
    // A message first drawn at 10.0 is removed by the first drawing at 12.0 or later, and the next
    // one starts its own two seconds in that same drawing.
    if (_messageShowTime >= 0.0 && now - _messageShowTime >= MESSAGE_SHOW_DURATION) {
        _messageShowTime = -1.0;
        if (!_messages->empty())
            _messages->pop_front();
    }
    if (_messages->empty())
        return;
    if (_messageShowTime < 0.0)
        _messageShowTime = now;

    const Rect area{_line, _top - 3.0f * _line, _width - 2.0f * _line, 3.0f * _line};
    OverlayStyle style = overlay.TextStyle;
    style.Side = Engine::TextSide::Center;
    style.Wraps = true;
    overlay.Box(area);
    overlay.Text({area.x + 5.0f, area.y, area.width - 10.0f, area.height}, _messages->front(), style);
}

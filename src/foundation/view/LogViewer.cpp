/*
 * Collects log messages in a bounded queue and draws them over the game on request. Two life spans
 * run side by side: the listener fills the queue from OnCreated to OnDestroyed, while drawing is
 * subscribed only between OnEnabled and OnDisabled. The queue is guarded by its mutex, and the
 * other state belongs to Draw, which handles the buttons and the scrolling in one pass.
 * ReporterExtension sets the button size once and then keeps the viewer's enabled state equal to
 * its static switch.
 */
#include "foundation/view/LogViewer.h"

#include <algorithm>
#include <deque>
#include <mutex>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Utf.h"
#include "engine/device/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/Screen.h"

using Engine::LogType;
using Engine::Rect;

struct LogViewer::Lines {
    struct Line {
        LogType Type;
        std::string Text;
    };

    std::mutex Mutex;
    std::deque<Line> Kept;

    void Add(const std::string& condition, const std::string& stackTrace, LogType type)
    {
        // The text is built before the lock is taken, so that logging threads wait for each other
        // only while the queue changes.
        std::string text = Engine::Format("{0:HH:mm:ss} {1}: {2}", Engine::Clock::UtcNow(), type,
                                          Engine::Utf16Cut(condition, KEPT_LETTERS));
        // Relies on the order of LogType: types from Assert upward keep their stack trace.
        if (type >= LogType::Assert && !stackTrace.empty())
            text += '\n' + stackTrace;
        const std::lock_guard lock(Mutex);
        if (Kept.size() == KEPT_LINES)
            Kept.pop_front();
        Kept.push_back({type, std::move(text)});
    }

    /// Gives the lines to show. `below` is how many newer ones lie under them, and is corrected when there are not
    /// enough.
    std::vector<Line> Seen(size_t count, size_t& below)
    {
        const std::lock_guard lock(Mutex);
        count = std::min(count, Kept.size());
        below = std::min(below, Kept.size() - count);
        const auto end = Kept.end() - static_cast<std::ptrdiff_t>(below);
        // The lines are copied while the lock is held, so the caller can draw them without it.
        return {end - static_cast<std::ptrdiff_t>(count), end};
    }
};

namespace {

constexpr float NARROW_SCREEN = 1000.0f;
constexpr Engine::Vector2 SMALL_BUTTON{32.0f, 32.0f};
constexpr Engine::Vector2 LARGE_BUTTON{48.0f, 48.0f};

Engine::Color ColorOf(LogType type)
{
    return type == LogType::Plain  ? Engine::Color::WHITE
        : type == LogType::Warning ? Engine::Color{1.0f, 0.85f, 0.3f, 1.0f}
                                   : Engine::Color{1.0f, 0.45f, 0.4f, 1.0f};
}

} // namespace

// The listener captures the shared lines and not the viewer, so a message that arrives late still
// has a place to go. _lines must stay declared before _listener, which copies it.
LogViewer::LogViewer()
    : _lines(std::make_shared<Lines>())
    , _listener([lines = _lines](const auto&... message) { lines->Add(message...); })
{
}

LogViewer::~LogViewer() { Engine::Log::RemoveListener(_listener); }

void LogViewer::OnCreated() { Engine::Log::AddListener(_listener); }
void LogViewer::OnDestroyed() { Engine::Log::RemoveListener(_listener); }

void LogViewer::OnEnabled() { _subscriptions.Add(Engine::Overlay::Current().Drawing, {*this, &LogViewer::Draw}); }
void LogViewer::OnDisabled() { _subscriptions.Clear(); }

bool LogViewer::SaveLogsToDevice() const
{
    std::string text;
    {
        const std::lock_guard lock(_lines->Mutex);
        for (const Lines::Line& line : _lines->Kept)
            text += line.Text + '\n';
    }
    // The lock has ended here, so no logging thread waits for the disk.
    const std::string path = Engine::Folders().Persistent + "/" + FILE_NAME;
    return Engine::WriteFile(path, text, Engine::FileAccess::OwnerOnly);
}

void LogViewer::Draw(Engine::Overlay& overlay)
{
    const Engine::Vector2 screen = Engine::Screen::Size();
    if (!_isOpen) {
        // The button stands at the edge, above the console, where the game has nothing to press.
        Engine::OverlayStyle faint = overlay.ButtonStyle;
        faint.Background.a = faint.TextColor.a = 0.35f;
        faint.FontSize = static_cast<int>(ButtonSize.x * 0.4f);
        _isOpen = overlay.Button(Rect{0.0f, screen.y * 0.2f, ButtonSize.x, ButtonSize.y}, "LOG", faint);
        return;
    }

    // Each call steps one button to the left, so the order of calls sets the places: on a screen
    // 1000 wide with buttons of 48, X stands at 952, v at 904 and ^ at 856.
    auto button = [&, place = screen.x](const char* text) mutable {
        place -= ButtonSize.x;
        return overlay.Button(Rect{place, 0.0f, ButtonSize.x, ButtonSize.y}, text);
    };
    if (button("X"))
        _isOpen = false;
    const float lineHeight = ButtonSize.y * 0.75f;
    // A height of 1080 with buttons of 48 gives lines of 36 and room for 28 of them. The minimum
    // of one keeps scrolling alive on a tiny screen.
    const auto fitting = static_cast<size_t>(std::max((screen.y - ButtonSize.y) / lineHeight, 1.0f));
    // The inner minimum keeps the unsigned number from wrapping below zero.
    if (button("v"))
        _scrolled -= std::min(_scrolled, fitting);
    // This may go past the oldest line; Seen brings _scrolled back through its reference.
    if (button("^"))
        _scrolled += fitting;

    overlay.Box({0.0f, ButtonSize.y, screen.x, screen.y - ButtonSize.y});
    float top = ButtonSize.y;
    for (const Lines::Line& line : _lines->Seen(fitting, _scrolled)) {
        Engine::OverlayStyle style = overlay.TextStyle;
        style.TextColor = ColorOf(line.Type);
        style.ReadsTags = true;
        // Only the first line of a message is drawn; stack traces are for the saved file.
        overlay.Text({0.0f, top, screen.x, lineHeight}, line.Text.substr(0, line.Text.find('\n')), style);
        top += lineHeight;
    }
}

void ReporterExtension::OnCreated()
{
    _reporter = Owner()->FindBehaviour<LogViewer>();
    if (_reporter)
        _reporter->ButtonSize = Engine::Screen::Size().x < NARROW_SCREEN ? SMALL_BUTTON : LARGE_BUTTON;
}

void ReporterExtension::OnUpdate()
{
    // The comparison limits SetEnabled to real changes, although this runs on every update.
    if (_reporter && _reporter->IsEnabled() != Enable)
        _reporter->SetEnabled(Enable);
}

#pragma once

#include <memory>

#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Vector.h"
#include "engine/scene/Behaviour.h"

namespace Engine {
class Overlay;
}

/// Shows testers the log in the game: a faint button at the edge opens it. It keeps the latest lines also while it is
/// switched off, and saves them for an upload.
class LogViewer final : public Engine::Behaviour {
public:
    static constexpr size_t KEPT_LINES = 2000;
    /// The rest of a longer message is left out: an upload sends the whole log.
    static constexpr size_t KEPT_LETTERS = 4000;
    /// The file lies in the persistent folder.
    static constexpr const char* FILE_NAME = "logs.txt";

    Engine::Vector2 ButtonSize{48.0f, 48.0f}; ///< The size in pixels.

    LogViewer();
    ~LogViewer() override;

    /// The answer is false when the disk refuses.
    bool SaveLogsToDevice() const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    struct Lines;

    void Draw(Engine::Overlay& overlay);

    const std::shared_ptr<Lines> _lines; ///< Any thread adds to these lines.
    const Engine::Log::Listener _listener;
    Engine::Subscriptions _subscriptions;
    bool _isOpen = false;
    size_t _scrolled = 0; ///< The number of lines below the lowest one that is seen.
};

/// Fits the log viewer beside it to the screen, and shows it to developers only.
class ReporterExtension final : public Engine::Behaviour {
public:
    static inline bool Enable = false;

    void OnCreated() override;
    void OnUpdate() override;

private:
    Engine::Ref<LogViewer> _reporter;
};

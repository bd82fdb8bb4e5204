#pragma once

#include <memory>
#include <string>

#include "engine/base/Vector.h"
#include "engine/scene/Behaviour.h"
#include "foundation/BindType.h"

/// The log as testers see it in the game. It keeps the latest lines, and saves them for an upload.
class LogViewer final : public Engine::Behaviour {
public:
    static constexpr size_t KEPT_LINES = 2000;
    /// In the persistent folder.
    static constexpr const char* FILE_NAME = "logs.txt";

    Engine::Vector2 ButtonSize{48.0f, 48.0f}; ///< pixels

    void OnCreated() override;
    void OnDestroyed() override;

    /// False when the disk refuses.
    bool SaveLogsToDevice() const;

private:
    struct Lines;
    std::shared_ptr<Lines> _lines;
};

/// Fits the log viewer beside it to the screen, and shows it to developers only.
class ReporterExtension final : public Engine::Behaviour {
public:
    static inline bool Enable = false;

    void OnCreated() override;
    void OnUpdate() override;

private:
    LogViewer* _reporter = nullptr;
};

/// Where a crash reporter would learn who plays. This client has none.
class CrashlyticIntegration final : public Engine::Behaviour {
public:
    void InitScope(const IReadOnlyBindType<Engine::Text>& /*playerId*/) {}
};

#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/Routine.h"
#include "foundation/BindType.h"

/// Sends every error of the log, whatever thread it came from, to the address in the project's configuration. A report
/// that does not arrive is lost; the first of a row of such failures gives a line in the log. A few are under way at a
/// time, and a few wait: of an error in every frame the first ones tell enough.
class CloudReporter final : public Engine::Object {
public:
    explicit CloudReporter(const IReadOnlyBindType<Engine::Text>& playerId);
    ~CloudReporter() { Stop(); }

    static constexpr size_t MAX_UNDER_WAY = 3;
    static constexpr size_t MAX_WAITING = 50;

    void Start();
    void Stop();

    /// Calls an address, and only says what went wrong.
    static Engine::Routine Upload(std::string url);

private:
    struct Log {
        std::string condition;
        std::string stacktrace;
    };
    /// Any thread may add to this, even one that still logs while the reporter ends.
    struct Captured {
        std::mutex Mutex;
        std::vector<Log> threadedLogs;
    };

    static void CaptureLogThread(Captured& captured, const std::string& condition, const std::string& stacktrace,
                                 Engine::LogType type);
    void Update();
    void SendLogToServer(const Log& log);
    void LookAfterSent();

    const IReadOnlyBindType<Engine::Text>& _playerId;
    const std::shared_ptr<Captured> _captured = std::make_shared<Captured>();
    const Engine::Log::Listener _listener;
    std::vector<Engine::WebRequest> _sent; ///< The requests that are not answered yet.
    bool _isFailing = false;
};

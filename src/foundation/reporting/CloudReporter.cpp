/*
 * Collects log messages other than plain ones and warnings from any thread and sends them in small
 * portions to a configured address. The listener puts them into a queue guarded by a mutex;
 * Update, called by the global scheduler between Start and Stop, first clears away finished
 * requests, then moves as many entries as there is room for from the queue into new requests.
 * Upload stands apart from this and just calls one address.
 */
#include "foundation/reporting/CloudReporter.h"

#include <algorithm>
#include <memory>

#include "engine/base/TimeHelper.h"
#include "engine/device/Device.h"
#include "foundation/Director.h"
#include "foundation/ProjectConfiguration.h"
#include "foundation/reporting/LoggerLoader.h"
#include "foundation/utilities/MD5Helper.h"

using Engine::LogType;
using Engine::WebRequest;

namespace {

constexpr float SEND_INTERVAL = 0.3f;

/// The flag is set while this thread sends: its own log lines would be sent, and logged, for ever.
thread_local bool isSending = false;

// Clears the flag on every way out of the scope, an exception included; a flag left set would
// silence this thread's errors from then on.
struct Sending {
    Sending() { isSending = true; }
    ~Sending() { isSending = false; }
};

} // namespace

// The listener holds a share of the queue and not the reporter, so a late call from another thread
// still finds valid memory. This relies on _captured being declared before _listener, because
// members are initialised in that order.
CloudReporter::CloudReporter(const IReadOnlyBindType<Engine::Text>& playerId)
    : _playerId(playerId)
    , _listener([captured = _captured](const auto&... message) { CaptureLogThread(*captured, message...); })
{
}

void CloudReporter::Start()
{
    Engine::Log::AddListener(_listener);
    Director::Instance().GlobalScheduler().ScheduleUpdate({*this, &CloudReporter::Update}, SEND_INTERVAL);
}

// Runs from the destructor too, so it may come a second time or without a Start. The director may
// already be gone by then, and is asked for only if it exists.
void CloudReporter::Stop()
{
    Engine::Log::RemoveListener(_listener);
    if (Director::HasInstance())
        Director::Instance().GlobalScheduler().Unschedule({*this, &CloudReporter::Update});
}

void CloudReporter::CaptureLogThread(Captured& captured, const std::string& condition, const std::string& stacktrace,
                                     LogType type)
{
    if (type == LogType::Plain || type == LogType::Warning || isSending)
        return;
    const std::lock_guard lock(captured.Mutex);
    // When the queue is full the new message is dropped and the older ones stay.
    if (captured.threadedLogs.size() < MAX_WAITING)
        captured.threadedLogs.push_back({condition, stacktrace});
}

void CloudReporter::Update()
{
    // Has to come first, as it frees the places counted below.
    LookAfterSent();
    std::unique_lock lock(_captured->Mutex);
    auto& waiting = _captured->threadedLogs;
    // The subtraction cannot wrap below zero, because _sent grows only here and by no more than
    // this count. With 1 request under way and 10 messages waiting, 2 are taken and 8 stay.
    const size_t count = std::min(MAX_UNDER_WAY - _sent.size(), waiting.size());
    const std::vector<Log> logs(waiting.begin(), waiting.begin() + static_cast<std::ptrdiff_t>(count));
    waiting.erase(waiting.begin(), waiting.begin() + static_cast<std::ptrdiff_t>(count));
    // The entries are copied out by now, so other threads can log while the requests are being
    // made.
    lock.unlock();

    const Sending sending;
    for (const Log& log : logs)
        SendLogToServer(log);
}

void CloudReporter::SendLogToServer(const Log& log)
{
    // The id itself signs the player in: a digest tells the devices apart as well.
    const std::string device = MD5Helper::GetMd5Hash(Engine::Device().UniqueId);
    const std::string batch =
        LoggerLoader::MakeBatch({log.condition, log.stacktrace, _playerId.Get(), device, TimeHelper::UnixNow()});
    _sent.push_back(
        LoggerLoader::SendLogEvent(ProjectConfiguration::Instance().StaticData().CloudReporterAdress.Str(), batch));
}

void CloudReporter::LookAfterSent()
{
    std::erase_if(_sent, [this](const WebRequest& request) {
        if (!request.IsDone())
            return false;
        const bool failed = request.Result() != Engine::WebResult::Success;
        // Logged as a warning, which CaptureLogThread ignores, so a failed report does not create
        // another one. Two failures, a success and a failure give two warnings, not three.
        if (failed && !_isFailing)
            Engine::Log::Warning("Error reports do not reach {0}: {1}", request.Address(), request.Error());
        _isFailing = failed;
        return true;
    });
}

// The address is taken by value because the routine goes on after the caller's string may be gone.
// The request is shared with the condition that waits for it.
Engine::Routine CloudReporter::Upload(std::string url)
{
    const auto request = std::make_shared<WebRequest>(WebRequest::Get(url));
    request->Send();
    const auto isDone = [request] { return request->IsDone(); };
    co_await Engine::Until{isDone};
    if (request->Result() != Engine::WebResult::Success)
        Engine::Log::Plain("CloudReporter error:{0}\n{1}", request->Error(), request->Address());
}

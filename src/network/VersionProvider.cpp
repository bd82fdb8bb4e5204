#include "network/VersionProvider.h"

#include <memory>

#include <nlohmann/json.hpp>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/WebRequest.h"
#include "network/CordelSchedule.h"
#include "network/DottedVersion.h"
#include "network/Exceptions.h"
#include "network/GameConnectionStateMachine.h"
#include "network/NetworkThread.h"
#include "network/ServerAddress.h"

using Shared::Messages::ErrorType;

namespace Network {
namespace {

/// The answer that a task of the network thread gets from the main thread.
struct Answer {
    explicit Answer(NetworkThread& thread)
        : Thread(thread)
        , Arrived(thread.Context())
    {
    }

    NetworkThread& Thread;
    Signal Arrived;
    Engine::WebResult Result{};
    int Status = 0;
    std::string Body;
    std::string Error;
};

/// Boxes, days and seasons go by the server's clock. A phone's own clock is kept when it agrees, as far as the way of
/// question and answer can tell. Either way nobody changes it while the game is open.
void GoByClockOf(const Engine::WebRequest& answered, Engine::DateTime asked)
{
    const auto date = Engine::DateTime::Parse(answered.Header("Date")); // The header counts whole seconds.
    if (!date)
        return;
    const Engine::DateTime now = Engine::Clock::UtcNow();
    const bool agrees = asked <= *date + Engine::TimeSpan::FromSeconds(1.0) && *date <= now;
    Engine::Clock::SetUtc(agrees ? now : *date + Engine::TimeSpan::FromSeconds(0.5));
}

/// Looks after a web request, which belongs to the main thread, until it is done or nobody waits for it.
void LookAfter(std::shared_ptr<Engine::WebRequest> request, Engine::DateTime asked, std::weak_ptr<Answer> waiting)
{
    const std::shared_ptr<Answer> answer = waiting.lock();
    if (!answer)
        return;
    if (!request->IsDone()) {
        CordelSchedule::ExecuteInMainThread([=] { LookAfter(request, asked, waiting); });
        return;
    }
    GoByClockOf(*request, asked);
    answer->Result = request->Result();
    answer->Status = request->Status();
    answer->Body = request->Body();
    answer->Error = request->Error();
    answer->Thread.Post([answer] { answer->Arrived.Set(); });
}

Task<std::string> GetThroughMainThread(NetworkThread& thread, std::string address, float timeOut)
{
    const auto answer = std::make_shared<Answer>(thread);
    CordelSchedule::ExecuteInMainThread([address, timeOut, waiting = std::weak_ptr(answer)] {
        const auto request = std::make_shared<Engine::WebRequest>(address);
        request->SetTimeOut(timeOut);
        request->Send();
        LookAfter(request, Engine::Clock::UtcNow(), waiting);
    });
    co_await answer->Arrived.Wait();

    if (answer->Result == Engine::WebResult::ConnectionError)
        throw SharedException(ErrorType::NoConnection, answer->Error);
    if (answer->Status != 200) {
        const std::string line = Engine::Format("Version manager answered with code {0}\n", answer->Status);
        throw WebRequestException(answer->Status, line + line + answer->Error + "\n" + answer->Body);
    }
    co_return answer->Body;
}

} // namespace

std::optional<std::string> ChooseVersion(std::string_view versionList, std::string_view clientVersion)
{
    const nlohmann::json list = nlohmann::json::parse(versionList, nullptr, /*allow_exceptions=*/false);
    if (!list.is_object())
        throw SharedException(ErrorType::UnknownException, "Failed to deserialize version list data");

    const DottedVersion client(clientVersion);
    std::optional<std::string> best;
    int32_t bestBuild = 0;
    const auto versions = list.find("Versions");
    if (versions == list.end() || !versions->is_array())
        return best;
    for (const nlohmann::json& entry : *versions) {
        const std::string text = entry.value("Version", "");
        const DottedVersion version(text);
        if (version.Major != client.Major || version.Minor != client.Minor || (best && version.Build <= bestBuild))
            continue;
        best = text;
        bestBuild = version.Build;
    }
    return best;
}

Task<std::optional<std::string>> GetBestFittingVersion(GameConnectionStateMachine& context)
{
    const std::string address = VersionListAddress(context.URL);
    Engine::Log::Plain("Query for server address: {0}", address);
    const std::string body =
        co_await GetThroughMainThread(context.Thread, address, ToSeconds(context.Times.VersionList));
    Engine::Log::Plain("Query success: {0}", body);
    co_return ChooseVersion(body, context.Version);
}

} // namespace Network

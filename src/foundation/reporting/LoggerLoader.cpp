/*
 * Builds the JSON for one error, wraps it in a batch and posts it; whole log files go out
 * separately as a form. An error passes through ToJson inside MakeBatch, and the caller hands the
 * resulting text to SendLogEvent. UploadLog reads its file at once but leaves the sending to a
 * coroutine on the Director, so it returns before the server has answered.
 */
#include "foundation/reporting/LoggerLoader.h"

#include <memory>
#include <stdexcept>

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "foundation/Director.h"
#include "foundation/utilities/Base64.h"
#include "model/Values.h"

using Engine::Log;
using Engine::WebRequest;
using nlohmann::ordered_json;

namespace {

constexpr float SEND_TIME_OUT = 30.0f;

/// Writes the data on one line. Bytes that are no UTF-8 are replaced, since a message may hold anything.
std::string Compact(const ordered_json& json)
{
    // An indent of -1 keeps everything on one line. The library's default handler would throw on a
    // broken byte, and the error report would be lost.
    return json.dump(-1, ' ', false, ordered_json::error_handler_t::replace);
}

// Both strings are taken by value: the coroutine lives on after UploadLog has returned, when
// references to its locals would dangle.
Engine::Routine Upload(std::string url, std::string data)
{
    Engine::WebForm form;
    form.AddField("Content-Type", "binary/octet-stream");
    form.AddFile("file", "Log.txt", data, "text/plain");
    const auto request = std::make_shared<WebRequest>(WebRequest::Post(url, form));
    request->Send();
    const auto isDone = [request] { return request->IsDone(); };
    co_await Engine::Until{isDone};
    if (request->Result() == Engine::WebResult::Success)
        Log::Plain("Form upload complete!");
    else
        Log::Write(Engine::LogType::Plain, request->Error());
}

} // namespace

std::string LoggerLoader::LogPayload::ToJson() const
{
    return Compact({{"Condition", Condition},
                    {"StackTrace", StackTrace},
                    {"PlayerId", PlayerId},
                    {"DeviceId", DeviceId},
                    {"Timestamp", Timestamp}});
}

std::string LoggerLoader::MakeBatch(const LogPayload& payload)
{
    // The payload's JSON becomes Base64 text, so its quotes need no second escaping inside the
    // batch. The identifier is made anew on each call, so two batches of the same payload differ.
    return Compact({{"Records", ordered_json::array({{{"Data", ToBase64(payload.ToJson())}}})},
                    {"RequestId", Shared::Guid::Create().ToString()},
                    {"Timestamp", payload.Timestamp}});
}

WebRequest LoggerLoader::SendLogEvent(std::string_view url, std::string_view jsonData)
{
    WebRequest request = WebRequest::Post(url, jsonData, "application/json");
    request.SetTimeOut(SEND_TIME_OUT);
    request.Send();
    return request;
}

Engine::Text LoggerLoader::UploadLog(const std::string& path)
{
    if (path.empty()) {
        Log::Error("Screenpath is empty!!");
        return nullptr;
    }
    const std::optional<std::string> text = Engine::ReadTextFile(path);
    if (!text) {
        Log::Error("Error while upload file to server.");
        Log::Error("Could not read {0}", path);
        return nullptr;
    }
    Director::Instance().StartCoroutine(Upload(LogUploadAdress, *text));
    Log::Plain("Upload result: {0}", *text);
    return *text;
}

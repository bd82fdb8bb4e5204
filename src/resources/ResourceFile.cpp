/*
 * Reads a loose file whole, from the disk or through its address, and passes a failed read on as
 * an empty result.
 */
#include "resources/ResourceFile.h"

#include "engine/device/Files.h"
#include "engine/device/WebRequest.h"
#include "foundation/Logger.h"
#include "resources/bundles/Paths.h"

Engine::Text ResourceFile::ReadAllText() const
{
    const std::optional<std::string> text = Engine::ReadTextFile(_path);
    return text ? Engine::Text(*text) : nullptr;
}

std::optional<std::string> ResourceFile::ReadAllBytes() const { return Engine::ReadFile(_path); }

ResourceWebRequest::ResourceWebRequest(std::string url)
    : _url(std::move(url))
{
    Logger::Global().LogWarning("ResourceWebRequest {0}", _url);
}

Engine::Text ResourceWebRequest::ReadAllText() const
{
    const std::optional<std::string> text = ReadAllBytes();
    return text ? Engine::Text(*text) : nullptr;
}

std::optional<std::string> ResourceWebRequest::ReadAllBytes() const
{
    // An address that stands for a file on the disk is read directly, without a request and its
    // time limit.
    if (const std::string file = AssetBundles::Paths::FileOfAddress(_url); !file.empty())
        return Engine::ReadFile(file);
    Engine::WebRequest request(_url);
    request.SetTimeOut(TIME_OUT);
    request.Send();
    // The calling thread is held here, for as long as TIME_OUT lets the request run.
    request.Wait();
    return request.Result() == Engine::WebResult::Success ? std::optional(request.Body()) : std::nullopt;
}

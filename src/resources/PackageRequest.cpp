/*
 * Brings a package to the game without blocking it. A local file is opened on another thread at
 * once; otherwise a download comes first, and its body is written to a file and opened the same
 * way. Polling IsDone drives this: it moves from download to opening and collects the result, so
 * nothing advances past the download unless somebody asks.
 */
#include "resources/PackageRequest.h"

#include <chrono>
#include <future>
#include <optional>

#include "engine/device/Files.h"
#include "engine/device/WebRequest.h"
#include "resources/bundles/Paths.h"

struct PackageRequest::State {
    std::string File;
    std::string Digest;
    std::optional<Engine::WebRequest> Download;
    std::shared_ptr<const Package> Result;
    bool IsDone = false;
    /// At its end this waits for the work, which uses what is above.
    std::future<std::shared_ptr<const Package>> Opening;

    void Open()
    {
        // The thread uses this state by its address, which holds because the state lies on the
        // heap. The future is the last member and so is destroyed first, while the others still
        // exist.
        Opening = std::async(std::launch::async, [this] {
            const bool isThere = !Download || Engine::WriteFile(File, Download->Body());
            return isThere ? Package::Open(File, Digest) : nullptr;
        });
    }
};

PackageRequest::PackageRequest(const std::string& address, std::string digest, std::string downloadFile)
    : _state(std::make_unique<State>())
{
    _state->Digest = std::move(digest);
    _state->File = AssetBundles::Paths::FileOfAddress(address);
    if (!_state->File.empty()) {
        _state->Open();
    } else {
        _state->File = std::move(downloadFile);
        _state->Download = Engine::WebRequest::Get(address);
        _state->Download->Send();
    }
}

PackageRequest::~PackageRequest() = default;

bool PackageRequest::IsDone()
{
    State& state = *_state;
    // Without a running opening and before the end there must be a download, so it can be used
    // unchecked here.
    if (!state.IsDone && !state.Opening.valid() && state.Download->IsDone()) {
        state.IsDone = state.Download->Result() != Engine::WebResult::Success;
        if (!state.IsDone)
            state.Open();
    }
    if (state.Opening.valid() && state.Opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
        // Taking the result makes the future invalid, so this happens once.
        state.Result = state.Opening.get();
        state.IsDone = true;
    }
    return state.IsDone;
}

float PackageRequest::Progress() const
{
    return _state->IsDone ? 1.0f : _state->Download ? _state->Download->Progress() : 0.0f;
}

const std::string& PackageRequest::Error() const
{
    static const std::string none;
    return _state->Download ? _state->Download->Error() : none;
}

const std::shared_ptr<const Package>& PackageRequest::Result() const { return _state->Result; }

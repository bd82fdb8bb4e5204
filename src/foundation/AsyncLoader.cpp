/*
 * Runs spawns and sprite loads as coroutines of the Director, from the request to its handler.
 * SpawnObjectAsync and LoadSpriteAsync go through Begin, which returns an equal pending request or
 * lists the new one and starts its steps. A finished spawn moves from _spawnRequests to
 * _spawnedRequests, where UnloadForHolder and Reset find it, while a finished load leaves the
 * lists altogether. A request that gets no operation from IAssetSource ends without a call to its
 * handler.
 */
#include "foundation/AsyncLoader.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Scene.h"
#include "engine/scene/World.h"
#include "foundation/Director.h"

// Null until the resources install themselves, so each use below checks it first.
IAssetSource* IAssetSource::Instance = nullptr;

namespace {

template <class Requests>
bool HasRequestOf(const Requests& requests, AsyncLoader::Holder holder)
{
    return std::ranges::any_of(requests, [holder](const auto& request) { return request->IsHolder(holder); });
}

/// Takes a holder's requests off a list, for a function that may change the list.
template <class Requests, class Function>
void TakeEach(Requests& requests, AsyncLoader::Holder holder, Function function)
{
    // Both groups keep their order: from holders A, B, A, C, taking A leaves B, C and hands over
    // the two of A, the older first.
    const auto rest = std::stable_partition(requests.begin(), requests.end(),
                                            [&](const auto& request) { return !request->IsHolder(holder); });
    // The requests move to a list of their own before the function runs. This keeps them alive
    // during the calls, and the member list can then change without upsetting the loop.
    const Requests taken(std::make_move_iterator(rest), std::make_move_iterator(requests.end()));
    requests.erase(rest, requests.end());
    for (const auto& request : taken)
        function(*request);
}

} // namespace

void AsyncLoader::SpawnRequest::Cancel()
{
    std::exchange(routine, {}).Stop();
    if (const auto operation = std::exchange(asyncOperation, nullptr))
        operation->Cancel();
}

// Only lets go of the operation, as a sprite load cannot be stopped. The handler is not called,
// since the coroutine that would do so has ended.
void AsyncLoader::LoadRequest::Cancel()
{
    std::exchange(routine, {}).Stop();
    asyncOperation = nullptr;
}

std::shared_ptr<AsyncLoader::SpawnRequest> AsyncLoader::SpawnObjectAsync(std::string path, Holder holder, bool active)
{
    auto request = std::make_shared<SpawnRequest>();
    request->path = std::move(path);
    request->holder = holder;
    request->active = active;
    return Begin(_spawnRequests, std::move(request), &AsyncLoader::Spawn);
}

std::shared_ptr<AsyncLoader::LoadRequest> AsyncLoader::LoadSpriteAsync(std::string path, Holder holder)
{
    auto request = std::make_shared<LoadRequest>();
    request->path = std::move(path);
    request->holder = holder;
    return Begin(_loadRequests, std::move(request), &AsyncLoader::Load);
}

template <class Request>
std::shared_ptr<Request> AsyncLoader::Begin(Requests<Request>& pending, std::shared_ptr<Request> request,
                                            Engine::Routine (AsyncLoader::*steps)(std::shared_ptr<Request>))
{
    // Only pending requests are compared, so asking again after the end starts new work. Callers
    // who get the same request also share its completeHandler.
    const auto same = std::ranges::find_if(pending, [&](const auto& known) { return known->Equals(*request); });
    if (same != pending.end())
        return *same;
    // Listed before its steps start, so that the erase at their end finds it however soon that
    // comes.
    pending.push_back(request);
    request->routine = Director::Instance().StartCoroutine((this->*steps)(request));
    return request;
}

Engine::Routine AsyncLoader::Spawn(std::shared_ptr<SpawnRequest> request)
{
    // Chosen once and kept until Reset while the scene lives, so later spawns use the same pool
    // even when another scene has become active.
    if (!_poolScene)
        _poolScene = &Engine::World::Current().ActiveScene();
    if (IAssetSource::Instance)
        request->asyncOperation =
            IAssetSource::Instance->PoolOf(*_poolScene).SpawnAsync(request->path, request->active);
    // Asking is also what drives the spawn: each call of MoveNext takes it one step further.
    const auto isDone = [request] { return !request->asyncOperation || !request->asyncOperation->MoveNext(); };
    co_await Engine::Until{isDone};
    if (request->asyncOperation) {
        request->spawnedObject = request->asyncOperation->Result();
        // Filed before the handler runs, so that a handler calling UnloadForHolder gives this
        // object back too.
        _spawnedRequests.push_back(request);
        // The handler may ask for the same again, which is a request of its own.
        std::erase(_spawnRequests, request);
        // A copy, so that the handler can replace completeHandler on the request while it runs.
        const auto complete = request->completeHandler;
        complete(request->path, request->spawnedObject.Get());
    }
    std::erase(_spawnRequests, request);
    // Empties the operation and the routine, so a caller who keeps the request holds just its
    // result.
    request->Cancel();
}

Engine::Routine AsyncLoader::Load(std::shared_ptr<LoadRequest> request)
{
    if (IAssetSource::Instance)
        request->asyncOperation = IAssetSource::Instance->LoadSpriteAsync(request->path);
    const auto isDone = [request] { return !request->asyncOperation || request->asyncOperation->IsDone(); };
    co_await Engine::Until{isDone};
    if (request->asyncOperation) {
        request->loadedObject = request->asyncOperation->Object();
        std::erase(_loadRequests, request);
        const auto complete = request->completeHandler;
        complete(request->path, request->loadedObject);
    }
    std::erase(_loadRequests, request);
    request->Cancel();
}

bool AsyncLoader::HasLoadOperationsForHolder(Holder holder) const { return HasRequestOf(_loadRequests, holder); }
bool AsyncLoader::HasSpawnOperationsForHolder(Holder holder) const { return HasRequestOf(_spawnRequests, holder); }

// Objects already spawned stay; UnloadForHolder gives those back.
void AsyncLoader::StopLoadForHolder(Holder holder)
{
    TakeEach(_spawnRequests, holder, [](SpawnRequest& request) { request.Cancel(); });
    TakeEach(_loadRequests, holder, [](LoadRequest& request) { request.Cancel(); });
}

void AsyncLoader::UnloadForHolder(Holder holder)
{
    TakeEach(_spawnedRequests, holder, [](SpawnRequest& request) {
        if (request.spawnedObject && IAssetSource::Instance)
            IAssetSource::Instance->SafeDespawn(request.spawnedObject.Get());
    });
}

void AsyncLoader::Reset()
{
    // Each list is emptied before its loop, so that calls made from within cannot change what is
    // being walked through.
    for (const auto& request : std::exchange(_spawnRequests, {}))
        request->Cancel();
    for (const auto& request : std::exchange(_spawnedRequests, {}))
        if (IAssetSource::Instance)
            IAssetSource::Instance->SafeDespawn(request->spawnedObject.Get());
    for (const auto& request : std::exchange(_loadRequests, {}))
        request->Cancel();
    // The next spawn picks the scene that is active then.
    _poolScene = nullptr;
}

/*
 * Keeps one list of running behaviours per frame callback and calls through them. `Add` appends a
 * behaviour to the lists that its class wants, and `Remove` blanks its places, so that indices
 * stay valid until `BeginFrame` closes the gaps. Each `Run` first starts the waiting behaviours
 * and then walks one list. `EndFrame` drops the waiting ones that no longer run.
 */
#include "engine/scene/FrameCallbacks.h"

#include "engine/scene/Guarded.h"

namespace Engine {

void FrameCallbacks::Add(Behaviour& behaviour)
{
    static_assert(std::tuple_size_v<decltype(behaviour._places)> == std::tuple_size_v<decltype(_lists)>);
    if (!behaviour._started)
        _toStart.push_back(&behaviour);
    for (size_t which = 0; which < _lists.size(); ++which) {
        if (!behaviour._class->Wants[which])
            continue;
        auto& list = _lists[which].Behaviours;
        behaviour._places[which] = static_cast<int32_t>(list.size());
        list.push_back(&behaviour);
    }
}

void FrameCallbacks::Remove(Behaviour& behaviour)
{
    for (size_t which = 0; which < _lists.size(); ++which) {
        if (!behaviour._class->Wants[which])
            continue;
        // The others keep their places, as somebody may be walking the list.
        _lists[which].Behaviours[static_cast<size_t>(behaviour._places[which])] = nullptr;
        ++_lists[which].Gaps;
    }
}

void FrameCallbacks::BeginFrame()
{
    for (size_t which = 0; which < _lists.size(); ++which) {
        List& list = _lists[which];
        if (list.Gaps == 0)
            continue;
        // The places A, null, C become A, C, and the loop below moves C's entry in `_places` from
        // 2 to 1. Without that, `Remove` would blank the wrong place.
        std::erase(list.Behaviours, nullptr);
        list.Gaps = 0;
        for (size_t place = 0; place < list.Behaviours.size(); ++place)
            list.Behaviours[place]->_places[which] = static_cast<int32_t>(place);
    }
    _updatesThisFrame = _lists[static_cast<size_t>(FrameCallback::Update)].Behaviours.size();
}

void FrameCallbacks::Run(FrameCallback which)
{
    Start();
    const List& list = _lists[static_cast<size_t>(which)];
    const size_t count = list.Behaviours.size();
    switch (which) {
    case FrameCallback::FixedUpdate:
        return Run<&Behaviour::OnFixedUpdate>(list, count);
    case FrameCallback::Update:
        // The list may have grown since `BeginFrame`, and the older count leaves the newcomers
        // out. It still fits, as nothing shortens the list before the next `BeginFrame`.
        return Run<&Behaviour::OnUpdate>(list, _updatesThisFrame);
    case FrameCallback::LateUpdate:
        return Run<&Behaviour::OnLateUpdate>(list, count);
    case FrameCallback::AfterLayout:
        return Run<&Behaviour::OnAfterLayout>(list, count);
    case FrameCallback::Count:
        break;
    }
}

template <void (Behaviour::*CALLBACK)()>
void FrameCallbacks::Run(const List& list, size_t count)
{
    // An index, unlike an iterator, survives the growth of the list when a callback adds
    // behaviours. Those lie beyond `count`.
    for (size_t place = 0; place < count; ++place)
        if (Behaviour* behaviour = list.Behaviours[place])
            Guarded([&] { (behaviour->*CALLBACK)(); });
}

void FrameCallbacks::Start()
{
    // The list grows while behaviours make others.
    for (size_t i = 0; i < _toStart.size(); ++i) {
        Behaviour& behaviour = *_toStart[i];
        // The mark is set before `OnStart`, so a behaviour that was removed and added again while
        // waiting starts once. One that is not running stays unmarked, and a later `Add` queues it
        // anew.
        if (!behaviour._running || std::exchange(behaviour._started, true))
            continue;
        Guarded([&] { behaviour.OnStart(); });
    }
    _toStart.clear();
}

void FrameCallbacks::EndFrame()
{
    std::erase_if(_toStart, [](const Behaviour* behaviour) { return !behaviour->_running; });
}

} // namespace Engine

#pragma once

#include <array>
#include <cstddef>
#include <vector>

#include "engine/scene/BehaviourClass.h"

namespace Engine {

/// The running behaviours that want callbacks every frame, in the order in which they began to run. A behaviour is only
/// in the lists of the callbacks that its class overrides.
class FrameCallbacks final {
public:
    void Add(Behaviour& behaviour);
    void Remove(Behaviour& behaviour);

    /// Begins a frame. Behaviours that are added from here on get their first `OnUpdate` in the next one.
    void BeginFrame();
    void Run(FrameCallback which);
    /// Forgets behaviours that are about to be freed.
    void EndFrame();

private:
    struct List {
        std::vector<Behaviour*> Behaviours; ///< A place is null where a behaviour was removed.
        size_t Gaps = 0;
    };

    template <void (Behaviour::*CALLBACK)()>
    static void Run(const List& list, size_t count);
    void Start();

    std::array<List, static_cast<size_t>(FrameCallback::Count)> _lists;
    std::vector<Behaviour*> _toStart;
    size_t _updatesThisFrame = 0;
};

} // namespace Engine

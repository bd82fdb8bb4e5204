#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/Layout.h"

namespace Engine {

/// The objects whose layout is to be worked out, each together with what is arranged below it.
class LayoutQueue final {
public:
    /// The number counts the objects that were arranged.
    explicit LayoutQueue(int64_t& count)
        : _count(count)
    {
    }

    static LayoutQueue& Current();

    void Mark(SceneObject& object);
    /// Marks an object only when a layout cares for its size.
    void MarkIfArranged(SceneObject& object);
    void RebuildNow(SceneObject& object);
    void Run();

    /// Lets an arranger take part in layouts from here on. `Remove` ends that.
    void Add(Arranger& arranger);
    void Remove(Arranger& arranger);

private:
    void MarkOtherItems();

    std::vector<Ref<SceneObject>> _marked;
    std::vector<Arranger*> _arrangers; ///< The arrangers that run.
    uint32_t _treeVersion = 0;
    int64_t& _count;
    bool _isWorking = false;
};

} // namespace Engine

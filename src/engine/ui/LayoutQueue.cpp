/*
 * Collects marked objects and arranges each together with the active objects below it, widths
 * first. Arrangers enter themselves through `Add`, both here and in the parts of their rectangle,
 * and `Mark` follows those parts upwards to the object where the work must begin. `Run` also looks
 * for groups whose children changed, then works through the marks in rounds. Listeners are told
 * only after both axes are done.
 */
#include "engine/ui/LayoutQueue.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Guarded.h"
#include "engine/scene/World.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

namespace {

/// The arrangers and listeners of an object and all below it that is active. Parents come first, as they give their
/// children their sizes.
struct Participants {
    std::vector<Ref<Arranger>> Arrangers;
    std::vector<Ref<Behaviour>> Listeners;

    void Collect(SceneObject& object)
    {
        if (!object.IsActive())
            return;
        const auto first = static_cast<ptrdiff_t>(Arrangers.size());
        for (Behaviour* behaviour : object.Behaviours()) {
            // An arranger that works on its own object goes to the front of that object's range,
            // behind all arrangers of its parents.
            if (auto* arranger = dynamic_cast<Arranger*>(behaviour))
                Arrangers.insert(arranger->ArrangesItself() ? Arrangers.begin() + first : Arrangers.end(), arranger);
            if (dynamic_cast<ILayoutListener*>(behaviour))
                Listeners.emplace_back(behaviour);
        }
        for (SceneObject* child : object.Children())
            Collect(*child);
    }
    void Arrange(Axis axis, bool onlyThemselves) const
    {
        for (const Ref<Arranger>& arranger : Arrangers)
            if (arranger && arranger->IsRunning() && (!onlyThemselves || arranger->ArrangesItself()))
                Guarded([&] { arranger->Arrange(axis); });
    }
};

} // namespace

LayoutQueue& LayoutQueue::Current() { return UserInterface::Current().Layouts(); }

void LayoutQueue::Mark(SceneObject& object)
{
    // Objects that are arranged now get their sizes now.
    if (_isWorking)
        return;
    // The climb ends below the first parent without an arranger, as a new size of the object can
    // change every layout in the unbroken chain above it.
    SceneObject* top = &object;
    while (const Rectangle* parent = Rectangle::Find(top->Parent())) {
        if (parent->Parts.Arrangers.empty())
            break;
        top = top->Parent();
    }
    if (std::ranges::find(_marked, top, &Ref<SceneObject>::Get) == _marked.end())
        _marked.emplace_back(top);
}

void LayoutQueue::MarkIfArranged(SceneObject& object)
{
    const Rectangle* own = Rectangle::Find(object);
    const Rectangle* parent = Rectangle::Find(object.Parent());
    if ((own && !own->Parts.Arrangers.empty()) || (parent && !parent->Parts.Arrangers.empty()))
        Mark(object);
}

void LayoutQueue::MarkOtherItems()
{
    // The children of all groups are compared only when the tree has changed since the last look.
    const uint32_t version = World::Current().TreeVersion();
    if (std::exchange(_treeVersion, version) == version)
        return;
    for (const Arranger* arranger : _arrangers)
        if (arranger->HasOtherItems())
            Mark(*arranger->Owner());
}

void LayoutQueue::Run()
{
    // Listeners that are told of a complete layout may ask for another one.
    constexpr int MAX_ROUNDS = 8;
    // Marks that are left after the last round stay in `_marked` for the next run.
    for (int round = 0; round < MAX_ROUNDS; ++round) {
        MarkOtherItems();
        if (_marked.empty())
            return;
        // The list is emptied before the work starts, so marks set by listeners go into the next
        // round and do not disturb this loop.
        for (const Ref<SceneObject>& object : std::exchange(_marked, {}))
            if (object && object->IsActive())
                RebuildNow(*object);
    }
}

void LayoutQueue::RebuildNow(SceneObject& object)
{
    Participants participants;
    participants.Collect(object);
    // The earlier value is put back afterwards, so a nested call does not end the outer one's
    // state. It is put back before the listeners are called, as `Mark` does nothing while it is
    // set.
    const bool wasWorking = std::exchange(_isWorking, true);
    // Heights can depend on finished widths, as with the rows of a grid that chooses its columns.
    for (const Axis axis : {Axis::X, Axis::Y}) {
        // Objects that fit their own content come first, as those around them count on their size.
        participants.Arrange(axis, /*onlyThemselves=*/true);
        participants.Arrange(axis, /*onlyThemselves=*/false);
    }
    _isWorking = wasWorking;
    _count += static_cast<int64_t>(participants.Arrangers.size());
    for (const Ref<Behaviour>& listener : participants.Listeners)
        if (listener && listener->IsRunning())
            Guarded([&] { dynamic_cast<ILayoutListener&>(*listener).OnLayoutDone(); });
}

void LayoutQueue::Add(Arranger& arranger)
{
    _arrangers.push_back(&arranger);
    Rectangle::Of(*arranger.Owner()).Parts.Arrangers.push_back(&arranger);
    Mark(*arranger.Owner());
}

void LayoutQueue::Remove(Arranger& arranger)
{
    // The arranger leaves both lists first, so the object is marked only if another arranger on it
    // or its parent remains.
    std::erase(_arrangers, &arranger);
    std::erase(Rectangle::Of(*arranger.Owner()).Parts.Arrangers, &arranger);
    MarkIfArranged(*arranger.Owner());
}

} // namespace Engine

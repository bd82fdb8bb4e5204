/*
 * Hands a behaviour's requests to the current `Lifecycle`. Without an owner they do nothing,
 * except that the enabled flag is still stored.
 */
#include "engine/scene/Behaviour.h"

#include <utility>

#include "engine/scene/Lifecycle.h"

namespace Engine {

void Behaviour::SetEnabled(bool enabled)
{
    // Setting the same value again causes no refresh.
    if (std::exchange(_enabled, enabled) != enabled && _owner)
        Lifecycle::Current().Refresh(*this);
}

void Behaviour::Destroy()
{
    if (_owner && !_dying)
        Lifecycle::Current().DestroyLater(*this);
}

void Behaviour::DestroyNow()
{
    if (_owner)
        Lifecycle::Current().DestroyNow(*this);
}

Routine Behaviour::StartRoutine(Routine routine) { return StartRoutine(std::move(routine), nullptr); }

Routine Behaviour::StartRoutine(Routine routine, std::shared_ptr<void> closure)
{
    // Without an object the routine is dropped unstarted, and the caller gets an empty one.
    if (!_owner)
        return {};
    return Lifecycle::Current().Routines.Start(std::move(routine), *_owner, this, std::move(closure));
}

void Behaviour::StopRoutines()
{
    if (_owner)
        for (Routine& routine : Lifecycle::Current().Routines.StartedBy(*this))
            routine.Stop();
}

} // namespace Engine

/*
 * Holds waiting actions in two lists, one passed over by Update and one by FixedUpdate, both timed
 * by the same game clock. Scheduling takes the action off both lists before it appends a new
 * numbered record, so an action moves between the lists rather than being in both. A pass goes
 * through its list in the order of scheduling, not of due time, and runs what is due. Actions may
 * change the lists while they run, so a pass relies on the record numbers and not on stored
 * iterators.
 */
#include "foundation/Scheduler.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"

namespace {

std::string TargetText(const ScheduleRecord& record)
{
    // The target shows as its address in hexadecimal, and as empty text when the action has none.
    return record.Target() ? Engine::FormatValue(reinterpret_cast<uintptr_t>(record.Target()), "X") : std::string();
}

std::string ActionText(const ScheduleRecord& record)
{
    return Engine::Format("{0}:{1}", record.Origin.Function, record.Origin.Line);
}

} // namespace

std::string ScheduleRecord::ToString() const
{
    return Engine::Format("Target: {0} action: {1}", TargetText(*this), ActionText(*this));
}

void Scheduler::Schedule(const Action& action, float delayInSeconds, Origin origin)
{
    internalSchedule(_scheduleItems, action, delayInSeconds, ScheduleRecordType::Once, origin);
}

void Scheduler::ScheduleUpdate(const Action& action, float intervalInSeconds, Origin origin)
{
    internalSchedule(_scheduleItems, action, intervalInSeconds, ScheduleRecordType::Repeated, origin);
}

void Scheduler::ScheduleFixedUpdate(const Action& action, float intervalInSeconds, Origin origin)
{
    internalSchedule(_fixedUpdatedScheduleItems, action, intervalInSeconds, ScheduleRecordType::Repeated, origin);
}

void Scheduler::internalSchedule(Items& items, const Action& action, float delay, ScheduleRecordType type,
                                 Origin origin)
{
    // This comes before the test of the delay, so running an action at once also cancels its
    // earlier schedule.
    Unschedule(action);
    if (delay <= 0.0f && type == ScheduleRecordType::Once)
        return action();
    items.push_back({Engine::Clock::Time() + delay, delay, action, type, origin, ++_lastId});
    // An exception from a call made here reaches the caller, whereas Pass catches and logs it.
    if (delay <= 0.0f)
        action(); // The action may take itself off again, now that it is there.
}

void Scheduler::Unschedule(const Action& action, bool firstOnly)
{
    for (Items* items : {&_scheduleItems, &_fixedUpdatedScheduleItems}) {
        const auto isAction = [&action](const ScheduleRecord& record) { return record.Action == action; };
        // firstOnly ends the search at the first match in each list, not at the first match
        // overall.
        if (!firstOnly)
            std::erase_if(*items, isAction);
        else if (const auto found = std::ranges::find_if(*items, isAction); found != items->end())
            items->erase(found);
    }
}

void Scheduler::UnscheduleAllByTarget(const Engine::Object* target)
{
    // A null target takes off the records whose action reports no target.
    for (Items* items : {&_scheduleItems, &_fixedUpdatedScheduleItems})
        std::erase_if(*items, [target](const ScheduleRecord& record) { return record.Target() == target; });
}

void Scheduler::UnscheduleAll(bool checkItems)
{
    for (Items* items : {&_scheduleItems, &_fixedUpdatedScheduleItems}) {
        if (checkItems)
            for (const ScheduleRecord& record : *items)
                Engine::Log::Plain("Scheduler error: {0} on {1} wasn't unscheduled properly", ActionText(record),
                                   TargetText(record));
        items->clear();
    }
}

void Scheduler::LogAll() const
{
    for (const Items* items : {&_scheduleItems, &_fixedUpdatedScheduleItems})
        for (const ScheduleRecord& record : *items)
            Engine::Log::Plain("SCHEDULE {0} {1}", TargetText(record), ActionText(record));
}

void Scheduler::Pass(Items& items)
{
    // Actions schedule and unschedule while the list is walked: the place is kept, and the running record is found
    // again by its number.
    for (size_t i = 0; i < items.size();) {
        if (items[i].Time > Engine::Clock::Time()) {
            ++i;
            continue;
        }
        // This is tested only when the record is due, so an action with a dead target stays listed
        // until then. Erasing moves the next record to place i, hence no step forward.
        if (!items[i].Action.Alive()) {
            items.erase(items.begin() + static_cast<std::ptrdiff_t>(i));
            continue;
        }

        const uint64_t id = items[i].Id;
        const ScheduleRecordType type = items[i].Type;
        // The copy keeps the action intact while it runs, since scheduling from inside it can move
        // the list's memory and unscheduling can erase the record.
        const Action action = items[i].Action;
        try {
            action();
        } catch (const std::exception& exception) {
            // A failed action is treated like one that ran: a single one is dropped and a repeated
            // one keeps its interval.
            Engine::Log::Error("Exception during scheduled action {0}", exception.what());
        }

        auto record = i < items.size() ? items.begin() + static_cast<std::ptrdiff_t>(i) : items.end();
        if (record == items.end() || record->Id != id)
            record = std::ranges::find(items, id, &ScheduleRecord::Id);
        // A single action may schedule itself anew: record 5 is then gone and record 6 stands at
        // the end, so the search for 5 finds nothing and 6 survives.
        if (type == ScheduleRecordType::Repeated) {
            if (record != items.end())
                record->Time += record->Delay;
            ++i;
        } else if (record != items.end()) {
            items.erase(record);
        }
    }
}

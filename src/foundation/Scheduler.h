#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Action.h"

enum class ScheduleRecordType : int32_t { Once, Repeated };

/// The place where a function was called, for the log.
struct CallPlace {
    const char* Function = "";
    int Line = 0;

    static constexpr CallPlace Here(const char* function = __builtin_FUNCTION(), int line = __builtin_LINE())
    {
        return {function, line};
    }
};

/// An action waiting for its time on the game's clock.
struct ScheduleRecord {
    double Time = 0.0; ///< The game time at which the action is due.
    float Delay = 0.0f; ///< The delay in seconds, which is also the interval of a repeated action.
    Engine::Action<> Action;
    ScheduleRecordType Type = ScheduleRecordType::Once;
    CallPlace Origin; ///< The place in the code that scheduled it.
    uint64_t Id = 0;

    const Engine::Object* Target() const { return Action.Target(); }
    std::string ToString() const;
};

/// Runs actions later or again and again, in game time. An action has one schedule: a new one replaces the old.
/// Actions whose target died drop out.
class Scheduler final {
public:
    using Action = Engine::Action<>;
    using Origin = CallPlace;

    /// Runs the action once after the delay, or at once when there is nothing to wait.
    void Schedule(const Action& action, float delayInSeconds, Origin origin = Origin::Here());
    /// Runs the action again and again at this interval, in frames or in physics steps. With an interval of 0 it runs
    /// at once and then on every pass.
    void ScheduleUpdate(const Action& action, float intervalInSeconds, Origin origin = Origin::Here());
    void ScheduleFixedUpdate(const Action& action, float intervalInSeconds, Origin origin = Origin::Here());

    void Unschedule(const Action& action, bool firstOnly = false);
    void UnscheduleAllByTarget(const Engine::Object* target);
    /// With `checkItems` it first reports every action that is still there.
    void UnscheduleAll(bool checkItems = false);
    void LogAll() const;

    // The director calls these for each pass.
    void Update() { Pass(_scheduleItems); }
    void FixedUpdate() { Pass(_fixedUpdatedScheduleItems); }

private:
    using Items = std::vector<ScheduleRecord>;

    void internalSchedule(Items& items, const Action& action, float delay, ScheduleRecordType type, Origin origin);
    void Pass(Items& items);

    Items _scheduleItems;
    Items _fixedUpdatedScheduleItems;
    uint64_t _lastId = 0;
};

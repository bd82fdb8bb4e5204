#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "match/events/IEventContext.h"

namespace Gameplay {

/// Waits for an event, and keeps it until its trigger fires.
class GameplayCondition : public Engine::Asset {
public:
    /// Keeps the latest of this frame's events that the condition waits for, if there was one.
    void Execute(const std::vector<GameplayEvent>& frameEvents);
    bool IsComplete() const { return _triggeredEvent.has_value(); }
    const GameplayEvent& TriggeredEvent() const { return *_triggeredEvent; }
    void Reset() { _triggeredEvent.reset(); }

private:
    virtual bool Accepts(const GameplayEvent& event) const = 0;

    std::optional<GameplayEvent> _triggeredEvent;
};

class MatchCondition final : public GameplayCondition {
public:
    FIELDS(FIELD(Type))

private:
    bool Accepts(const GameplayEvent& event) const override;

    MatchEventType Type{};
};

class PhysicEventCondition final : public GameplayCondition {
public:
    FIELDS(FIELD(_trackedEvent))

private:
    bool Accepts(const GameplayEvent& event) const override;

    PhysicEvent::Type _trackedEvent{};
};

/// Waits for the end of any throw.
class ThrowResultCondition final : public GameplayCondition {
public:
    FIELDS()

private:
    bool Accepts(const GameplayEvent& event) const override { return std::holds_alternative<ThrowEvent>(event); }
};

/// An effect of the events that its trigger waited for.
class GameplayAction : public Engine::Asset {
public:
    virtual void Execute(const std::vector<GameplayEvent>& savedEvents, IEventContext& context) = 0;
};

/// Gives fame points for one side of the throw.
class FamePointsGameplayAction final : public GameplayAction {
public:
    void Execute(const std::vector<GameplayEvent>& savedEvents, IEventContext& context) override;

    FIELDS()
};

/// Plays the effects that are seen, and felt in the hand.
class FXGameplayAction final : public GameplayAction {
public:
    void Execute(const std::vector<GameplayEvent>& savedEvents, IEventContext& context) override;

    FIELDS()
};

class ShakeOnBallHitLaneAction final : public GameplayAction {
public:
    void Execute(const std::vector<GameplayEvent>& savedEvents, IEventContext& context) override;

    FIELDS()
};

/// Writes to the log, for authors who are working on triggers.
class LogGameplayAction final : public GameplayAction {
public:
    void Execute(const std::vector<GameplayEvent>& savedEvents, IEventContext& context) override;

    FIELDS(FIELD(ActionName))

private:
    std::string ActionName = "LogGameplayAction";
};

/// Fires in the frame in which the last of its conditions is met, and then waits for all of them again.
struct Trigger {
    std::string Name;
    Engine::List<std::shared_ptr<GameplayCondition>> Conditions;
    Engine::List<std::shared_ptr<GameplayAction>> GameplayActions;

    void Reset();
    void Execute(IEventContext& context);

    FIELDS(FIELD(Name), FIELD(Conditions), FIELD(GameplayActions))
};

class GameplayEventData final : public Engine::Asset {
public:
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/GameplayEventData.asset";

    Engine::List<Trigger> Triggers;

    FIELDS(FIELD(Triggers))
};

/// Collects the events that the subjects of a match tell, and lets every trigger see them once a frame.
class GameplayEventSystem final : public Engine::Object {
public:
    explicit GameplayEventSystem(std::unique_ptr<IEventContext> eventContext);

    void AddSubject(Subject& subject);
    void RemoveSubject(Subject& subject);
    /// Runs the triggers. It is called after the match's own update.
    void Update();

private:
    void PostEvent(const GameplayEvent& event) { _eventContext->FrameEvents.push_back(event); }

    std::shared_ptr<GameplayEventData> _data;
    std::unique_ptr<IEventContext> _eventContext;
    std::vector<Engine::Ref<Subject>> _subjects;
};

} // namespace Gameplay

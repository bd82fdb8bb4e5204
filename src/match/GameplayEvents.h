#pragma once

#include <memory>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace UISystem {
class InGameController;
class PVEInGameController;
} // namespace UISystem

namespace Gameplay {

class FamepointsModule;
class ObjectHolder;
class TurnContext;

// What happens in a match, told to whoever rewards it or shows effects for it. Nobody does.

class IEventSubject : public Engine::Object {
public:
    virtual ~IEventSubject() = default;
};
class PhysicSubject final : public IEventSubject {
public:
    void OnThrow(float /*throwSpeedPercent*/, int /*tossStat*/, float /*throwPower*/) {}
};
class MatchSubject final : public IEventSubject {};

/// What the rules of these events may look at: one kind for each kind of match.
class IEventContext {
public:
    virtual ~IEventContext() = default;
};
class EventContext final : public IEventContext {
public:
    EventContext(ObjectHolder& /*objectHolder*/, TurnContext& /*turnContext*/,
                 UISystem::InGameController& /*inGameController*/, FamepointsModule& /*famepointsModule*/,
                 Client::IPlayerData& /*playerData*/)
    {
    }
};
class PVEEventContext final : public IEventContext {
public:
    PVEEventContext(ObjectHolder& /*objectHolder*/, UISystem::PVEInGameController& /*inGameController*/,
                    Client::IPlayerData& /*playerData*/)
    {
    }
};
class TutorialEventContext final : public IEventContext {
public:
    TutorialEventContext(ObjectHolder& /*objectHolder*/, UISystem::InGameController& /*inGameController*/,
                         Client::IPlayerData& /*playerData*/)
    {
    }
};

class GameplayEventSystem final : public Engine::Object {
public:
    using Subjects = std::vector<std::shared_ptr<IEventSubject>>;

    GameplayEventSystem(std::shared_ptr<IEventContext> eventContext, Subjects subjects)
        : _eventContext(std::move(eventContext)), _subjects(std::move(subjects))
    {
    }

    void AddSubject(std::shared_ptr<IEventSubject> subject) { _subjects.push_back(std::move(subject)); }
    /// After everything else in a frame.
    void Update() {}

private:
    std::shared_ptr<IEventContext> _eventContext;
    Subjects _subjects;
};

} // namespace Gameplay

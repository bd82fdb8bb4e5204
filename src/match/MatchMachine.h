#pragma once

#include <memory>

#include "core/services/CoreServices.h"
#include "foundation/FiniteStateMachine.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/ObjectHolder.h"
#include "match/TurnContext.h"
#include "match/events/GameplayEventData.h"
#include "model/match/Rooms.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/IInGameController.h"

namespace Gameplay {

enum class InGameState : int32_t {
    Prepair, ///< The lane for predictions is loaded.
    Ready, ///< Everything is set up, and the lane is introduced.
    Turn, ///< One throw is played.
    Score, ///< The result of the throw is shown.
    End,
};

/// The common part of all matches, whoever throws and whatever is counted.
class MatchMachine : public FiniteStateMachine<InGameState> {
public:
    MatchMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder, UISystem::IInGameController& hud,
                 std::shared_ptr<Shared::Messages::Configs::RoomGame> room,
                 const Engine::List<Shared::Messages::Configs::ConsumableType>& consumables);

    // --- What the states and the screens of the match share

    Client::CoreLoop::CoreServices& Services() const { return _services; }
    ObjectHolder& Scene() const { return _scene; }
    Gameplay::MatchSubject& MatchSubject() { return _matchSubject; }
    Gameplay::TurnContext& TurnContext() { return _turnContext; }
    UISystem::BallSelectModule& BallSelectModule() { return _ballSelectModule; }
    Gameplay::ExtraEffectHelper& ExtraEffectHelper() { return _extraEffectHelper; }
    /// Gives the room, which is never null: a room that the configs do not know changes nothing.
    const Shared::Messages::Configs::RoomGame& RoomData() const { return *_roomData; }
    /// Sets the reactions to the events of this match.
    void SetGameplayEventSystem(std::unique_ptr<GameplayEventSystem> system);

    // --- The way of the match

    /// Runs one frame: the state first, and then the reactions to it.
    void Update(float deltaTime);
    void FixedUpdate(float fixedDeltaTime);
    /// Makes the shown screen and the lane known to each other before the first throw.
    void Connect();
    /// Begins a throw. The match hears of the throw's events until `EndThrow`.
    void BeginThrow(PhysicSubject& physicSubject);
    void EndThrow(PhysicSubject& physicSubject);
    /// Shows after the last throw how the player takes the result.
    void ShowPose(bool hasWon);
    /// Ends the match wherever it stands.
    virtual void Clear();

private:
    Client::CoreLoop::CoreServices& _services;
    ObjectHolder& _scene;
    UISystem::IInGameController& _hud;
    std::shared_ptr<Shared::Messages::Configs::RoomGame> _roomData;
    Gameplay::MatchSubject _matchSubject;
    Gameplay::TurnContext _turnContext;
    UISystem::BallSelectModule _ballSelectModule;
    Gameplay::ExtraEffectHelper _extraEffectHelper;
    std::unique_ptr<GameplayEventSystem> _eventSystem;
};

/// Loads the lane on which throws are predicted.
class PrepairGameState final : public BaseState<MatchMachine, InGameState> {
public:
    using BaseState::BaseState;

    void OnEnter() override;

private:
    void OnPhysicsLoaded();
};

} // namespace Gameplay

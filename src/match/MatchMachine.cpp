#include "match/MatchMachine.h"

#include "core/data/PlayerData.h"
#include "core/services/IMonoState.h"
#include "match/MatchSetup.h"

namespace Gameplay {

MatchMachine::MatchMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder,
                           std::shared_ptr<Shared::Messages::Configs::RoomGame> room,
                           const Engine::List<Shared::Messages::Configs::ConsumableType>& consumables)
    : _services(services)
    , _scene(objectHolder)
    , _roomData(std::move(room))
    , _extraEffectHelper(services.PlayerData(), consumables)
{
    _ballSelectModule.Init(services.PlayerData(), *_scene.Ball);
}

void MatchMachine::SetGameplayEventSystem(std::shared_ptr<Gameplay::GameplayEventSystem> system)
{
    _eventSystem = std::move(system);
    _eventSystem->AddSubject(_matchSubject);
}

void MatchMachine::Update(float deltaTime)
{
    if (auto* state = dynamic_cast<IMonoState*>(CurrentState()))
        state->Update(deltaTime);
}

void MatchMachine::FixedUpdate(float fixedDeltaTime)
{
    if (auto* state = dynamic_cast<IMonoState*>(CurrentState()))
        state->FixedUpdate(fixedDeltaTime);
}

void MatchMachine::Clear()
{
    if (CurrentStateType() != InGameState::Prepair)
        _scene.TrajectoryPredictionManager->TrajectoryPredictor().ClearPredictor();
    if (IState<InGameState>* state = CurrentState())
        state->OnExit();
}

void PrepairGameState::OnEnter()
{
    _context.Scene().TrajectoryPredictionManager->LoadPhysics({*this, &PrepairGameState::OnPhysicsLoaded});
}

void PrepairGameState::OnPhysicsLoaded()
{
    SetupPrediction(_context.Scene(), _context.Services().PlayerData());
    _context.SwitchState(InGameState::Ready);
}

} // namespace Gameplay

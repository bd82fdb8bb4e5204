#include "match/MatchMachine.h"

#include "core/data/PlayerData.h"
#include "core/services/IMonoState.h"
#include "match/MatchSetup.h"
#include "screens/match/hud/BallSelectMenu.h"
#include "screens/match/hud/EffectHolders.h"

namespace Gameplay {

MatchMachine::MatchMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder,
                           UISystem::IInGameController& hud, std::shared_ptr<Shared::Messages::Configs::RoomGame> room,
                           const Engine::List<Shared::Messages::Configs::ConsumableType>& consumables)
    : _services(services)
    , _scene(objectHolder)
    , _hud(hud)
    , _roomData(std::move(room))
    , _extraEffectHelper(services.PlayerData(), consumables)
{
    _ballSelectModule.Init(services.PlayerData(), *_scene.Ball);
}

void MatchMachine::SetGameplayEventSystem(std::unique_ptr<GameplayEventSystem> system)
{
    _eventSystem = std::move(system);
    _eventSystem->AddSubject(_matchSubject);
}

void MatchMachine::Update(float deltaTime)
{
    if (auto* state = dynamic_cast<IMonoState*>(CurrentState()))
        state->Update(deltaTime);
    Execute(deltaTime);
    _eventSystem->Update();
}

void MatchMachine::FixedUpdate(float fixedDeltaTime)
{
    if (auto* state = dynamic_cast<IMonoState*>(CurrentState()))
        state->FixedUpdate(fixedDeltaTime);
}

void MatchMachine::Connect()
{
    MatchSetup{_services, _scene, _hud, _ballSelectModule, _extraEffectHelper, *_roomData}.Connect();
}

void MatchMachine::BeginThrow(PhysicSubject& physicSubject)
{
    _turnContext.Reset();
    _scene.Ball->RenderRotator().ResetRotator();
    _scene.Ball->RenderRotator().SetUpdated(false);
    _eventSystem->AddSubject(physicSubject);
}

void MatchMachine::EndThrow(PhysicSubject& physicSubject)
{
    _extraEffectHelper.Clear();
    _hud.BallSelectMenu().SwitchBallSelect(false);
    _scene.Ball->RenderRotator().SetUpdated(false);
    _scene.Ball->RenderRotator().ResetRotator();
    _eventSystem->RemoveSubject(physicSubject);
}

void MatchMachine::ShowPose(bool hasWon)
{
    using enum UnitAnimator::UnitAnimationTypes;
    _scene.UnitAnimator->PlayUnitAnimation(hasWon ? Happiness : Sadness, /*stop=*/true);
    _scene.GameAnimationController->ShowCharacter();
}

void MatchMachine::Clear()
{
    if (CurrentStateType() != InGameState::Prepair) { // Before the match is prepared nothing is shown or predicted.
        _hud.ExtraEffectFXHolder().ClearEffects();
        _scene.TrajectoryPredictionManager->TrajectoryPredictor().ClearPredictor();
    }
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

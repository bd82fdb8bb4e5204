#include "app/states/TutorialGameState.h"

#include "app/states/ScriptedMatch.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Tutorial.h"
#include "core/tutorial/TutorialModule.h"
#include "tutorial/InGameTutorialController.h"
#include "tutorial/TutorialIngameStepController.h"
#include "ui/windows/WindowsPool.h"

using namespace Tutorial;
using namespace UISystem;

namespace Client::CoreLoop {

TutorialGameState::TutorialGameState(CoreLoopStateMachine& context)
    : ScriptedGameState(context)
{
}
TutorialGameState::~TutorialGameState() = default;

void TutorialGameState::SetupChances(Match& match)
{
    const TutorialModule& tutorial = _context.TutorialModule();
    if (!tutorial.IsStageActive(TutorialStage::First) && !tutorial.IsStageActive(TutorialStage::Second))
        return;
    match.EffectHelper.OverrideCriticalChance(0.0f);
    match.EffectHelper.OverrideFocusChance(0.0f);
    match.EffectHelper.OverrideLuckChance(0.0f);
}

void TutorialGameState::SetupNicks(Match& match)
{
    const IPlayerData& player = _context.PlayerData();
    std::string opponent;
    for (const auto& data : match.Hud->ShortPlayerDatas())
        if (data->PlayerId != player.PlayerId().Get())
            opponent = data->Nick.Str();
    match.Hud->TurnNotifier().SetupNicks(player.Nick().Get(), opponent);
}

BallSelectModule::BallItems TutorialGameState::Rack() const
{
    BallSelectModule::BallItems rack;
    for (const auto& [id, level] : Game::Constants::FirstTutorialGameBalls)
        rack.push_back(std::make_shared<BallSelectModule::MatchBallState>(BallSelectModule::MatchBallState{id, level}));
    return rack;
}

float TutorialGameState::PinMassFactor() const { return _context.TutorialModule().IsLesson() ? 0.5f : 1.0f; }

void TutorialGameState::StartSteps(Match& match)
{
    _tutorialController = std::make_shared<InGameTutorialController>();
    match.PlayerControl->SetTutorialStage(_context.TutorialModule().CurrentTutorialStage());
    _tutorialIngameStepController = std::make_unique<TutorialIngameStepController>(Parts(match), *_tutorialController);
    WindowsPool::Instance().ShowWindow(_tutorialController, WindowLayer::Normal);
    _subscriptions.Add(_tutorialIngameStepController->OnEnded, {*this, &TutorialGameState::HandleEnded});
    _tutorialIngameStepController->Start();
}

} // namespace Client::CoreLoop

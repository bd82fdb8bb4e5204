/*
 * Links the menu of balls, the ball on the lane, the player's ball model and the extra effects of
 * a throw. Init must come before Setup, which subscribes to the ball, and SetupBallForThrow then
 * hands over the list for a throw and drops the former choice. When the menu reports a ball, its
 * level and the bonus from the extra effects are turned into the model's physical values, and the
 * ball is dressed and shown. The effect handlers use the same list and index, to keep the menu and
 * the lane ball in step when an effect changes.
 */
#include "screens/match/BallSelectModule.h"

#include <algorithm>
#include <stdexcept>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/base/Number.h"
#include "foundation/Logger.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/control/SlingshotModule.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/entities/Templates.h"
#include "model/match/MatchTuning.h"
#include "model/match/Rooms.h"
#include "screens/match/IInGameController.h"

using Client::ConfigLocator;
using Client::ExtraEffectType;
using Shared::Messages::Configs::StatConversionConfig;
using Shared::Messages::Entities::Templates::BallTemplate;

namespace Convert = Shared::Messages::StatsConversionHelper;

namespace UISystem {

void BallSelectModule::Init(Client::IPlayerData& playerData, Gameplay::Ball& ball)
{
    _playerData = &playerData;
    _ball = ball;
}

void BallSelectModule::Setup(BallSelectMenu& ballSelectMenu, const Client::EntityTemplatesHolder& templateHolder,
                             IInGameController& inGameController, Gameplay::ExtraEffectHelper& extraEffectHelper,
                             std::shared_ptr<Shared::Messages::Configs::CurveData> ballCurveData)
{
    // Drops the handlers of an earlier Setup, which would otherwise run twice for one event.
    _subscriptions.Clear();
    _presetMonitor = ballSelectMenu;
    _templateHolder = &templateHolder;
    _extraEffectHelper = extraEffectHelper;
    _ballCurveData = std::move(ballCurveData);
    Bind(_subscriptions, extraEffectHelper.EffectType(), {*this, &BallSelectModule::OnExtraEffectChanged});
    Bind(_subscriptions, extraEffectHelper.IsBallBlasterActive(),
         {*this, &BallSelectModule::OnBallBlasterActiveChanged});
    _subscriptions.Add(ballSelectMenu.BallChanged, {*this, &BallSelectModule::HandleBallSelected});
    _subscriptions.Add(ballSelectMenu.OnBallSelectChanged, {*this, &BallSelectModule::ChangedBallSelectMenu});
    _subscriptions.Add(_ball->OnRollAnimationEnded, {*this, &BallSelectModule::HandleRollEnded});
    ballSelectMenu.Init(*_ball, templateHolder, inGameController.SlingshotModule());
    _ball->Init(templateHolder);
}

void BallSelectModule::SetupBallForThrow(BallItems ballItems, bool isPlayerTurn)
{
    _ballItems = std::move(ballItems);
    _presetMonitor->Setup(_ballItems, isPlayerTurn);
    _ball->HideBall();
    // Comes last, so that a choice reported while the menu is being filled does not outlast the
    // setup.
    ClearChoice();
}

std::shared_ptr<BallSelectModule::MatchBallState> BallSelectModule::GetLastSelectedBall() const
{
    return _lastSelectedIndex == NONE ? nullptr : _ballItems[static_cast<size_t>(_lastSelectedIndex)];
}

void BallSelectModule::ClearChoice()
{
    // The index is reset before the event is raised, so a listener that calls GetLastSelectedBall
    // gets null.
    _lastSelectedIndex = NONE;
    _playerData->BallModel().TemplateId.Set("");
    OnBallSelected.Raise({});
}

void BallSelectModule::HandleBallSelected(int index)
{
    // An index past the end is ignored and the former choice stays.
    if (index >= static_cast<int>(_ballItems.size()))
        return;
    _lastSelectedIndex = index;
    const MatchBallState& ball = *GetLastSelectedBall();
    const int32_t bonus = _extraEffectHelper->GetBallStatIncrement();
    Client::DummyBallModel& model = _playerData->BallModel();

    const auto itemTemplate = _templateHolder->GetCastedTemplateById<BallTemplate>(ball.BallTemplateId);
    const auto* level = itemTemplate ? itemTemplate->GetLevelParam(ball.Level) : nullptr;
    const auto conversion = ConfigLocator::BorrowTypedConfig<StatConversionConfig>();
    // Without a level or the conversion config, the model keeps its previous stats, yet the ball
    // is still chosen and shown. The bonus is added to the raw stats before they are converted: a
    // bonus of 2 on a spin of 5 gives a MaxSpin of 7.
    if (level && conversion) {
        model.Mass.Set(MassOf(bonus + Engine::ToInt(level->Weight), *conversion));
        _ball->SetMass(model.Mass.Get());
        model.Rotation.Set(Convert::SpinStatToRotation(bonus + level->Spin, *conversion));
        model.Spin.Set(0);
        model.MaxSpin.Set(bonus + level->Spin, /*forced=*/true);
        model.Trajectory.Set(Convert::TrajectoryStatToDrawPercent(bonus + level->Trajectory, *conversion));
    }
    // The id follows the stats, so whoever reacts to it finds the numbers of the new ball.
    model.TemplateId.Set(ball.BallTemplateId);

    OnBallSelected.Raise(ball.BallTemplateId);
    _presetMonitor->SetupGameplayPanel(ball.BallTemplateId, ball.Level);
    _ball->SetupVisual(ball.BallTemplateId);
    _ball->ShowBall();
    // Both effects are set again at each choice, since the ball on the lane is reused and may
    // still carry those of the ball chosen before.
    _ball->SwitchCritFX(IsCritical(ball));
    _ball->SwitchBallBlasterFX(_extraEffectHelper->IsBallBlasterActive().Get());
}

float BallSelectModule::MassOf(int32_t power, const StatConversionConfig& conversion) const
{
    try {
        // No curve gives 0, which takes the same way out as a power that the curve does not cover:
        // an error is logged and the general conversion supplies the weight. The test above zero
        // also turns down a mass that is not a number.
        const float mass = _ballCurveData ? Convert::PowerStatToBallMassForRoom(power, *_ballCurveData) : 0.0f;
        if (mass > 0.0f)
            return mass;
    } catch (const std::out_of_range&) {
        // The curve is cut, or begins above this power.
    }
    Logger::Global().LogError("The room's PowerToBallMass has nothing for {0}: the ball has its usual weight", power);
    return Convert::MassStatToBallMass(power, conversion);
}

void BallSelectModule::ChangedBallSelectMenu(bool isShown)
{
    if (!isShown)
        return;
    // Clearing must come before the roll: HandleRollEnded hides the ball if nothing has been
    // chosen by then, and an old index would keep it on the lane.
    ClearChoice();
    _ball->RollIn();
}

void BallSelectModule::HandleRollEnded(bool isRollOut)
{
    if (!isRollOut && _lastSelectedIndex == NONE)
        _ball->HideBall();
}

// --- What chance adds

bool BallSelectModule::IsCritical(const MatchBallState& ball) const
{
    // Compares template ids and not positions, so two offered balls of one template would both
    // count as critical.
    return _extraEffectHelper->EffectType().Get() == ExtraEffectType::Critical
        && _extraEffectHelper->BallTemplateId() == ball.BallTemplateId;
}

void BallSelectModule::OnExtraEffectChanged(const ExtraEffectType& /*type*/)
{
    // Nothing is found when the effect is another kind or belongs to a ball that is not offered.
    // The lane ball changes at once only if it is the one found; otherwise HandleBallSelected sets
    // its effect later.
    const auto critical = std::ranges::find_if(_ballItems, [this](const auto& ball) { return IsCritical(*ball); });
    if (critical == _ballItems.end())
        return;
    const int index = static_cast<int>(critical - _ballItems.begin());
    _presetMonitor->ShowCriticalEffect(index);
    if (index == _lastSelectedIndex)
        _ball->SwitchCritFX(true);
}

void BallSelectModule::OnBallBlasterActiveChanged(const bool& isActive)
{
    _presetMonitor->SwitchBallBlasterEffect(isActive);
    // With no ball chosen the lane is left alone, as HandleBallSelected reads the current state
    // itself.
    if (_lastSelectedIndex != NONE)
        _ball->SwitchBallBlasterFX(isActive);
}

} // namespace UISystem

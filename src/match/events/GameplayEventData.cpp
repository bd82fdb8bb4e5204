/*
 * Runs the triggers that the content defines over the events of a match, once per update. Subjects
 * post into the context's FrameEvents, Update shows that list to each trigger, and each condition
 * keeps the latest event it accepts. When all conditions of a trigger hold an event, its actions
 * receive the kept events and the trigger starts over. The list is cleared after the last trigger
 * has run, so several triggers can react to the same event.
 */
#include "match/events/GameplayEventData.h"

#include <cstdlib>

#include "core/data/GameParameters.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/Vocabulary.h"
#include "engine/base/Backwards.h"
#include "foundation/Logger.h"
#include "foundation/Vibration.h"
#include "foundation/utilities/MathExtensions.h"
#include "lane/IngameFXManager.h"
#include "lane/scene/crowdController.h"
#include "resources/LoadedAsset.h"

using Client::GameParameters;
using Client::Localization;
using Shared::Messages::ThrowResult;
using Type = Gameplay::PhysicEvent::Type;

namespace Gameplay {

// --- Conditions

void GameplayCondition::Execute(const std::vector<GameplayEvent>& frameEvents)
{
    // Searching from the back makes the newest match win. Without a match, an event kept in an
    // earlier frame stays; with one, it is replaced.
    for (const GameplayEvent& event : Engine::Backwards(frameEvents))
        if (Accepts(event)) {
            _triggeredEvent = event;
            return;
        }
}

bool MatchCondition::Accepts(const GameplayEvent& event) const
{
    const auto* match = std::get_if<MatchEvent>(&event);
    return match && match->EventType == Type;
}

bool PhysicEventCondition::Accepts(const GameplayEvent& event) const
{
    const auto* physic = std::get_if<PhysicEvent>(&event);
    return physic && physic->EventType == _trackedEvent;
}

// --- Actions

void FamePointsGameplayAction::Execute(const std::vector<GameplayEvent>& savedEvents, IEventContext& context)
{
    const GameParameters& parameters = GameParameters::Default();
    // The total is summed up locally and written back once, after all saved events have been
    // counted.
    int32_t total = context.FamePoints();
    int32_t value = 0;
    auto type = FamePointsValuesTypes::None;
    for (const GameplayEvent& event : savedEvents) {
        const auto* physic = std::get_if<PhysicEvent>(&event);
        float condition = 0.0f;
        if (physic && physic->EventType == Type::OnBallPassSpinPoint) {
            type = FamePointsValuesTypes::Spin;
            // The sign of the spin is dropped, so -3 and 3 are worth the same.
            condition = static_cast<float>(std::abs(context.PlayerData().BallModel().Spin.Get()));
        } else if (physic && physic->EventType == Type::OnBallHitLane) {
            type = FamePointsValuesTypes::Accuracy;
            condition = context.GetFamepointForCurrentThrowStatus();
        } else if (physic && physic->EventType == Type::OnThrow) {
            type = FamePointsValuesTypes::Toss;
            // Each power is paired with the share below it: a power of 1 gives 100 times
            // AimProgressToOverpower, and the overpower maximum gives 100.
            const float powers[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
            const float shares[] = {0.0f, parameters.AimProgressToOverpower, 1.0f};
            condition = 100.0f * MathExtensions::MathExtensionMethods::MapValue(physic->ThrowPower, powers, shares);
        } else {
            // Other events are worth nothing here, and leave the type and value of an earlier one
            // in place.
            continue;
        }
        value = context.CalculateFamepointValue(type, condition);
        total += value;
    }
    if (type == FamePointsValuesTypes::None)
        return;
    const Engine::Text name = Localization::GetTranslation(Client::Vocabulary::GetFPConditionNameByType(type));
    // Only the last counted event is announced, while the total holds all of them: with values 10
    // and 20 on a total of 5, the text shows +20 and the total becomes 35.
    context.AddThrowFamepoints(type, value, Engine::Format("+{0} {1}", value, name));
    context.SetFamePoints(total);
}

namespace {

bool IsWorthApplause(ThrowResult result)
{
    return result == ThrowResult::Strike || result == ThrowResult::Spare || result == ThrowResult::SpareAfterSplit;
}

void Applaud(const ObjectHolder& scene)
{
    // A scene may have no crowd, and then nobody claps.
    if (scene.Crowd)
        for (crowdController* spectator : scene.Crowd->AllOnDescendants<crowdController>())
            spectator->applause = true;
}

} // namespace

void FXGameplayAction::Execute(const std::vector<GameplayEvent>& savedEvents, IEventContext& context)
{
    IngameFXManager& effects = *context.ObjectHolder().IngameFXManager;
    for (const GameplayEvent& event : savedEvents) {
        if (const auto* thrown = std::get_if<ThrowEvent>(&event)) {
            // The first pin hit stops these effects too, but a throw that never raises that event
            // would leave them running without this.
            effects.StopBallTrailFX();
            context.StopSpeedFX();
            if (thrown->IsPlayerTurn)
                context.SwitchFPTableState(false);
            // An opponent's throw is passed on as None, so the context never gets the real result
            // of that side.
            context.PlayThrowResultFX(thrown->IsPlayerTurn ? thrown->EventType : ThrowResult::None);
            context.StopFullScreenExtraFX();
            // Spectators clap for a good throw of either side, but ShowCrowd is called for the
            // player's throws only.
            if (IsWorthApplause(thrown->EventType)) {
                Applaud(context.ObjectHolder());
                if (thrown->IsPlayerTurn)
                    context.ObjectHolder().GameAnimationController->ShowCrowd();
            }
        }
        // Throw and match events give null here, so the switch below sees physic events only.
        const auto* physic = std::get_if<PhysicEvent>(&event);
        if (!physic)
            continue;
        switch (physic->EventType) {
        case Type::OnThrow:
            effects.PlayBlowFX();
            effects.StartBallTrailFX();
            context.PlaySpeedFX(physic->ThrowPower);
            break;
        case Type::OnBallHitLane:
            effects.PlayBallHitLaneFX();
            Vibration::ContinuousTaptic(0.76f, 0.27f, 0.25f);
            break;
        // Passing the spin point plays nothing here; it matters to FamePointsGameplayAction.
        case Type::OnBallPassSpinPoint:
            break;
        case Type::OnBallHitFirstPin:
            effects.StopBallTrailFX();
            effects.PlayBallHitPinFX();
            context.StopSpeedFX();
            break;
        case Type::OnBallHitPin:
            Vibration::ContinuousTaptic(0.67f, 0.27f, 0.21f);
            break;
        case Type::OnBallHitGutter:
            context.StopFamepointPrediction();
            break;
        case Type::OnLuckyPinTossed:
            effects.PlayPinTossed(physic->TossedPinIndex);
            break;
        }
    }
}

void ShakeOnBallHitLaneAction::Execute(const std::vector<GameplayEvent>& savedEvents, IEventContext& context)
{
    GameAnimationsStateController& cameras = *context.ObjectHolder().GameAnimationController;
    for (const GameplayEvent& event : savedEvents) {
        const auto* physic = std::get_if<PhysicEvent>(&event);
        if (physic && physic->EventType == Type::OnBallHitLane) {
            // The strength comes from the field that the event type fills: TossPower for the lane,
            // ThrowPower for the first pin. The other field would be 0.
            cameras.Shake(physic->TossPower);
            cameras.BlinkSceneGLow();
        } else if (physic && physic->EventType == Type::OnBallHitFirstPin) {
            cameras.Shake(physic->ThrowPower);
        }
    }
}

void LogGameplayAction::Execute(const std::vector<GameplayEvent>& /*savedEvents*/, IEventContext& /*context*/)
{
    Logger::Global().LogWarning("GAMEPLAY LOG ACTION {0}", ActionName);
}

// --- Triggers

void Trigger::Reset()
{
    for (const auto& condition : Conditions)
        if (condition)
            condition->Reset();
        else
            Logger::Global().LogWarning("Condition is null: Trigger: {0}", Name);
}

void Trigger::Execute(IEventContext& context)
{
    std::vector<GameplayEvent> savedEvents;
    bool isComplete = true;
    for (const auto& condition : Conditions) {
        if (!condition)
            continue;
        // Every condition looks at the frame, even after another one has failed, because the
        // events are gone after this update. Null conditions are skipped and do not hold the
        // trigger back.
        condition->Execute(context.FrameEvents);
        if (condition->IsComplete())
            savedEvents.push_back(condition->TriggeredEvent());
        else
            isComplete = false;
    }
    // Conditions already met keep their events for later updates: if one is met in frame 1 and the
    // other in frame 5, the actions run in frame 5 with both.
    if (!isComplete)
        return;
    for (const auto& action : GameplayActions)
        if (action)
            action->Execute(savedEvents, context);
    Reset();
}

GameplayEventSystem::GameplayEventSystem(std::unique_ptr<IEventContext> eventContext)
    : _data(LoadFromContent<GameplayEventData>(GameplayEventData::DATA_PATH))
    , _eventContext(std::move(eventContext))
{
    // Content that fails to load is replaced by an empty set, so the match runs without triggers
    // and _data is never null.
    if (!_data)
        _data = std::make_shared<GameplayEventData>();
    // Conditions keep their events inside the loaded data, so they are emptied before the match
    // posts its first event.
    for (Trigger& trigger : _data->Triggers)
        trigger.Reset();
}

void GameplayEventSystem::AddSubject(Subject& subject)
{
    subject.Notified.Add({*this, &GameplayEventSystem::PostEvent});
    _subjects.emplace_back(subject);
}

void GameplayEventSystem::RemoveSubject(Subject& subject)
{
    // Unsubscribes only a subject that was in the list, so removing one twice does nothing more.
    if (std::erase(_subjects, &subject) > 0)
        subject.Notified.Remove({*this, &GameplayEventSystem::PostEvent});
}

void GameplayEventSystem::Update()
{
    if (_subjects.empty())
        return;
    for (Trigger& trigger : _data->Triggers)
        trigger.Execute(*_eventContext);
    // An event that an action posts while the triggers run is seen only by the triggers after it,
    // and then dropped here.
    _eventContext->FrameEvents.clear();
}

} // namespace Gameplay

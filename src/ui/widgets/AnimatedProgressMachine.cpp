/*
 * Plays timed entries from one queue per key, with only the front entry of each queue running. An
 * entry runs its start stage, waits for its time and runs its end stage; the stages drive progress
 * bars, effects and custom actions. Effects are borrowed from a pool when an entry comes to the
 * front, and go back when it is completed, skipped or reset. Listeners may call Reset or ForcePlay
 * in the middle of a pass, so these requests are kept until the pass over the queues is done.
 */
#include "ui/widgets/AnimatedProgressMachine.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "resources/LoadedAsset.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/EffectView.h"

using Engine::SceneObject;

namespace UISystem {

// --- What an entry does

void AnimationProgressAction::Execute() const
{
    if (!ProgressBar)
        return;
    ProgressBar->Reset();
    UIProgressBarExtention& bar = ProgressBar->Extension();
    bar.SetTitleType(ProgressBarTitleType::Value);
    bar.AnimationType = ProgressBarAnimationType::ConstantTime;
    bar.AnimationTime = animationTime;
    bar.SetMaxValue(maxValue);
    bar.SetCurrentValue(currentValue);
    // A negative target means that the bar only shows the current value. No animation runs then,
    // and the callback is not handed on.
    if (targetValue >= 0.0f)
        bar.RunAnimatedProgress(targetValue, callback);
}

void AnimationProgressAction::Reset()
{
    // Everything but the bar returns to its default, so the action can be filled in again for the
    // same bar.
    const auto bar = ProgressBar;
    *this = {};
    ProgressBar = bar;
    if (bar)
        bar->Reset();
}

AnimationEffectAction::AnimationEffectAction(std::string fxPath, BaseView* holder, SceneObject* fxAnchor)
    : fxPath(std::move(fxPath))
    , _holder(holder)
    , _fxAnchor(fxAnchor)
{
}

void AnimationEffectAction::Execute()
{
    if (!_holder || !fx)
        return;
    // Leaving the screen needs neither the custom setup nor a place, only the holder that the
    // effect was registered with.
    if (state == EffectActionState::Disable)
        return Unregister();
    Register();
    customFXSetup(*fx);
    fx->Owner()->SetActive(true);
}

void AnimationEffectAction::SetHolder(BaseView* holder)
{
    // The effect has to leave the old holder before `_holder` changes, because Unregister speaks
    // to the current one.
    if (_holder && fx)
        Unregister();
    _holder = holder;
    if (!holder || !fx || state != EffectActionState::Enable)
        return;
    Register();
    fx->Owner()->SetActive(true);
}

void AnimationEffectAction::SetFxAnchor(SceneObject* fxAnchor)
{
    _fxAnchor = fxAnchor;
    // An inactive effect needs no move now, since Register places it under the new anchor when it
    // is shown.
    if (fx && fx->Owner()->IsActive())
        Place();
}

void AnimationEffectAction::Place()
{
    fx->Owner()->SetParent(_fxAnchor.Get(), Engine::Keep::LocalPlacement);
    fx->Owner()->SetLocalPosition({0.0f, 0.0f, -1.0f});
    fx->Owner()->SetLocalScale(Engine::Vector3::ONE);
}

// Needs both a holder and an effect, which the callers check.
void AnimationEffectAction::Register()
{
    _holder->RegisterNewFX(*fx);
    _holder->UpdateFxPriority();
    Place();
}

void AnimationEffectAction::Unregister()
{
    fx->Owner()->SetActive(false);
    _holder->UnregisterFX(*fx);
    _holder->UpdateFxPriority();
}

void AnimationStageInfo::Execute()
{
    if (expAction)
        expAction->Execute();
    if (fxAction)
        fxAction->Execute();
    customAction();
}

bool AnimatedProgressInfo::Update(float timeDelta)
{
    // An entry begins again after a frame without time, but not in the same frame: what it starts may ask for a pass.
    if (_currTime <= 0.0f && std::exchange(_beginning, Engine::Clock::FrameCount()) != Engine::Clock::FrameCount()) {
        Execute(startStageInfo);
        // Time that was added while the start stage ran is dropped, so the entry counts from its
        // real beginning.
        _currTime = 0.0f;
    }
    // The frame that starts an entry counts towards its time, so an entry without duration starts
    // and ends in one pass. With 0.5 seconds and frames of 0.2, it ends in the third frame, and
    // the surplus of 0.1 is not carried over to the next entry.
    _currTime += timeDelta;
    const bool isCompleted = _currTime >= animationTime;
    if (isCompleted)
        Execute(endStageInfo);
    return isCompleted;
}

void AnimatedProgressInfo::Execute(std::optional<AnimationStageInfo>& stage)
{
    // The pointer stays on this stage until the next one runs, which lets ChangeProgressBar and
    // ChangeFXActionObjects find it between frames.
    _activeStageInfo = stage ? &*stage : nullptr;
    if (stage)
        stage->Execute();
}

// --- Effects

void AnimatedProgressFxHolder::Preload(const std::vector<std::string>& pathes, int count)
{
    // The routine holds a reference to the holder and tests it before each load, because the
    // holder may be gone by the time the routine goes on.
    Director::Instance().StartCoroutine([self = Engine::Ref(this), pathes, count]() -> Engine::Routine {
        co_await Engine::NextFrame{};
        for (const std::string& path : pathes)
            for (int i = 0; self && i < count; ++i)
                if (EffectView* fx = Load(path))
                    self->ReleaseFX(path, *fx);
    });
}

// Takes the effect that has been free longest, or loads a new one if none is left, so the pool
// grows with demand. The result is null if the path holds no effect.
EffectView* AnimatedProgressFxHolder::OccupyFX(const std::string& path)
{
    auto& free = _animationFXs[path];
    std::erase(free, nullptr); // These effects were destroyed with the view that they were on.
    if (free.empty())
        return Load(path);
    EffectView* fx = free.front().Get();
    free.erase(free.begin());
    return fx;
}

void AnimatedProgressFxHolder::ReleaseFX(const std::string& path, EffectView& fx)
{
    _animationFXs[path].emplace_back(fx);
}

EffectView* AnimatedProgressFxHolder::Load(const std::string& path)
{
    const SceneObject* original = LoadFromContent<SceneObject>(path);
    if (!original || !original->FindBehaviour<EffectView>()) {
        Logger::Global().LogError("{0} is missing or is no effect", path);
        return nullptr;
    }
    SceneObject& copy = Engine::Instantiate(*original);
    // Effects wait in the pool switched off, and AnimationEffectAction switches them on once they
    // are placed.
    copy.SetActive(false);
    return copy.FindBehaviour<EffectView>();
}

// --- The machine

void AnimatedProgressMachine::AddInfo(int key, std::shared_ptr<AnimatedProgressInfo> info)
{
    Queue& queue = _info[key];
    queue.push_back(std::move(info));
    // Only the front entry holds effects. Later ones get theirs in UpdateFirst when they move up.
    if (queue.size() == 1)
        OccupyFXs(*queue.front());
    _hasAnimationToRun = true;
}

void AnimatedProgressMachine::Start()
{
    Director::Instance().StateScheduler().ScheduleUpdate({*this, &AnimatedProgressMachine::UpdateLoop}, 0.0f);
}

void AnimatedProgressMachine::Stop()
{
    Director::Instance().StateScheduler().Unschedule({*this, &AnimatedProgressMachine::UpdateLoop});
}

void AnimatedProgressMachine::UpdateLoop()
{
    UpdateAnimations();
    PostUpdateAnimations();
}

void AnimatedProgressMachine::UpdateAnimations()
{
    if (_info.empty())
        return;
    // Cleared before the loop, so that an AddInfo called by a listener during the pass can set it
    // again.
    _hasAnimationToRun = false;
    _isAnimationUpdated = true;
    for (auto& [key, queue] : _info) {
        if (!queue.empty())
            UpdateFirst(key, queue);
        _hasAnimationToRun |= !queue.empty();
    }
    _isAnimationUpdated = false;
}

void AnimatedProgressMachine::UpdateFirst(int key, Queue& queue)
{
    // This copy keeps the entry alive while its stages and the listeners run.
    const auto info = queue.front();
    if (!info->Update(Engine::Clock::DeltaTime()))
        return;
    ReleaseFXs(*info);
    // The entry is still in the queue here. A listener that adds another one for this key makes
    // the queue two long, so AddInfo borrows no effects and the branch below does it once.
    OnAnimationStageComplete.Raise(key);
    queue.pop_front();
    if (queue.empty())
        OnAnimationComplete.Raise(key);
    else
        OccupyFXs(*queue.front());
}

void AnimatedProgressMachine::PostUpdateAnimations()
{
    // Emptied queues are removed only after the pass, because removing them inside its loop would
    // disturb the iteration.
    std::erase_if(_info, [](const auto& entry) { return entry.second.empty(); });
    const std::vector<int> skipped = std::exchange(_shouldForcePlayAfterUpdate, {});
    // A reset wins over waiting skips, since it empties all the queues anyway.
    if (const auto reset = std::exchange(_resetAfterUpdate, {}))
        return Reset(*reset);
    if (skipped.empty())
        return;
    Stop();
    for (const int key : skipped)
        Skip(key);
    Start();
}

void AnimatedProgressMachine::Reset(bool shouldRestart)
{
    if (_isAnimationUpdated) {
        // If several resets are asked for in one pass, the last one decides about the restart.
        _resetAfterUpdate = shouldRestart;
        return;
    }
    Stop();
    // The queues are taken out first, so the machine is already empty while effects and bars are
    // being reset. No completion events are raised.
    for (const auto& [key, queue] : std::exchange(_info, {}))
        for (const auto& info : queue) {
            ReleaseFXs(*info);
            for (auto* stage : {&info->startStageInfo, &info->endStageInfo})
                if (*stage && (*stage)->expAction)
                    (*stage)->expAction->Reset();
        }
    _hasAnimationToRun = false;
    if (shouldRestart)
        Start();
}

void AnimatedProgressMachine::ForcePlay(int key)
{
    if (_isAnimationUpdated) {
        _shouldForcePlayAfterUpdate.push_back(key);
        return;
    }
    // The machine runs afterwards even if it was stopped before.
    Stop();
    Skip(key);
    Start();
}

// Drops all entries of a key without running their remaining stages. Each one still raises
// OnAnimationStageComplete, but OnAnimationComplete is not raised. Entries that a listener adds
// meanwhile go into the emptied queue and stay.
void AnimatedProgressMachine::Skip(int key)
{
    if (const auto found = _info.find(key); found != _info.end())
        for (const auto& info : std::exchange(found->second, {})) {
            ReleaseFXs(*info);
            OnAnimationStageComplete.Raise(key);
        }
    _hasAnimationToRun = std::ranges::any_of(_info, [](const auto& entry) { return !entry.second.empty(); });
}

// Reaches only entries with a stage that has already run; waiting ones keep their bar. The new bar
// is not started here.
void AnimatedProgressMachine::ChangeProgressBar(int key, UIProgressBarView& progressBar)
{
    if (const auto found = _info.find(key); found != _info.end())
        for (const auto& info : found->second)
            if (AnimationStageInfo* stage = info->ActiveStageInfo(); stage && stage->expAction)
                stage->expAction->ProgressBar = progressBar;
}

void AnimatedProgressMachine::ChangeFXActionObjects(int key, BaseView* holder, SceneObject* fxAnchor)
{
    if (const auto found = _info.find(key); found != _info.end())
        for (const auto& info : found->second)
            if (AnimationStageInfo* stage = info->ActiveStageInfo(); stage && stage->fxAction) {
                // SetHolder may place the effect under the old anchor, and SetFxAnchor then moves
                // it to the new one.
                stage->fxAction->SetHolder(holder);
                stage->fxAction->SetFxAnchor(fxAnchor);
            }
}

// A key that was just skipped can still be listed, until the next pass removes its empty queue.
std::vector<int> AnimatedProgressMachine::Keys() const
{
    std::vector<int> keys;
    for (const auto& [key, queue] : _info)
        keys.push_back(key);
    return keys;
}

void AnimatedProgressMachine::OccupyFXs(AnimatedProgressInfo& info)
{
    // Each stage gets an effect of its own, even if both name the same path.
    for (auto* stage : {&info.startStageInfo, &info.endStageInfo})
        if (*stage && (*stage)->fxAction)
            (*stage)->fxAction->fx = fxHolder.OccupyFX((*stage)->fxAction->fxPath);
}

void AnimatedProgressMachine::ReleaseFXs(AnimatedProgressInfo& info)
{
    for (auto* stage : {&info.startStageInfo, &info.endStageInfo}) {
        if (!*stage || !(*stage)->fxAction || !(*stage)->fxAction->fx)
            continue;
        AnimationEffectAction& action = *(*stage)->fxAction;
        // Execute in this state hides the effect and takes it off its holder, which has to happen
        // before the pool can lend it out again.
        action.state = EffectActionState::Disable;
        action.Execute();
        fxHolder.ReleaseFX(action.fxPath, *action.fx);
        // A second release of the same entry then finds nothing, so an effect cannot enter the
        // pool twice.
        action.fx = nullptr;
    }
}

} // namespace UISystem

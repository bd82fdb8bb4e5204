#pragma once

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"

namespace UISystem {

class BaseView;
class EffectView;
class UIProgressBarView;

/// Shows a bar at a value, and lets it run on to another one.
struct AnimationProgressAction {
    Engine::Ref<UIProgressBarView> ProgressBar;
    // These values are in the bar's own units.
    float currentValue = -1.0f;
    float maxValue = -1.0f;
    float targetValue = -1.0f; ///< The value that the bar runs to. Below 0, it stays where it is.
    float animationTime = 0.0f; ///< seconds
    Engine::Action<> callback; ///< Is called when the bar has arrived.

    void Execute() const;
    void Reset();
};

enum class EffectActionState : int32_t { Enable, Disable };

/// Shows an effect on a view, or takes it away.
class AnimationEffectAction final {
public:
    std::string fxPath;
    EffectActionState state = EffectActionState::Enable;
    Engine::Ref<EffectView> fx; ///< The effect is kept for this action while its entry is the next one or plays.
    Engine::Action<EffectView&> customFXSetup; ///< Is called right before the effect is seen.

    AnimationEffectAction(std::string fxPath, BaseView* holder, Engine::SceneObject* fxAnchor);

    void Execute();
    void SetHolder(BaseView* holder);
    void SetFxAnchor(Engine::SceneObject* fxAnchor);

private:
    void Place();
    void Register();
    void Unregister();

    Engine::Ref<BaseView> _holder;
    Engine::Ref<Engine::SceneObject> _fxAnchor;
};

/// The actions of one moment, in this order.
struct AnimationStageInfo {
    std::optional<AnimationProgressAction> expAction;
    std::optional<AnimationEffectAction> fxAction;
    Engine::Action<> customAction;

    void Execute();
};

/// One entry of a queue, with a stage at its start and one at its end.
class AnimatedProgressInfo final {
public:
    float animationTime = 0.0f; ///< seconds
    std::optional<AnimationStageInfo> startStageInfo;
    std::optional<AnimationStageInfo> endStageInfo;

    /// Gives the stage that was executed last, or null before the first.
    AnimationStageInfo* ActiveStageInfo() const { return _activeStageInfo; }
    /// Lets time pass. The answer is true when the entry's time is up.
    bool Update(float timeDelta);

private:
    void Execute(std::optional<AnimationStageInfo>& stage);

    AnimationStageInfo* _activeStageInfo = nullptr;
    float _currTime = -1.0f;
    int64_t _beginning = -1; ///< The number of the frame in which the start stage was executed last.
};

/// Keeps effects that wait for their next use, by the path of their template.
class AnimatedProgressFxHolder final : public Engine::Object {
public:
    /// Makes `count` effects of each path in the next frame.
    void Preload(const std::vector<std::string>& pathes, int count);
    /// Gives a free effect, or a new one when none is free. Without a template the answer is null, with a line in the
    /// log, and the stage then plays without it.
    EffectView* OccupyFX(const std::string& path);
    void ReleaseFX(const std::string& path, EffectView& fx);
    void ReleaseAllFXs() { _animationFXs.clear(); }

private:
    static EffectView* Load(const std::string& path);

    std::map<std::string, std::vector<Engine::Ref<EffectView>>> _animationFXs;
};

/// Plays animations of progress bars step by step: the entries of one key one after another, the keys side by side. A
/// bar that fills up and begins anew needs an entry for each level:
///
///     machine.AddInfo(BAR, std::move(upToTheNextLevel));
///     machine.AddInfo(BAR, std::move(theRest));
///     machine.Start();
///
/// The machine runs until it is stopped, or until the application's state changes.
class AnimatedProgressMachine final : public Engine::Object {
public:
    Engine::UniqueEvent<int> OnAnimationStageComplete; ///< Raised with the key when one of its entries is over.
    Engine::UniqueEvent<int> OnAnimationComplete; ///< Raised with the key when it has no more entries.

    AnimatedProgressFxHolder fxHolder;

    void AddInfo(int key, std::shared_ptr<AnimatedProgressInfo> info);
    void Start();
    void Stop();
    /// Answers whether an entry is queued, started or not.
    bool IsRunning() const { return _hasAnimationToRun; }

    // When the next two functions are called while entries are played, they wait for the end of that pass.
    /// Forgets all entries, and tells nobody.
    void Reset(bool shouldRestart);
    /// Skips all entries of the key. Each is told as complete, and none of its actions happens.
    void ForcePlay(int key);

    // The next two functions move the entry that plays now to another view.
    void ChangeProgressBar(int key, UIProgressBarView& progressBar);
    void ChangeFXActionObjects(int key, BaseView* holder, Engine::SceneObject* fxAnchor);

    std::vector<int> Keys() const;

private:
    using Queue = std::deque<std::shared_ptr<AnimatedProgressInfo>>;

    void UpdateLoop();
    void UpdateAnimations();
    void PostUpdateAnimations();
    void UpdateFirst(int key, Queue& queue);
    void OccupyFXs(AnimatedProgressInfo& info);
    void ReleaseFXs(AnimatedProgressInfo& info);
    void Skip(int key);

    std::map<int, Queue> _info;
    bool _hasAnimationToRun = false;
    bool _isAnimationUpdated = false;
    /// The reset that waits for the end of a pass. Its value tells whether the machine shall then start again.
    std::optional<bool> _resetAfterUpdate;
    std::vector<int> _shouldForcePlayAfterUpdate;
};

} // namespace UISystem

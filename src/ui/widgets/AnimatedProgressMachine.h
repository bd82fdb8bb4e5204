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
    // In the bar's own units.
    float currentValue = -1.0f;
    float maxValue = -1.0f;
    float targetValue = -1.0f; ///< below 0: it stays where it is
    float animationTime = 0.0f; ///< seconds
    Engine::Action<> callback; ///< when it has arrived

    void Execute() const;
    void Reset();
};

enum class EffectActionState : int32_t { Enable, Disable };

/// Shows an effect on a view, or takes it away.
class AnimationEffectAction final {
public:
    std::string fxPath;
    EffectActionState state = EffectActionState::Enable;
    Engine::Ref<EffectView> fx; ///< kept for this action while its entry is the next one or plays
    Engine::Action<EffectView&> customFXSetup; ///< right before it is seen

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

/// What happens at one moment, in this order.
struct AnimationStageInfo {
    std::optional<AnimationProgressAction> expAction;
    std::optional<AnimationEffectAction> fxAction;
    Engine::Action<> customAction;

    void Execute();
};

/// One entry of a queue: a stage at its start, a stage at its end.
class AnimatedProgressInfo final {
public:
    float animationTime = 0.0f; ///< seconds
    std::optional<AnimationStageInfo> startStageInfo;
    std::optional<AnimationStageInfo> endStageInfo;

    /// The one executed last; null before the first.
    AnimationStageInfo* ActiveStageInfo() const { return _activeStageInfo; }
    /// True when its time is up.
    bool Update(float timeDelta);

private:
    void Execute(std::optional<AnimationStageInfo>& stage);

    AnimationStageInfo* _activeStageInfo = nullptr;
    float _currTime = -1.0f;
};

/// Effects that wait for their next use, by the path of their template.
class AnimatedProgressFxHolder final : public Engine::Object {
public:
    /// Makes so many of each in the next frame.
    void Preload(const std::vector<std::string>& pathes, int count);
    /// A new one when none is free. Null, and a line in the log, without a template; the stage then plays without it.
    EffectView* OccupyFX(const std::string& path);
    void ReleaseFX(const std::string& path, EffectView& fx) { _animationFXs[path].emplace_back(fx); }
    void ReleaseAllFXs() { _animationFXs.clear(); }

private:
    static EffectView* Load(const std::string& path);

    std::map<std::string, std::vector<Engine::Ref<EffectView>>> _animationFXs;
};

/// Plays what happens on progress bars step by step: the entries of one key one after another, the keys side by side. A
/// bar that fills up and begins anew is an entry for each level:
///
///     machine.AddInfo(BAR, std::move(upToTheNextLevel));
///     machine.AddInfo(BAR, std::move(theRest));
///     machine.Start();
///
/// It runs until it is stopped, or until the application's state changes.
class AnimatedProgressMachine final : public Engine::Object {
public:
    Engine::UniqueEvent<int> OnAnimationStageComplete; ///< for each entry
    Engine::UniqueEvent<int> OnAnimationComplete; ///< the key has no more entries

    AnimatedProgressFxHolder fxHolder;

    void AddInfo(int key, std::shared_ptr<AnimatedProgressInfo> info);
    void Start();
    void Stop();
    /// Something is queued, whether it is started or not.
    bool IsRunning() const { return _hasAnimationToRun; }

    // Asked for while entries are played, these two wait for the end of that pass.
    /// Forgets all entries, and tells nobody.
    void Reset(bool shouldRestart);
    /// Skips all entries of the key: each is told as complete, and nothing of it happens.
    void ForcePlay(int key);

    // Move what plays now to another view.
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
    std::optional<bool> _resetAfterUpdate; ///< whether it shall then start again
    std::vector<int> _shouldForcePlayAfterUpdate;
};

} // namespace UISystem

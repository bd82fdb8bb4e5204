#pragma once

#include "core/data/EffectVisuals.h"
#include "ui/widgets/CoinFlow.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

class SoundBehaviour;
enum class SoundTypes : int32_t;

namespace UISystem {

class ItemFlowView final : public BaseView {
public:
    CoinFlow& ItemFlow() const { return *_itemFlow; }
    SoundBehaviour* Sound() const { return _soundBehaviour.Get(); }

    FIELDS(FIELDS_OF(BaseView), FIELD(_itemFlow), FIELD(_soundBehaviour))

private:
    Engine::Ref<CoinFlow> _itemFlow;
    Engine::Ref<SoundBehaviour> _soundBehaviour;
};

/// The middle of what something flies from or to; without an object, the place of the view.
Engine::Vector3 PlaceInFlow(const Engine::SceneObject* object, const BaseView& view);

/// Switches a flow on and has it carry items of a kind from one place in the world to another.
void Fly(CoinFlow& flow, Client::VisualItemFlowConfig::FlowType type, Engine::Vector3 from, Engine::Vector3 to);

/// What was earned flies from one place of a screen to another. The screen shows this over itself, plays it, and hides
/// it at the end:
///
///     _flow->OnFlowEnded.Add([this] { WindowsPool::Instance().HideWindow(_flow); });
///     WindowsPool::Instance().ShowWindow(_flow, Layer());
///     _flow->Play(button->Owner(), counter->Owner(), FlowType::Silver, SoundTypes::None);
class ItemFlowController final : public WindowController<ItemFlowView> {
public:
    using FlowType = Client::VisualItemFlowConfig::FlowType;

    // Those of the flow.
    Engine::Event<> OnFlowEnded; ///< once for each flight, also when somebody hides this before
    Engine::Event<> OnFlowReachThreshold;
    Engine::Event<float> OnFlowCompletionProgressUpdated;
    /// Once a showing.
    Engine::Event<> OnFlowFirstReachEnd;

    /// From the middle of one object to that of another; none stands for the place of the view. Does nothing while it
    /// is not shown.
    void Play(const Engine::SceneObject* start, const Engine::SceneObject* end, FlowType type, SoundTypes playSound);

protected:
    void OnWindowDidShow() override;
    void OnWindowDidHide() override { EndFlight(); }

private:
    void EndFlight();
    void OnProgress(float progress);

    bool _isFlying = false;
    bool _isFirstReached = false;
};

} // namespace UISystem

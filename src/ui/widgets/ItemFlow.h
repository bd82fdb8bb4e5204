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

/// Gives the middle of the object that something flies from or to. Without an object, it is the place of the view.
Engine::Vector3 PlaceInFlow(const Engine::SceneObject* object, const BaseView& view);

/// Switches a flow on, and lets it carry items of a kind from one place in the world to another.
void Fly(CoinFlow& flow, Client::VisualItemFlowConfig::FlowType type, Engine::Vector3 from, Engine::Vector3 to);

/// Lets earned things fly from one place of a screen to another. The screen shows this window over itself and plays it;
/// at the end the window hides by itself, wherever the player is by then:
///
///     WindowsPool::Instance().ShowWindow(_flow, Layer());
///     _flow->Play(button->Owner(), counter->Owner(), FlowType::Silver, SoundTypes::None);
class ItemFlowController final : public WindowController<ItemFlowView> {
public:
    using FlowType = Client::VisualItemFlowConfig::FlowType;

    // These events are passed on from the flow.
    Engine::Event<> OnFlowEnded; ///< Comes once for each flight, also when somebody hides the window before.
    Engine::Event<> OnFlowReachThreshold;
    Engine::Event<float> OnFlowCompletionProgressUpdated;
    /// Comes once for each time that the window is shown.
    Engine::Event<> OnFlowFirstReachEnd;

    /// Plays a flight from the middle of one object to that of another. Without an object, it is the place of the view.
    /// Nothing happens while the window is not shown.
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

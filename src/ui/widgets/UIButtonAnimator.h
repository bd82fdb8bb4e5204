#pragma once

#include <array>
#include <memory>

#include "engine/base/Subscriptions.h"
#include "engine/motion/Tween.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

/// Lets a button shrink under the finger and jump back.
class UIButtonAnimator final : public Engine::Behaviour {
public:
    void SetButton(UIButton& button);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(OPTIONAL(_button), FIELD(HandlePress), FIELD(HandleRelease), FIELD(HandleClick), FIELD(HandleHower),
           FIELD(HandleNormal), FIELD(HandleSelect))

private:
    enum class Motion : uint8_t { Press, Release, Click, Select, Normal, Count };

    void Subscribe();
    void Play(Motion motion);
    void Reset();
    Engine::Vector3 ScaleOf(Motion motion) const;
    /// Plays the motion of the button's state. The answer is false when the state has none of its own.
    bool PlayForState();

    void OnSelect(UIButton& button);
    void OnDeselect(UIButton& button);
    void OnClick(UIButton& button);
    void OnHower(UIButton& button, bool isInside);

    Engine::Ref<UIButton> _button;
    bool HandlePress = true;
    bool HandleRelease = true;
    bool HandleClick = true;
    bool HandleHower = true;
    bool HandleNormal = false;
    bool HandleSelect = false;

    std::array<std::shared_ptr<Engine::ValueTween<Engine::Vector3>>, static_cast<size_t>(Motion::Count)> _tweeners;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem

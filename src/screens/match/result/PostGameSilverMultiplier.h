#pragma once

#include <memory>

#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Label;
class Tween;
} // namespace Engine

namespace UISystem {

class UIButton;

/// A strip of factors, and the arrow that swings over it. The strip is 520 wide and lies around the arrow's origin.
class PostGameMultiplierHolder final : public Engine::Behaviour {
public:
    static constexpr int SEGMENT_COUNT = 5;

    Engine::Event<int> OnAnimationEnd; ///< Tells the segment on which the arrow stopped, 1 to 5 from the left.

    /// Writes the server's factors on the strip.
    void Setup();
    void Play();
    void Stop();

    FIELDS(FIELD(_objArrow), FIELD(_multipliers, 5), FIELD(_moveCurve), FIELD(_scaleCurve))

private:
    void OnStopped();

    Engine::Ref<Engine::SceneObject> _objArrow;
    Engine::List<Engine::Ref<Engine::Label>> _multipliers;
    Engine::Curve _moveCurve;
    Engine::Curve _scaleCurve;
    std::shared_ptr<Engine::Tween> _arrowMoveTweener;
    std::shared_ptr<Engine::Tween> _arrowScaleTweener;
};

/// Offers more silver for an advertisement: the player stops the arrow. It swings while the offer is seen.
class PostGameSilverMultiplier final : public Engine::Behaviour {
public:
    Engine::Event<int> OnMultiplySilverClick; ///< Tells the segment, 1 to 5.

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_btnMultiplySilver), FIELD(_multiplierHolder))

private:
    Engine::Ref<UIButton> _btnMultiplySilver;
    Engine::Ref<PostGameMultiplierHolder> _multiplierHolder;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem

#pragma once

#include <memory>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/GameTimer.h"
#include "lane/control/ISlingshot.h"
#include "lane/control/TouchControl.h"

namespace Gameplay {

/// Fills from its middle to one side.
class ReleaseBar final : public Engine::Behaviour {
public:
    /// Sets the progress, from -1 to 1.
    void SetValue(float signedProgress);
    /// How far either side can be filled.
    void SetMaxValue(float progress);

    void OnCreated() override;

    FIELDS(FIELD(_positiveSide), FIELD(_negativeSide), FIELD(_positiveBack), FIELD(_negativeBack))

private:
    Engine::Ref<Engine::Image> _positiveSide;
    Engine::Ref<Engine::Image> _negativeSide;
    Engine::Ref<Engine::Image> _positiveBack;
    Engine::Ref<Engine::Image> _negativeBack;
};

/// The pads under the ball: one turns the aim, one gives the ball spin.
class SlingshotControlHolder final : public Engine::Behaviour {
public:
    Engine::Event<> OnAnyControlStarted; ///< Raised by the first finger on any control.
    Engine::Event<float> OnDirectionProgressChanged;
    Engine::Event<float> OnTwistProgressChagned;
    Engine::Event<> OnAllControlStopped;

    /// Whether the spin of the tutorial fills the whole bar.
    bool ShouldModifyTwistToMax = false;

    bool IsAnyControlActive() const { return _activeControlsCount > 0; }
    bool IsPlayerTurn() const { return _isPlayerTurn; }
    void SetPlayerTurn(bool isPlayerTurn) { Switch(_isPlayerTurn, isPlayerTurn); }

    // Each pad shows in the player's turn, while all that concerns it is switched on.
    void SwitchControl(bool isEnabled) { Switch(_isControlsEnabled, isEnabled); }
    void SwitchTwistControl(bool isEnabled) { Switch(_isTwistEnabled, isEnabled); }
    void SwitchDirectionControl(bool isEnabled) { Switch(_isDirectionEnabled, isEnabled); }
    void UpdateControlVisibility();
    /// Sets whether the spin pad does anything.
    void SwitchTwistLogic(bool isEnabled) { _isTwistLogicEnabled = isEnabled; }
    void SetTwistMask(float positive, float negative);

    void ResetControls();
    void SetDirectionProgress(float progress);
    void SetTwistProgress(float currentProgress, float maxProgress);
    /// Puts the pads under this point of the screen's rectangle.
    void SetupPosition(float x, float y);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_directionControl), FIELD(_twistControl), FIELD(_twistBar))

private:
    void Switch(bool& flag, bool isEnabled);
    void HandleControlStarted();
    void HandleControlEnded();
    void HandleDirectionMoved(Engine::Vector2 progress) { OnDirectionProgressChanged.Raise(progress.x); }
    void HandleTwistMoved(Engine::Vector2 progress);

    Engine::Ref<TouchControl> _directionControl;
    Engine::Ref<TouchControl> _twistControl;
    Engine::Ref<ReleaseBar> _twistBar;

    int _activeControlsCount = 0;
    bool _isTwistEnabled = true;
    bool _isDirectionEnabled = true;
    bool _isTwistLogicEnabled = true;
    bool _isControlsEnabled = false;
    bool _isPlayerTurn = false;
    float _twistModifierToMax = 1.0f;
    Engine::Subscriptions _subscriptions;
};

/// Shows how to pull when the player waits too long.
class SlingshotHelpHand final : public Engine::Behaviour {
public:
    /// Seconds; without any, some.
    void StartTimer(float delay);
    void StopTimer();
    void HideHand() { _ojbHandRoot->SetActive(false); }
    void SetupPosition(float x, float y);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_ojbHandRoot))

private:
    void ShowHand() { _ojbHandRoot->SetActive(true); }

    Engine::Ref<Engine::SceneObject> _ojbHandRoot;
    std::unique_ptr<GameTimer> _timer;
};

/// Says how good the release was.
class SlingshotThrowResult final : public Engine::Behaviour {
public:
    void ShowResult(SlingshotThrowStatus status);
    void SetupPosition(float x, float y);

    void OnEnabled() override;

    FIELDS(FIELD(_lblResult), FIELD(_imgShining), FIELD(_rt), OPTIONAL(_outlineMaterial), OPTIONAL(_defaultMaterial))

private:
    Engine::Ref<Engine::Label> _lblResult;
    Engine::Ref<Engine::Image> _imgShining;
    Engine::Ref<Engine::Rectangle> _rt;
    std::shared_ptr<Engine::Material> _outlineMaterial;
    std::shared_ptr<Engine::Material> _defaultMaterial;
    std::shared_ptr<Engine::Timeline> _sequence;
};

} // namespace Gameplay

#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Fields.h"
#include "engine/ui/PointerEvents.h"

namespace Gameplay {

/// Turns the drag of a finger into progress: half the pad's width is 1. The next drag goes on where the last one ended.
class BallReleaseControl : public Engine::Behaviour,
                           public Engine::IPointerDown,
                           public Engine::IDrag,
                           public Engine::IPointerUp,
                           public Engine::IPointerCancel {
public:
    static constexpr int INVALID_POINTER_ID = -100;

    Engine::Event<Engine::Vector2> OnControlMoved;

    Engine::Vector2 Progress() const { return _updatedProgress; }
    void SetupInitialProgress(Engine::Vector2 progress) { _initialProgress = _updatedProgress = progress; }
    void SetupMaxProgress(Engine::Vector2 progress) { _maxProgress = progress; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDefault() override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnPointerCancel(Engine::PointerEvent& event) override { OnPointerUp(event); }

    FIELDS()

protected:
    /// The open shares of the limits on each side: 1 leaves a side open, 0 closes it.
    struct Mask {
        float HorizontalNegative = 1.0f;
        float HorizontalPositive = 1.0f;
        float VerticalNegative = 1.0f;
        float VerticalPositive = 1.0f;
    };

    virtual void OnStarted() { }
    virtual void OnEnded() { }

    Mask _progressMask;

private:
    void EndTouch();
    Engine::Vector2 LocalPoint(const Engine::PointerEvent& event) const;
    /// Beyond a limit the start of the drag follows the finger, so that the way back counts at once.
    Engine::Vector2 ClampPosition(Engine::Vector2 delta);

    Engine::Vector2 _startLocalPosition;
    Engine::Vector2 _moveLocalPosition;
    Engine::Vector2 _halfSize;
    Engine::Vector2 _initialProgress;
    Engine::Vector2 _updatedProgress;
    Engine::Vector2 _maxProgress{1.0f, 1.0f};
    int _pointerID = INVALID_POINTER_ID;
};

/// A pad that also tells when a finger comes and goes, and that can be closed to one side.
class TouchControl final : public BallReleaseControl {
public:
    using BallReleaseControl::Mask;

    Engine::Event<> OnControlStarted;
    Engine::Event<> OnControlEnded;

    void SetProgressMask(Mask mask) { _progressMask = mask; }

    FIELDS()

private:
    void OnStarted() override { OnControlStarted.Raise(); }
    void OnEnded() override { OnControlEnded.Raise(); }
};

} // namespace Gameplay

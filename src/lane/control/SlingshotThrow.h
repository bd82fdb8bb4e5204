#pragma once

#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"
#include "lane/scene/ThrowVisualVariant.h"

namespace Gameplay {

/// On what the ball is pulled: a line through its place, turned with the aim.
struct PullLine {
    Engine::Vector3 Root; ///< the ball's place, on the floor
    float DirectionAngle = 0.0f; ///< degrees

    /// Where it passes so far behind the ball's place.
    float XAt(float depth) const;
};

/// The ball's way from the hand to the lane. Held, it lies as far back as the pull is strong; let go, it flies back
/// through the slingshot, or in the bowler's hand, and then along a short arc, from whose end it is launched.
class SlingshotThrow final {
public:
    struct Release {
        Engine::Ref<Engine::SceneObject> Ball;
        Engine::Vector3 Held; ///< where the finger had it
        PullLine Line;
        Engine::Vector3 Direction; ///< of the throw
        float Power = 0.0f;
        float Loft = 0.0f; ///< 0 to 1
        ThrowVisualVariant Visual{};
    };

    void ShowPulled(Engine::SceneObject& ball, const PullLine& line, float power) const;

    void Begin(const Release& release);
    /// By itself, rather than in the bowler's hand.
    bool IsFlyingBack() const { return _useSimpleThrow; }
    /// For each frame; true when it is through the slingshot.
    bool FlyBack();
    void BeginToss();
    /// For each frame; true when it lies where it is launched.
    bool Toss();
    /// Metres a second, in the last frame.
    float Speed() const;

    FIELDS(FIELD(_ballAimYCurve), FIELD(_maxBallZPosition), FIELD(_scaleProgressMultiplier),
           FIELD(_simpleThrowEndAdditionalHeight))

private:
    void PrepareForTossing();
    Engine::Vector3 TossedTo(float progress) const; ///< 0 to 1 along the arc
    float MapProgressForBallMoving(float progress) const;
    float EvaluateCurve(float progress) const { return _ballAimYCurve.Evaluate(progress * 0.6f); }
    float PullDepth(float power) const;
    /// `back` is the share of the way to the slingshot's end that lies behind it.
    void Show(Engine::SceneObject& ball, const PullLine& line, float depth, float back) const;

    Engine::Curve _ballAimYCurve = Engine::Curve::Linear(0.0f, 0.0f, 1.0f, 0.3f); ///< pull to height
    float _maxBallZPosition = 1.05f; ///< where the ball is drawn at full normal power
    float _scaleProgressMultiplier = 0.15f;
    float _simpleThrowEndAdditionalHeight = 0.02f;

    Release _release;
    Engine::Vector3 _previousThrowPosition;

    bool _useSimpleThrow = false;
    float _simpleThrowDuration = 0.0f;
    float _simpleThrowTime = 0.0f;
    float _simpleThrowLengthPercent = 0.0f;
    float _simpleThrowLastStepDistance = 0.0f;
    float _distanceToToss = 0.0f; ///< when it was through the slingshot
    float _fullThrowArcLength = 0.0f;

    int _tossFrames = 0; ///< still to come
    float _tossProgressStep = 0.0f; ///< of the arc, in each of them
    float _tossDuration = 0.0f;
    float _tossArcLength = 0.0f;
    float _tossRotationAngle = 0.0f;
    Engine::Vector3 _rootPosition; ///< of the arc
    float _initialMagnitude = 0.0f; ///< its radius
    Engine::Vector3 _rotationVector;
};

} // namespace Gameplay

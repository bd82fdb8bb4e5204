#pragma once

#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"
#include "lane/scene/ThrowVisualVariant.h"

namespace Gameplay {

/// The line on which the ball is pulled. It goes through the ball's place, and turns with the aim.
struct PullLine {
    Engine::Vector3 Root; ///< The ball's place on the floor.
    float DirectionAngle = 0.0f; ///< degrees

    /// Gives the place across the lane where the throw's straight line is at this depth behind the ball's place.
    float XAt(float depth) const;
};

/// The ball's way from the hand to the lane. Held, it lies as far back as the pull is strong; let go, it flies back
/// through the slingshot, or in the bowler's hand, and then along a short arc, from whose end it is launched.
class SlingshotThrow final {
public:
    struct Release {
        Engine::Ref<Engine::SceneObject> Ball;
        Engine::Vector3 Held; ///< The place where the finger held the ball.
        PullLine Line;
        Engine::Vector3 Direction; ///< The direction of the throw.
        float Power = 0.0f;
        float Loft = 0.0f; ///< The height of the arc, from 0 to 1.
        ThrowVisualVariant Visual{};
    };

    void ShowPulled(Engine::SceneObject& ball, const PullLine& line, float power) const;

    void Begin(const Release& release);
    /// Answers whether the ball flies back by itself, rather than in the bowler's hand.
    bool IsFlyingBack() const { return _useSimpleThrow; }
    /// Takes the ball on by a frame. The answer is true when it is through the slingshot.
    bool FlyBack();
    void BeginToss();
    /// Takes the ball on by a frame. The answer is true when it lies where it is launched.
    bool Toss();
    /// Gives the speed in the last frame, in metres a second.
    float Speed() const;

    FIELDS(FIELD(_ballAimYCurve), FIELD(_maxBallZPosition), FIELD(_scaleProgressMultiplier),
           FIELD(_simpleThrowEndAdditionalHeight))

private:
    void PrepareForTossing();
    Engine::Vector3 TossedTo(float progress) const; ///< Gives the place on the arc, whose ends are at 0 and 1.
    float MapProgressForBallMoving(float progress) const;
    float EvaluateCurve(float progress) const { return _ballAimYCurve.Evaluate(progress * 0.6f); }
    float PullDepth(float power) const;
    /// `back` is the share of the way to the slingshot's end that lies behind it.
    void Show(Engine::SceneObject& ball, const PullLine& line, float depth, float back) const;

    /// The ball's height by how far it is pulled.
    Engine::Curve _ballAimYCurve = Engine::Curve::Linear(0.0f, 0.0f, 1.0f, 0.3f);
    float _maxBallZPosition = 1.05f; ///< How far back the ball is drawn at full normal power.
    float _scaleProgressMultiplier = 0.15f;
    float _simpleThrowEndAdditionalHeight = 0.02f;

    Release _release;
    Engine::Vector3 _previousThrowPosition;

    bool _useSimpleThrow = false;
    float _simpleThrowDuration = 0.0f;
    float _simpleThrowTime = 0.0f;
    float _simpleThrowLengthPercent = 0.0f;
    float _simpleThrowLastStepDistance = 0.0f;
    float _distanceToToss = 0.0f; ///< The distance at which it was through the slingshot.
    float _fullThrowArcLength = 0.0f;

    int _tossFrames = 0; ///< The frames that are still to come.
    float _tossProgressStep = 0.0f; ///< The share of the arc that it passes in each step.
    float _tossDuration = 0.0f;
    float _tossArcLength = 0.0f;
    float _tossRotationAngle = 0.0f;
    Engine::Vector3 _rootPosition; ///< The centre of the arc.
    float _initialMagnitude = 0.0f; ///< The radius of the arc.
    Engine::Vector3 _rotationVector;
};

} // namespace Gameplay

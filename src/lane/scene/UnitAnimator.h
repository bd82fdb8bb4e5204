#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "lane/scene/ThrowVisualVariant.h"

namespace Client {
class PlayerInventory;
}

namespace Gameplay {

/// The parts of a character that code moves. Each character's template has one.
class CharacterRoot final : public Engine::Behaviour {
public:
    Engine::Ref<Engine::Animator> Animator;
    Engine::Ref<Engine::SceneObject> ScaledRoot; ///< The object that is placed for poses.
    Engine::Ref<Engine::SceneObject> BallHolderTransform; ///< The place of the ball in the hand.
    Engine::Ref<Engine::SceneObject> BodyVisual;
    Engine::Ref<Engine::SceneObject> HeadVisual;

    /// Puts the character into the pose that its current animation has at this time, 0 to 1, and keeps it there.
    void AnimatorToNormalizedTime(float normalizedProgress, int layer);

    FIELDS(FIELD(Animator), FIELD(ScaledRoot), FIELD(BallHolderTransform), FIELD(BodyVisual), FIELD(HeadVisual))
};

/// The player's bowler beside the lane, who throws in step with the slingshot, and is glad or sad at the end.
class UnitAnimator final : public Engine::Behaviour {
public:
    enum class UnitAnimationTypes : int32_t { Happiness, Sadness };

    Engine::Ref<Engine::SceneObject> BallTransform; ///< The ball that the bowler carries in the hand, or null.
    /// The hand lets go of the ball. The event comes again in each frame until the throw's end.
    Engine::Event<> OnAnimatedThrow;

    /// Shows the character of the active preset. Without one there is no bowler, and the other calls do no harm.
    void SetupCharacter(const Client::PlayerInventory& playerInventory);
    /// Shows the character whose template has this id. The answer is false when the game has no such character.
    bool ShowCharacter(std::string_view id);
    /// Hides the bowler and makes it ready for the next throw.
    void ResetUnit();
    void ToInitialTime();
    void SetScaledRootOffset(Engine::Vector3 offset);
    void MoveToSide(float xPosition);
    void StartThrowAnimation(ThrowVisualVariant throwVisualVariant);
    /// Plays a pose until the next reset, or for some seconds.
    void PlayUnitAnimation(UnitAnimationTypes unitAnimationType, bool stop);

    FIELDS(FIELD(_characterRootRT), FIELD(_throwTimeAnimationCurve), FIELD(_throwUnitRotation),
           FIELD(_throwUnitPosition), FIELD(_animationUnitRotation), FIELD(_animationUnitPosition),
           FIELD(_animationUnitRootPosition))

private:
    void UpdateThrow();
    void StopUnitAnimation();
    void PlaceBall();

    Engine::Ref<Engine::SceneObject> _characterRootRT; ///< The parent of the character.
    /// The progress of the throw over its time.
    Engine::Curve _throwTimeAnimationCurve = Engine::Curve::Linear(0.0f, 0.0f, 1.0f, 1.0f);
    /// The rotation of the scaled root during a throw. This value and the next ones are in the world.
    Engine::Vector3 _throwUnitRotation;
    Engine::Vector3 _throwUnitPosition;
    Engine::Vector3 _animationUnitRotation; ///< The rotation of the scaled root for the poses at the end.
    Engine::Vector3 _animationUnitPosition;
    Engine::Vector3 _animationUnitRootPosition; ///< The position of this object for the poses at the end.

    Engine::Ref<CharacterRoot> _characterRoot;
    float _throwTime = 0.0f; ///< The seconds since the throw began.
    float _throwStartTime = 0.0f; ///< The place in the clip where the throw began, 0 to 1.
    float _throwAnimationDuration = 1.0f;
};

} // namespace Gameplay

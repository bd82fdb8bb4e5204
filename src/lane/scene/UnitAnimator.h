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

/// On each character's template: the parts that code moves.
class CharacterRoot final : public Engine::Behaviour {
public:
    Engine::Ref<Engine::Animator> Animator;
    Engine::Ref<Engine::SceneObject> ScaledRoot; ///< placed for poses
    Engine::Ref<Engine::SceneObject> BallHolderTransform; ///< in the hand
    Engine::Ref<Engine::SceneObject> BodyVisual;
    Engine::Ref<Engine::SceneObject> HeadVisual;

    /// Has it stand as its current animation has it then, and stay so.
    void AnimatorToNormalizedTime(float normalizedProgress, int layer);

    FIELDS(FIELD(Animator), FIELD(ScaledRoot), FIELD(BallHolderTransform), FIELD(BodyVisual), FIELD(HeadVisual))
};

/// The player's bowler beside the lane: throws in step with the slingshot, and is glad or sad at the end.
class UnitAnimator final : public Engine::Behaviour {
public:
    enum class UnitAnimationTypes : int32_t { Happiness, Sadness };

    Engine::Ref<Engine::SceneObject> BallTransform; ///< carried in the hand while it is set
    /// The hand lets go; again in each frame until the throw's end.
    Engine::Event<> OnAnimatedThrow;

    /// The character of the active preset. Without one there is no bowler, and the rest does no harm.
    void SetupCharacter(const Client::PlayerInventory& playerInventory);
    /// By the id of its template. False when the game has no such character.
    bool ShowCharacter(std::string_view id);
    /// Hidden, and ready for the next throw.
    void ResetUnit();
    void ToInitialTime();
    void SetScaledRootOffset(Engine::Vector3 offset);
    void MoveToSide(float xPosition);
    void StartThrowAnimation(ThrowVisualVariant throwVisualVariant);
    /// Until the next reset, or for some seconds.
    void PlayUnitAnimation(UnitAnimationTypes unitAnimationType, bool stop);

    FIELDS(FIELD(_characterRootRT), FIELD(_throwTimeAnimationCurve), FIELD(_throwUnitRotation),
           FIELD(_throwUnitPosition), FIELD(_animationUnitRotation), FIELD(_animationUnitPosition),
           FIELD(_animationUnitRootPosition))

private:
    void UpdateThrow();
    void StopUnitAnimation();
    void PlaceBall();

    Engine::Ref<Engine::SceneObject> _characterRootRT; ///< parent of the character
    Engine::Curve _throwTimeAnimationCurve = Engine::Curve::Linear(0.0f, 0.0f, 1.0f, 1.0f); ///< time to progress
    Engine::Vector3 _throwUnitRotation; ///< of the scaled root, as the next ones in the world
    Engine::Vector3 _throwUnitPosition;
    Engine::Vector3 _animationUnitRotation; ///< for the poses at the end
    Engine::Vector3 _animationUnitPosition;
    Engine::Vector3 _animationUnitRootPosition; ///< of this object

    Engine::Ref<CharacterRoot> _characterRoot;
    float _throwTime = 0.0f; ///< seconds since the throw began
    float _throwStartTime = 0.0f; ///< of the clip, 0 to 1
    float _throwAnimationDuration = 1.0f;
};

} // namespace Gameplay

#include "lane/scene/UnitAnimator.h"

#include <algorithm>

#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerInventory.h"
#include "core/data/constants/Lane.h"
#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundManager.h"
#include "resources/ResourceSystem.h"

using namespace Engine;

namespace Gameplay {

namespace {

// These are the triggers of the characters' animators.
constexpr const char* ANIMATION_AIM_KEY = "Aim";
constexpr const char* ANIMATION_HAPPY_KEY = "Happy";
constexpr const char* ANIMATION_SAD_KEY = "Sad";

constexpr int ANIMATOR_BASE_LEVEL = 0;

// These times are shares of the throw's clip, 0 to 1.
constexpr float INITIAL_NORMALIZED_TIME = 0.15f;
constexpr float THROW_START_NORMALIZED_TIME = 0.45f;
constexpr float AIM_START_NORMALIZED_TIME = 0.6f; ///< The clip begins here when only the ball is seen.
constexpr float THROW_END_NORMALIZED_TIME = 0.78f;

constexpr float THROW_ANIMATION_DURATION = 1.0f;
constexpr float QUICK_THROW_DURATION = 0.3f;
constexpr float POSE_SECONDS = 4.0f;

} // namespace

void CharacterRoot::AnimatorToNormalizedTime(float normalizedProgress, int layer)
{
    if (!Animator || !Animator->Owner()->IsActive())
        return;
    Animator->SetEnabled(true);
    Animator->Play(Animator->CurrentState(layer).NameHash, layer, normalizedProgress);
    Animator->Advance(0.0f);
    Animator->SetEnabled(false);
}

void UnitAnimator::SetupCharacter(const Client::PlayerInventory& playerInventory)
{
    if (const auto* character = Client::LocalConfigHolder::Default().VisualCharacterConfig->GetDataFor(playerInventory))
        ShowCharacter(character->Id);
}

bool UnitAnimator::ShowCharacter(std::string_view id)
{
    const auto* data = Client::LocalConfigHolder::Default().VisualCharacterConfig->GetDataForId(id);
    if (!data)
        return false;
    ResourceSystem& resources = *ResourceSystem::Instance();
    const SceneObject* original = resources.LoadAsset<SceneObject>(data->PrefabPath);
    if (!original)
        return true; // The character is known, but its template is not here. Another one would not be the player's.
    SceneObject& character = Instantiate(*original, _characterRootRT.Get());
    _characterRoot = character.FindBehaviour<CharacterRoot>();
    if (_characterRoot)
        _characterRoot->Animator->SetController(
            resources.LoadAsset<AnimatorController>(data->InGameAnimatorControllerPath));
    character.SetActive(true);
    return true;
}

void UnitAnimator::ResetUnit()
{
    StopUnitAnimation();
    ToInitialTime();
    SetScaledRootOffset({});
    MoveToSide(0.0f);
    Owner()->SetActive(false);
}

void UnitAnimator::ToInitialTime()
{
    if (_characterRoot)
        _characterRoot->AnimatorToNormalizedTime(INITIAL_NORMALIZED_TIME, ANIMATOR_BASE_LEVEL);
}

void UnitAnimator::SetScaledRootOffset(Vector3 offset)
{
    if (_characterRoot)
        _characterRoot->ScaledRoot->SetLocalPosition(offset);
}

void UnitAnimator::MoveToSide(float xPosition)
{
    const Vector3 position = Owner()->Position();
    Owner()->SetPosition({xPosition, position.y, position.z});
    PlaceBall();
}

void UnitAnimator::PlaceBall()
{
    if (!BallTransform || !_characterRoot)
        return;
    const SceneObject& hand = *_characterRoot->BallHolderTransform;
    BallTransform->SetPosition(hand.Position() + hand.Forward() * Game::Constants::BallPosition.y);
}

void UnitAnimator::StartThrowAnimation(ThrowVisualVariant throwVisualVariant)
{
    Owner()->SetActive(true);
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Unschedule({*this, &UnitAnimator::UpdateThrow});
    const bool isSeen = throwVisualVariant == ThrowVisualVariant::WithAnimation;
    if (isSeen || throwVisualVariant == ThrowVisualVariant::WithoutAnimation) {
        _throwStartTime = isSeen ? THROW_START_NORMALIZED_TIME : AIM_START_NORMALIZED_TIME;
        _throwAnimationDuration = isSeen ? THROW_ANIMATION_DURATION : QUICK_THROW_DURATION;
    }
    if (_characterRoot) {
        _characterRoot->Animator->SetTrigger(ANIMATION_AIM_KEY);
        // The animator takes the trigger before the clip is gone through by hand.
        _characterRoot->Animator->Advance(0.0f);
        _characterRoot->BodyVisual->SetActive(isSeen);
        _characterRoot->HeadVisual->SetActive(isSeen);
    }
    _throwTime = 0.0f;
    scheduler.ScheduleUpdate({*this, &UnitAnimator::UpdateThrow}, 0.0f);
}

void UnitAnimator::UpdateThrow()
{
    if (_throwTime >= _throwAnimationDuration) {
        Director::Instance().StateScheduler().Unschedule({*this, &UnitAnimator::UpdateThrow});
    } else {
        const float progress = Clamp01(_throwTimeAnimationCurve.Evaluate(_throwTime / _throwAnimationDuration));
        const float time = Lerp(_throwStartTime, 1.0f, progress);
        if (_characterRoot)
            _characterRoot->AnimatorToNormalizedTime(time, ANIMATOR_BASE_LEVEL);
        PlaceBall();
        if (time >= THROW_END_NORMALIZED_TIME)
            OnAnimatedThrow.Raise();
    }
    _throwTime += Clock::DeltaTime();
}

void UnitAnimator::PlayUnitAnimation(UnitAnimationTypes unitAnimationType, bool stop)
{
    const bool isHappy = unitAnimationType == UnitAnimationTypes::Happiness;
    Owner()->SetActive(true);
    Owner()->SetPosition(_animationUnitRootPosition);
    if (SoundManager* sounds = SoundManager::Instance())
        sounds->PlayMusic(isHappy ? SoundTypes::Win : SoundTypes::Lose);
    if (_characterRoot) {
        _characterRoot->BodyVisual->SetActive(true);
        _characterRoot->HeadVisual->SetActive(true);
        _characterRoot->Animator->SetEnabled(true);
        _characterRoot->ScaledRoot->SetRotation(Quaternion::FromEuler(_animationUnitRotation));
        _characterRoot->ScaledRoot->SetPosition(_animationUnitPosition);
        _characterRoot->Animator->SetTrigger(isHappy ? ANIMATION_HAPPY_KEY : ANIMATION_SAD_KEY);
    }
    if (stop)
        Director::Instance().GlobalScheduler().Schedule({*this, &UnitAnimator::StopUnitAnimation}, POSE_SECONDS);
}

void UnitAnimator::StopUnitAnimation()
{
    if (!_characterRoot)
        return;
    _characterRoot->ScaledRoot->SetRotation(Quaternion::FromEuler(_throwUnitRotation));
    _characterRoot->ScaledRoot->SetPosition(_throwUnitPosition);
}

} // namespace Gameplay

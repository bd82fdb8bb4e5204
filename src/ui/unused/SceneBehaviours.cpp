/*
 * Holds small independent behaviours that act on their owner object from the engine's callbacks.
 * Some hand values to all shaders through the global material, some set label texts, and the rest
 * turn or move the owner, often towards the pointer as the main camera sees it. RandIdle alone
 * keeps itself going through the scheduler, so it also has to take its calls back when it is
 * destroyed.
 */
#include "ui/unused/SceneBehaviours.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/picture/Material.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"
#include "foundation/Director.h"

using Engine::Camera;
using Engine::Clock;
using Engine::Input;
using Engine::Material;
using Engine::Quaternion;
using Engine::Vector2;
using Engine::Vector3;

namespace UISystem {

namespace {

void LookAt(Engine::SceneObject& object, Vector3 place)
{
    // An object that is already at the place has no direction to look in, and keeps its rotation.
    const Vector3 direction = place - object.Position();
    if (direction.SqrLength() > 0.0f)
        object.SetRotation(Quaternion::Look(direction));
}

} // namespace

// --- For shaders

void BallLockRotation::OnLateUpdate()
{
    // Without a ball, the shaders keep the matrix that was set last.
    if (ball)
        Material::Global().SetMatrix("_worldToBall", ball->ToWorld().Inverse());
    Owner()->SetRotation({});
}

void CameraDepthTexture::OnCreated()
{
    if (auto* camera = Owner()->FindBehaviour<Camera>())
        camera->DrawsDepthTexture = true;
}

void SceneAmbientLightPower::Apply() const
{
    Material::Global().SetFloat("_AmbientPower", ambientPower);
    Material::Global().SetFloat("_FloorLevel", floorLevel);
}

// --- Texts

void SplashText::SetText(std::string_view text)
{
    if (_textMesh)
        _textMesh->SetText(text);
}

void SplashTextVariation::OnStart()
{
    // A number outside the list leaves the label as it is. The sign is checked before the cast,
    // which would turn a negative number into a huge index.
    if (textMeshPro && textNumber >= 0 && textNumber < text.Count())
        textMeshPro->SetText(text[static_cast<size_t>(textNumber)]);
}

// --- Poses

void RandIdle::UpdateState()
{
    constexpr int POSES = 5;
    constexpr float ROUNDS_BETWEEN = 2.5f;
    const auto* animator = Owner()->FindBehaviour<Engine::Animator>();
    const float length = animator ? animator->CurrentState().Length : 0.0f;
    // Returning here also ends the chain for good, since each round is scheduled by the one
    // before.
    if (length <= 0.0f)
        return; // There is nothing to wait for.
    SetPose(Engine::Random::Shared().Below(POSES));
    Scheduler& scheduler = Director::Instance().GlobalScheduler();
    // With a state of 2 seconds, the pose is taken back after 2 seconds and the next one is drawn
    // after 5.
    scheduler.Schedule({*this, &RandIdle::UpdateState}, length * ROUNDS_BETWEEN);
    scheduler.Schedule({*this, &RandIdle::Stop}, length);
}

void RandIdle::Stop() { SetPose(0); }

void RandIdle::SetPose(int pose)
{
    if (auto* animator = Owner()->FindBehaviour<Engine::Animator>())
        animator->SetInteger("Rand", pose);
}

void RandIdle::OnDestroyed()
{
    // Both scheduled calls may still be waiting and would reach a destroyed object. The director
    // itself may already be gone at this point.
    if (Director::HasInstance())
        Director::Instance().GlobalScheduler().UnscheduleAllByTarget(this);
}

// --- Turning and following

void CameraLookAt::OnLateUpdate()
{
    if (target)
        LookAt(*Owner(), target->Position());
}

void Rotate::OnUpdate()
{
    Owner()->SetLocalRotation(Owner()->LocalRotation()
                              * Quaternion::FromAxis(Vector3::UP, rotationSpeed * Clock::DeltaTime()));
}

// Each frame closes a share of the gap to the pointer. At a speed of 2, about 86 percent of it is
// closed in one second.
void FollowMouse::OnUpdate()
{
    const Camera* camera = Camera::Main();
    if (!camera)
        return;
    const Vector3 place = camera->ScreenToWorldPoint({Input::PointerPosition(), distanceFromCam});
    // The object goes the same way in the same time, however the time is cut into frames.
    Owner()->SetPosition(Lerp(Owner()->Position(), place, 1.0f - std::exp(-speed * Clock::DeltaTime())));
}

void LookAtMouse::OnUpdate()
{
    const Camera* camera = Camera::Main();
    if (!camera)
        return;
    // The point looked at lies on the pointer's ray at half the object's distance from the camera:
    // 5 units out for an object 10 units away.
    const float distance = (Owner()->Position() - camera->Owner()->Position()).Length() / 2.0f;
    LookAt(*Owner(), camera->ScreenPointToRay(Input::PointerPosition()).At(distance));
}

void RotateToMouse::OnUpdate()
{
    const Camera* camera = Camera::Main();
    if (!camera)
        return;
    const Vector3 seen = camera->WorldToScreenPoint(Owner()->Position());
    // Only the horizontal offset counts, set against `seen.z`. A pointer 10 to the right of an
    // object with a `seen.z` of 10 gives -45 degrees.
    const float angle = std::atan2(seen.x - Input::PointerPosition().x, seen.z);
    Owner()->SetRotation(Quaternion::FromEuler({90.0f, 90.0f, angle * Engine::RADIANS_TO_DEGREES}));
}

} // namespace UISystem

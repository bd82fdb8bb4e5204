#pragma once

#include <cstdint>

#include "engine/base/Event.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/scene/Fields.h"

enum class ColliderType : int32_t { Standart, ClosePass };

/// Tells what enters and leaves the trigger of its object. The object's own parent does not count.
class CollisionHandler final : public Engine::Behaviour, public Engine::IContactListener {
public:
    /// Tells this object and the other.
    Engine::Event<Engine::SceneObject&, Engine::SceneObject&> OnCollisionEnterEvent;
    Engine::Event<Engine::SceneObject&, Engine::SceneObject&> OnCollisionExitEvent;

    ::ColliderType ColliderType = ::ColliderType::Standart;
    Engine::Ref<Engine::Collider> GOCollider; ///< The two functions below switch this collider.
    bool DebugMode = false;

    void ActivateCollider() { SwitchCollider(true); }
    void DeactivateCollider() { SwitchCollider(false); }

    void OnTriggerEntered(Engine::Collider& other) override;
    void OnTriggerLeft(Engine::Collider& other) override;

private:
    void SwitchCollider(bool on);
    void Tell(const char* what, const Engine::Event<Engine::SceneObject&, Engine::SceneObject&>& event,
              Engine::Collider& other);

    FIELDS(FIELD(ColliderType), FIELD(GOCollider), FIELD(DebugMode))
};

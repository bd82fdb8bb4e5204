/*
 * Turns trigger contacts into events that carry both scene objects. Entering and leaving share
 * Tell, which drops the parent, logs in debug mode and then raises the event it was given.
 */
#include "foundation/unused/CollisionHandler.h"

#include "foundation/Logger.h"

void CollisionHandler::OnTriggerEntered(Engine::Collider& other)
{
    Tell("Collision between ", OnCollisionEnterEvent, other);
}

void CollisionHandler::OnTriggerLeft(Engine::Collider& other)
{
    Tell("Collision ended between ", OnCollisionExitEvent, other);
}

void CollisionHandler::Tell(const char* what, const Engine::Event<Engine::SceneObject&, Engine::SceneObject&>& event,
                            Engine::Collider& other)
{
    Engine::SceneObject& otherObject = *other.Owner();
    if (&otherObject == Owner()->Parent())
        return;
    if (DebugMode)
        Debugging::Logger::Log(*this, what + Owner()->Tag + " and " + otherObject.Tag);
    event.Raise(*Owner(), otherObject);
}

void CollisionHandler::SwitchCollider(bool on)
{
    // The collider is optional; without one, switching does nothing.
    if (GOCollider)
        GOCollider->SetEnabled(on);
}

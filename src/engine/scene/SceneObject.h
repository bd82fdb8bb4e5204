#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Matrix.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/scene/BehaviourClass.h"

namespace Engine {

class Scene;

/// Says what stays as it is when an object gets another parent.
enum class Keep { WorldPlacement, LocalPlacement };

/// A node of the scene: a place, children, and behaviours that make it do something. It is made by `World::Create`, by
/// `Instantiate` or from a data file. Its memory outlives its destruction until the end of the frame; beyond that, hold
/// a `Ref`.
class SceneObject final : public Object {
public:
    std::string Name;
    std::string Tag;
    int Layer = 0; ///< The number of the layer, as Layers.h knows it.

    /// Gives a number that no other object of the run has.
    uint32_t Id() const { return _id; }

    // --- Activity

    /// Answers whether the object itself is switched on, whatever its parents are.
    bool IsActiveSelf() const { return _activeSelf; }
    /// Answers whether the object is switched on together with all its parents, in a scene that is loaded.
    bool IsActive() const { return _active; }
    /// Switches the object on or off. When this returns, all callbacks of the objects that it activated or deactivated
    /// have run.
    void SetActive(bool active);

    // --- Tree

    Engine::Scene& Scene() const { return *_scene; }
    SceneObject* Parent() const { return _parent; }
    /// Makes the object the last child of a parent, or without one the last root of its scene.
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldPlacement);
    /// Tells what the latest change of parent kept.
    Keep KeptPlacement() const { return _kept; }
    /// Makes the object a root of another scene.
    void MoveTo(Engine::Scene& scene);
    /// Makes the object a root that stays when scenes are replaced.
    void SurviveScenes();

    /// Gives the children in order; later ones are drawn in front. Walk a copy when the walk may change it.
    const std::vector<SceneObject*>& Children() const { return _children; }
    int SiblingIndex() const;
    /// Moves the object among its parent's children. An index beyond the end means the last place.
    void SetSiblingIndex(int index);
    void MakeFirstSibling() { SetSiblingIndex(0); }
    void MakeLastSibling() { SetSiblingIndex(INT32_MAX); }
    /// Answers whether the other one is this object itself, or below it.
    bool Holds(const SceneObject& other) const;
    /// Finds an object by a path of names, "Panel/Buttons/Buy", inactive ones too.
    SceneObject* FindChild(std::string_view path) const;
    /// Sets the layer of this object and of everything below.
    void SetLayerOfAll(int layer);

    // --- Behaviours

    template <std::derived_from<Behaviour> T>
    T& AddBehaviour()
    {
        return static_cast<T&>(AddBehaviour(ClassOf<T>()));
    }
    Behaviour& AddBehaviour(const BehaviourClass& type);
    const std::vector<Behaviour*>& Behaviours() const { return _behaviours; }

    /// Gives the first behaviour that is a T, which may also be an interface, or null when there is none. All look-ups
    /// find behaviours that are switched off too.
    template <class T>
    T* FindBehaviour() const
    {
        for (Behaviour* behaviour : _behaviours)
            if (T* found = Cast<T>(behaviour))
                return found;
        return nullptr;
    }
    template <std::derived_from<Behaviour> T>
    T& GetOrAddBehaviour()
    {
        T* found = FindBehaviour<T>();
        return found ? *found : AddBehaviour<T>();
    }
    /// Gives the first T on this object, or else on the nearest one above.
    template <class T>
    T* FindOnAncestors() const
    {
        for (const SceneObject* object = this; object; object = object->_parent)
            if (T* found = object->FindBehaviour<T>())
                return found;
        return nullptr;
    }
    /// Gives the first T on this object, or else below it: on a child, then on the objects below that child, then on
    /// the next child.
    template <class T>
    T* FindOnDescendants() const
    {
        if (T* found = FindBehaviour<T>())
            return found;
        for (const SceneObject* child : _children)
            if (T* found = child->FindOnDescendants<T>())
                return found;
        return nullptr;
    }
    /// Gives every T on this object and below it, in that order.
    template <class T>
    std::vector<T*> AllOnDescendants() const
    {
        std::vector<T*> found;
        CollectBehaviours(found);
        return found;
    }
    template <class T>
    void CollectBehaviours(std::vector<T*>& found) const
    {
        for (Behaviour* behaviour : _behaviours)
            if (T* wanted = Cast<T>(behaviour))
                found.push_back(wanted);
        for (const SceneObject* child : _children)
            child->CollectBehaviours(found);
    }

    // --- Placement: metres and degrees

    Vector3 LocalPosition() const { return _localPosition; }
    Quaternion LocalRotation() const { return _localRotation; }
    Vector3 LocalScale() const { return _localScale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quaternion rotation);
    void SetLocalScale(Vector3 scale);

    Vector3 Position() const { return ToWorld().Position(); }
    Quaternion Rotation() const
    {
        ToWorld();
        return _rotation;
    }
    /// Gives the size in the world, as near as a size along the object's own axes can tell when parents are turned and
    /// scaled unevenly.
    Vector3 WorldScale() const;
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);

    /// Gives the way from the object's own space to the world's. It is kept until something above or here moves.
    const Matrix& ToWorld() const
    {
        if (_moved)
            UpdateToWorld();
        return _toWorld;
    }
    /// Gives a number that grows whenever `ToWorld` has become another one.
    uint32_t PlacementVersion() const
    {
        ToWorld();
        return _placementVersion;
    }
    Vector3 ToWorldPoint(Vector3 local) const { return ToWorld().Point(local); }
    Vector3 ToLocalPoint(Vector3 world) const { return ToWorld().Inverse().Point(world); }
    Vector3 Right() const { return Rotation() * Vector3::RIGHT; }
    Vector3 Up() const { return Rotation() * Vector3::UP; }
    Vector3 Forward() const { return Rotation() * Vector3::FORWARD; }

    /// The behaviour of the user interface that keeps this object's place within its parent.
    Behaviour* PlaceKeeper = nullptr;

    // --- End

    /// Destroys the object at the end of the frame, with everything below.
    void Destroy();
    /// Destroys the object inside this call. Disabled and destroyed callbacks have run when it returns, and references
    /// read none.
    void DestroyNow();

    /// Runs a routine on the object itself, as `Behaviour::StartRoutine` does on a behaviour.
    Routine StartRoutine(Routine routine);
    void StopRoutines();

private:
    friend class Lifecycle;
    friend class RoutineRunner;
    friend class Scene;

    explicit SceneObject(std::string name);
    ~SceneObject();
    friend std::default_delete<SceneObject>;

    template <class T>
    static T* Cast(Behaviour* behaviour)
    {
        if constexpr (std::derived_from<T, Behaviour>)
            if (&typeid(*behaviour) == &typeid(T)) // This is the case most often, and much cheaper to find out.
                return static_cast<T*>(behaviour);
        return dynamic_cast<T*>(behaviour);
    }

    std::vector<SceneObject*>& Siblings() const;
    void Move(SceneObject* parent, Engine::Scene& scene, Keep keep);
    void UpdateToWorld() const;
    void MarkMoved();

    uint32_t _id;
    Engine::Scene* _scene = nullptr;
    SceneObject* _parent = nullptr;
    std::vector<SceneObject*> _children; ///< The object owns its children and behaviours.
    std::vector<Behaviour*> _behaviours;

    Vector3 _localPosition;
    Quaternion _localRotation;
    Vector3 _localScale = Vector3::ONE;
    mutable Matrix _toWorld;
    mutable Quaternion _rotation; ///< The rotation in the world, as old as `_toWorld`.
    mutable uint32_t _placementVersion = 0;
    mutable bool _moved = true; ///< When the object has moved, so has everything below.

    Keep _kept = Keep::LocalPlacement;
    bool _activeSelf = true;
    bool _active = false;
    bool _asleep = true; ///< The object is still being made.
    bool _hasRoutines = false;
    bool _dying = false;
    bool _dead = false;
};

/// The settings in which a copy differs from its original.
struct CopyAs {
    std::optional<std::string> Name = {};
    std::optional<Vector3> Position = {}; ///< The position in the world.
    std::optional<Quaternion> Rotation = {}; ///< The rotation in the world.
};

/// Copies a template or a live object with everything below it. References into the original point into the copy. The
/// copy keeps its local placement under the new parent; without one it becomes a root of the active scene.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr, const CopyAs& as = {});

/// Copies the behaviour's whole object and gives the behaviour of the copy.
Behaviour& InstantiateBehaviour(const Behaviour& original, SceneObject* parent, const CopyAs& as);
template <std::derived_from<Behaviour> T>
T& Instantiate(const T& original, SceneObject* parent = nullptr, const CopyAs& as = {})
{
    return static_cast<T&>(InstantiateBehaviour(original, parent, as));
}

} // namespace Engine

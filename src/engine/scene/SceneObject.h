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

/// What stays as it is when an object gets another parent.
enum class Keep { WorldPlacement, LocalPlacement };

/// A node of the scene: a place, children, and behaviours that make it do something. Made by `World::Create`, by
/// `Instantiate` or from a data file. Its memory outlives its destruction until the end of the frame; beyond that, hold
/// a `Ref`.
class SceneObject final : public Object {
public:
    std::string Name;
    std::string Tag;
    int Layer = 0; ///< see Layers.h

    /// Another for each object of the run.
    uint32_t Id() const { return _id; }

    // --- Activity

    /// Its own switch.
    bool IsActiveSelf() const { return _activeSelf; }
    /// Switched on together with all its parents, in a scene that is loaded.
    bool IsActive() const { return _active; }
    /// When this returns, all callbacks of the objects that it activated or deactivated have run.
    void SetActive(bool active);

    // --- Tree

    Engine::Scene& Scene() const { return *_scene; }
    SceneObject* Parent() const { return _parent; }
    /// None: to the roots of its scene. It becomes the last child.
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldPlacement);
    /// What the latest change of parent kept.
    Keep KeptPlacement() const { return _kept; }
    /// Becomes a root of another scene.
    void MoveTo(Engine::Scene& scene);
    /// Becomes a root that stays when scenes are replaced.
    void SurviveScenes();

    /// In order; later ones are drawn in front. Walk a copy when the walk may change it.
    const std::vector<SceneObject*>& Children() const { return _children; }
    int SiblingIndex() const;
    /// Beyond the end means last.
    void SetSiblingIndex(int index);
    void MakeFirstSibling() { SetSiblingIndex(0); }
    void MakeLastSibling() { SetSiblingIndex(INT32_MAX); }
    /// This object itself, or one below it.
    bool Holds(const SceneObject& other) const;
    /// By names: "Panel/Buttons/Buy". Inactive ones too.
    SceneObject* FindChild(std::string_view path) const;
    /// This object's layer and that of everything below.
    void SetLayerOfAll(int layer);

    // --- Behaviours

    template <std::derived_from<Behaviour> T>
    T& AddBehaviour()
    {
        return static_cast<T&>(AddBehaviour(ClassOf<T>()));
    }
    Behaviour& AddBehaviour(const BehaviourClass& type);
    const std::vector<Behaviour*>& Behaviours() const { return _behaviours; }

    /// The first that is a T, which may also be an interface. Null when there is none. Switches do not matter to
    /// look-ups.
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
    /// On this object, else on the nearest one above.
    template <class T>
    T* FindOnAncestors() const
    {
        for (const SceneObject* object = this; object; object = object->_parent)
            if (T* found = object->FindBehaviour<T>())
                return found;
        return nullptr;
    }
    /// On this object, else below it: a child, then what is below that child, then the next child.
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
    /// All of them, in the same order.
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
    /// As near as a size along its own axes can tell, when parents are turned and scaled unevenly.
    Vector3 WorldScale() const;
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);

    /// From its own space to the world's. Kept until something above or here moves.
    const Matrix& ToWorld() const
    {
        if (_moved)
            UpdateToWorld();
        return _toWorld;
    }
    /// Grows whenever `ToWorld` has become another one.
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

    /// The slot of the user interface: its behaviour that keeps this object's place within its parent.
    Behaviour* PlaceKeeper = nullptr;

    // --- End

    /// At the end of the frame, with everything below.
    void Destroy();
    /// Inside this call: disabled and destroyed callbacks have run when it returns, and references read none.
    void DestroyNow();

    /// Runs on the object itself; see `Behaviour::StartRoutine`.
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
            if (&typeid(*behaviour) == &typeid(T)) // most often, and much cheaper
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
    std::vector<SceneObject*> _children; ///< owned, like the next
    std::vector<Behaviour*> _behaviours;

    Vector3 _localPosition;
    Quaternion _localRotation;
    Vector3 _localScale = Vector3::ONE;
    mutable Matrix _toWorld;
    mutable Quaternion _rotation; ///< in the world, as old as `_toWorld`
    mutable uint32_t _placementVersion = 0;
    mutable bool _moved = true; ///< then so has everything below

    Keep _kept = Keep::LocalPlacement;
    bool _activeSelf = true;
    bool _active = false;
    bool _asleep = true; ///< still being made
    bool _hasRoutines = false;
    bool _dying = false;
    bool _dead = false;
};

/// What a copy has otherwise than its original.
struct CopyAs {
    std::optional<std::string> Name = {};
    std::optional<Vector3> Position = {}; ///< in the world
    std::optional<Quaternion> Rotation = {}; ///< in the world
};

/// Copies a template or a live object with everything below it. References into the original point into the copy. It
/// keeps its local placement under the new parent; without one it becomes a root of the active scene.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr, const CopyAs& as = {});

/// Copies the behaviour's whole object and gives the behaviour of the copy.
Behaviour& InstantiateBehaviour(const Behaviour& original, SceneObject* parent, const CopyAs& as);
template <std::derived_from<Behaviour> T>
T& Instantiate(const T& original, SceneObject* parent = nullptr, const CopyAs& as = {})
{
    return static_cast<T&>(InstantiateBehaviour(original, parent, as));
}

} // namespace Engine

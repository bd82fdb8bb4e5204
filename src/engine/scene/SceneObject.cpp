/*
 * Keeps the tree of objects with their behaviours, and works out where each object is in the
 * world. Only local placement is set directly: a setter marks the object and everything below as
 * moved, and the next reader of `ToWorld` computes matrix and rotation anew, parents first.
 * Setters of world values convert to local ones through the parent. Changes of parent or activity
 * are handed to the current Lifecycle, whose `Refresh` comes last, after the new state is in
 * place.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <utility>

#include "engine/base/Scratch.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/World.h"

namespace Engine {

namespace {

// It is raised before use, so the first object gets 1.
uint32_t lastId = 0;

/// Compares to the last bit, as a slow move is still a move.
bool IsSame(Vector3 a, Vector3 b) { return a.x == b.x && a.y == b.y && a.z == b.z; }

} // namespace

SceneObject::SceneObject(std::string name)
    : Name(std::move(name))
    , _id(++lastId)
{
}

SceneObject::~SceneObject()
{
    // Children go first, so this object's behaviours still exist while those below are deleted.
    for (SceneObject* child : _children)
        delete child;
    for (Behaviour* behaviour : _behaviours)
        delete behaviour;
}

void SceneObject::SetActive(bool active)
{
    if (_activeSelf == active)
        return;
    _activeSelf = active;
    Scratch<SceneObject*> self;
    self->push_back(this);
    Lifecycle::Current().Refresh(*self);
}

// Gives the list in which the object itself stands, to be changed in place. A root must have its
// scene by now.
std::vector<SceneObject*>& SceneObject::Siblings() const { return _parent ? _parent->_children : _scene->_roots; }

void SceneObject::SetParent(SceneObject* parent, Keep keep)
{
    // Naming the present parent again changes nothing, not even the place among the siblings. Null
    // makes the object a root of the scene it is in.
    if (parent != _parent)
        Move(parent, parent ? *parent->_scene : *_scene, keep);
}

void SceneObject::MoveTo(Engine::Scene& scene)
{
    // A child moves even within its own scene, as it has to become a root. A root of that scene
    // stays where it is.
    if (_parent || _scene != &scene)
        Move(nullptr, scene, Keep::WorldPlacement);
}

void SceneObject::SurviveScenes() { MoveTo(World::Current().SurvivingScene()); }

void SceneObject::Move(SceneObject* parent, Engine::Scene& scene, Keep keep)
{
    // An object under itself or under something below it would close a loop, and walks up the tree
    // would not end. `Holds` is also true for the object itself.
    if (_dead || (parent && (parent->_dead || Holds(*parent)))) {
        Log::Error("{0} cannot be put under {1}", Name, parent ? parent->Name : scene.Name());
        return;
    }
    // The world placement is read while the old parent still counts, and set again after `Attach`,
    // when the setters convert through the new one.
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 scale = WorldScale();

    Lifecycle& lifecycle = Lifecycle::Current();
    lifecycle.Detach(*this);
    lifecycle.Attach(*this, parent, scene);
    // This is set before the callbacks below, which may ask for `KeptPlacement`.
    _kept = keep;
    if (keep == Keep::WorldPlacement) {
        SetPosition(position);
        SetRotation(rotation);
        // The parent's size is divided out for each axis: a world size of 3 under a parent of size
        // 2 becomes a local 1.5.
        const Vector3 outer = parent ? parent->WorldScale() : Vector3::ONE;
        // An object under a parent without a size cannot keep its own.
        SetLocalScale({outer.x == 0.0f ? _localScale.x : scale.x / outer.x,
                       outer.y == 0.0f ? _localScale.y : scale.y / outer.y,
                       outer.z == 0.0f ? _localScale.z : scale.z / outer.z});
    }

    // All behaviours are collected before the first callback, as a callback may change the tree.
    Scratch<Behaviour*> behaviours;
    CollectBehaviours(*behaviours);
    for (Behaviour* behaviour : *behaviours)
        Guarded([&] { behaviour->OnParentChanged(); });
    Scratch<SceneObject*> self;
    self->push_back(this);
    lifecycle.Refresh(*self);
}

int SceneObject::SiblingIndex() const
{
    const auto& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    auto& siblings = Siblings();
    const auto last = static_cast<int>(siblings.size()) - 1;
    // The object must be in the list. Rotating shifts only the siblings in between: in A B C D,
    // moving B to 3 gives A C D B, and moving D to 1 gives A D B C. Negative indices mean the
    // first place.
    const auto from = siblings.begin() + SiblingIndex();
    const auto to = siblings.begin() + std::clamp(index, 0, last);
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else if (to < from)
        std::rotate(to, from, from + 1);
    else
        return;
    ++Lifecycle::Current().TreeVersion;
}

bool SceneObject::Holds(const SceneObject& other) const
{
    // Walks up from the other object, so the cost is its depth and not the size of this tree.
    const SceneObject* object = &other;
    while (object && object != this)
        object = object->_parent;
    return object != nullptr;
}

SceneObject* SceneObject::FindChild(std::string_view path) const
{
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (SceneObject* child : _children) {
        if (child->Name != name)
            continue;
        if (slash == path.npos)
            return child;
        // Names need not be unique. If the rest of the path is not below this child, the next one
        // of the same name is tried.
        if (SceneObject* found = child->FindChild(path.substr(slash + 1)))
            return found;
    }
    return nullptr;
}

void SceneObject::SetLayerOfAll(int layer)
{
    Layer = layer;
    for (SceneObject* child : _children)
        child->SetLayerOfAll(layer);
}

Behaviour& SceneObject::AddBehaviour(const BehaviourClass& type)
{
    Behaviour& behaviour = *type.Create().release();
    // The object owns the behaviour from here on. Owner, class and list entry are set before the
    // Lifecycle gets to see it.
    behaviour._owner = this;
    behaviour._class = &type;
    _behaviours.push_back(&behaviour);
    Lifecycle& lifecycle = Lifecycle::Current();
    lifecycle.Create(behaviour);
    lifecycle.Refresh(behaviour);
    return behaviour;
}

void SceneObject::SetLocalPosition(Vector3 position)
{
    // An equal value leaves the matrix valid, so `PlacementVersion` does not grow.
    if (IsSame(_localPosition, position))
        return;
    _localPosition = position;
    MarkMoved();
}

void SceneObject::SetLocalRotation(Quaternion rotation)
{
    if (_localRotation == rotation)
        return;
    _localRotation = rotation;
    MarkMoved();
}

void SceneObject::SetLocalScale(Vector3 scale)
{
    if (IsSame(_localScale, scale))
        return;
    _localScale = scale;
    MarkMoved();
}

Vector3 SceneObject::WorldScale() const
{
    // Each scaled axis is measured along the object's turned one, which keeps the sign that a
    // length would lose: -1.5 under a parent of size 2 gives -3.
    const Matrix& toWorld = ToWorld();
    return {Dot(toWorld.Direction(Vector3::RIGHT), Right()), Dot(toWorld.Direction(Vector3::UP), Up()),
            Dot(toWorld.Direction(Vector3::FORWARD), Forward())};
}

void SceneObject::SetPosition(Vector3 position)
{
    SetLocalPosition(_parent ? _parent->ToLocalPoint(position) : position);
}

void SceneObject::SetRotation(Quaternion rotation)
{
    // The world rotation is the parent's times the local one, so the parent's inverse goes in
    // front.
    SetLocalRotation(_parent ? _parent->Rotation().Inverse() * rotation : rotation);
}

void SceneObject::MarkMoved()
{
    // Below a moved object everything is marked already, so the walk can stop. `UpdateToWorld`
    // keeps this true by bringing the parent up to date before it clears the mark here.
    if (_moved)
        return;
    _moved = true;
    for (SceneObject* child : _children)
        child->MarkMoved();
}

void SceneObject::UpdateToWorld() const
{
    const Matrix toParent = Matrix::Placement(_localPosition, _localRotation, _localScale);
    // The parent's `ToWorld` also renews its `_rotation`, which the next line reads directly. The
    // order of the two lines matters.
    _toWorld = _parent ? _parent->ToWorld() * toParent : toParent;
    _rotation = _parent ? _parent->_rotation * _localRotation : _localRotation;
    _moved = false;
    // Several moves between two reads count as one.
    ++_placementVersion;
}

void SceneObject::Destroy()
{
    if (!_dead)
        Lifecycle::Current().DestroyLater(*this);
}

void SceneObject::DestroyNow() { Lifecycle::Current().DestroyNow(*this); }

Routine SceneObject::StartRoutine(Routine routine)
{
    // Without a starter, the routine is found by `On` but not by `StartedBy`.
    return Lifecycle::Current().Routines.Start(std::move(routine), *this, nullptr, nullptr);
}

void SceneObject::StopRoutines()
{
    // `On` goes by the object alone, so routines that a behaviour started on it stop too.
    for (Routine& routine : Lifecycle::Current().Routines.On(*this))
        routine.Stop();
}

} // namespace Engine

/*
 * Copies a scene object with everything below it and turns references within the tree towards the
 * copies. `TreeCopier` first builds the objects and behaviours, recording which copy belongs to
 * which original, and then fills the fields with the help of these maps. `Instantiate` applies the
 * wishes in `CopyAs` and wakes the result, whereas `CopyAsleep` returns it without waking it.
 * `InstantiateBehaviour` copies the owner's whole tree and looks up the counterpart of the
 * behaviour it was given.
 */
#include <unordered_map>

#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace Engine {

namespace {

/// Copies a tree in two passes: first every object, so that each reference into the original finds its copy.
class TreeCopier final {
public:
    SceneObject& Copy(const SceneObject& original, SceneObject* parent, Scene& scene)
    {
        SceneObject& copy = Lifecycle::Current().AddAsleep(original.Name, parent, scene);
        CopyObject(original, copy, copy);
        CopyFields();
        return copy;
    }
    // `at` throws for a behaviour outside the copied tree, so `Copy` must have run on a tree that
    // holds it.
    Behaviour& CopyOf(const Behaviour& original) const { return *_behaviours.at(&original); }

private:
    void CopyObject(const SceneObject& from, SceneObject& to, const SceneObject& root)
    {
        _objects.emplace(&from, &to);
        to.Tag = from.Tag;
        to.Layer = from.Layer;
        to.SetActive(from.IsActiveSelf());
        to.SetLocalPosition(from.LocalPosition());
        to.SetLocalRotation(from.LocalRotation());
        to.SetLocalScale(from.LocalScale());
        for (const Behaviour* behaviour : from.Behaviours()) {
            Behaviour& copy = to.AddBehaviour(*behaviour->Class());
            copy.SetEnabled(behaviour->IsEnabled());
            _behaviours.emplace(behaviour, &copy);
            // The hash maps have no order of their own. This list lets `CopyFields` go through an
            // object's behaviours before those of its children.
            _inOrder.emplace_back(behaviour, &copy);
        }
        for (const SceneObject* child : from.Children())
            if (child != &root) // The copy may be made below its own original.
                CopyObject(*child, World::Current().Create(child->Name, &to), root);
    }

    void CopyFields() const
    {
        const BehaviourRegistry& classes = World::Current().Classes();
        for (const auto& [original, copy] : _inOrder) {
            // Both lists come from the same class, so equal indices mean the same member.
            const std::vector<Field> from = classes.FieldsOf(const_cast<Behaviour&>(*original));
            const std::vector<Field> to = classes.FieldsOf(*copy);
            for (size_t i = 0; i < to.size(); ++i) {
                to[i].Type->Assign(to[i].Member, from[i].Member);
                // After `Assign`, references still aim at the original's targets. In a list of
                // three, two that lie inside the tree are redirected here, and one outside keeps
                // its target.
                PointToCopies(to[i]);
            }
            // Behaviours later in the order do not have their copied fields yet when this runs.
            Guarded([&, original = original, copy = copy] { copy->OnCopied(*original); });
        }
    }

    void PointToCopies(const Field& field) const
    {
        switch (field.Type->Kind) {
        case FieldKind::Object:
            if (auto& object = *static_cast<Ref<SceneObject>*>(field.Member))
                if (const auto copy = _objects.find(object.Get()); copy != _objects.end())
                    object = copy->second;
            break;
        case FieldKind::Behaviour:
            // The copy was made from the same class as the original, so it suits the member's
            // type.
            if (const auto copy = _behaviours.find(field.Type->GetBehaviour(field.Member)); copy != _behaviours.end())
                field.Type->SetBehaviour(field.Member, copy->second);
            break;
        case FieldKind::List:
            // Each item is treated as a field of its own, which carries the recursion into nested
            // lists and records.
            for (size_t i = 0; i < field.Type->Count(field.Member); ++i)
                PointToCopies({field.Name, field.Type->At(field.Member, i), field.Type->Item});
            break;
        case FieldKind::Record:
            for (const Field& member : field.Type->FieldsOf(field.Member))
                PointToCopies(member);
            break;
        default:
            break;
        }
    }

    std::unordered_map<const SceneObject*, SceneObject*> _objects;
    std::unordered_map<const Behaviour*, Behaviour*> _behaviours;
    std::vector<std::pair<const Behaviour*, Behaviour*>> _inOrder;
};

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent, const CopyAs& as, TreeCopier& copier)
{
    SceneObject& copy = copier.Copy(original, parent, World::Current().ActiveScene());
    if (as.Name)
        copy.Name = *as.Name;
    if (as.Position)
        copy.SetPosition(*as.Position);
    if (as.Rotation)
        copy.SetRotation(*as.Rotation);
    // Name, position and rotation are set by now, so whatever waking runs finds the requested
    // values.
    Lifecycle::Current().Wake({&copy});
    return copy;
}

} // namespace

SceneObject& Lifecycle::CopyAsleep(const SceneObject& original, SceneObject* parent, Scene& scene)
{
    return TreeCopier().Copy(original, parent, scene);
}

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent, const CopyAs& as)
{
    TreeCopier copier;
    return Instantiate(original, parent, as, copier);
}

Behaviour& InstantiateBehaviour(const Behaviour& original, SceneObject* parent, const CopyAs& as)
{
    TreeCopier copier;
    Instantiate(*original.Owner(), parent, as, copier);
    return copier.CopyOf(original);
}

} // namespace Engine

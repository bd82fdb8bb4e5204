#pragma once

#include <string_view>
#include <unordered_map>
#include <vector>

#include <nlohmann/json_fwd.hpp>

#include "engine/scene/FieldTypes.h"

namespace Engine {

/// A class that data files may name, and how to reach the fields of its objects.
template <class Base, class Description>
struct RegisteredClass {
    const Description* Class;
    std::vector<Field> (*FieldsOf)(Base& object);
};

/// The classes that data files may name. Each library adds its own in one function, called for every `World`:
///
///     void RegisterUi(BehaviourRegistry& classes)
///     {
///         classes.Add<Button, Image, Label>();
///         classes.AddAssets<UIButtonStyle>();
///     }
class BehaviourRegistry final {
public:
    using BehaviourEntry = RegisteredClass<Behaviour, BehaviourClass>;
    using AssetEntry = RegisteredClass<Asset, AssetClass>;

    template <std::derived_from<Behaviour>... T>
    void Add()
    {
        (_behaviours.Add({&ClassOf<T>(), &FieldsAs<T, Behaviour>}), ...);
    }
    /// Adds classes of plain data.
    template <std::derived_from<Asset>... T>
    void AddAssets()
    {
        (_assets.Add({&AssetClassOf<T>(), &FieldsAs<T, Asset>}), ...);
    }

    /// Turns the short forms that files may use for a behaviour into its declared fields. The behaviour is as it was
    /// before.
    using LongForm = nlohmann::ordered_json (*)(const Behaviour& behaviour, const nlohmann::ordered_json& data);
    template <std::derived_from<Behaviour> T>
    void AddShortForm(LongForm toFields)
    {
        _longForms[&ClassOf<T>()] = toFields;
    }
    /// Gives the function that reads the short form of a class, or null when it has none.
    LongForm FindLongForm(const BehaviourClass& type) const
    {
        const auto found = _longForms.find(&type);
        return found == _longForms.end() ? nullptr : found->second;
    }

    /// Gives the classes of behaviours in order of adding.
    const std::vector<BehaviourEntry>& Behaviours() const { return _behaviours.InOrder; }
    /// Finds a class by a name such as "UIButton", with its namespaces where two classes share one. The answer is null
    /// when it is unknown.
    const BehaviourEntry* Find(std::string_view name) const { return _behaviours.Find(name); }
    const AssetEntry* FindAsset(std::string_view name) const { return _assets.Find(name); }
    const AssetEntry* FindAsset(const AssetClass& type) const { return _assets.Find(type.Name()); }

    /// Gives the declared fields of an object. There are none when its class was not added.
    std::vector<Field> FieldsOf(Behaviour& behaviour) const;

    /// Gives the class that a field refers to when nothing is said: its own, or for an abstract one the first
    /// registered class that derives from it. The answer is null when there is none.
    const BehaviourClass* FindUsable(const FieldType& reference);

private:
    template <class Entry>
    struct Table {
        std::vector<Entry> InOrder;
        std::unordered_map<std::string_view, Entry> ByName;

        void Add(const Entry& entry)
        {
            if (!ByName.emplace(entry.Class->Name(), entry).second)
                return;
            ByName.emplace(ShortName(entry.Class->Name()), entry);
            InOrder.push_back(entry);
        }
        const Entry* Find(std::string_view name) const
        {
            const auto found = ByName.find(name);
            return found == ByName.end() ? nullptr : &found->second;
        }
    };

    template <class T, class Base>
    static std::vector<Field> FieldsAs(Base& object)
    {
        return Engine::FieldsOf(static_cast<T&>(object));
    }

    Table<BehaviourEntry> _behaviours;
    Table<AssetEntry> _assets;
    std::unordered_map<const BehaviourClass*, LongForm> _longForms;
    /// The classes that stand in for abstract ones.
    std::unordered_map<const FieldType*, const BehaviourClass*> _standIns;
};

} // namespace Engine

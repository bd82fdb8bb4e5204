#pragma once

#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/scene/FieldTypes.h"

namespace Engine {

/// The classes that data files may name. Each room adds its own in one function, called for every `World`:
///
///     void RegisterUi(BehaviourRegistry& classes)
///     {
///         classes.Add<UIButton, UIImage, UILabel>();
///         classes.AddAssets<UIButtonStyle>();
///     }
class BehaviourRegistry final {
public:
    struct BehaviourEntry {
        const BehaviourClass* Class;
        std::vector<Field> (*FieldsOf)(Behaviour&);
    };
    struct AssetEntry {
        const AssetClass* Class;
        std::vector<Field> (*FieldsOf)(Asset&);
    };

    template <std::derived_from<Behaviour>... T>
    void Add()
    {
        (Add({&ClassOf<T>(), [](Behaviour& behaviour) { return Engine::FieldsOf(static_cast<T&>(behaviour)); }}), ...);
    }
    template <std::derived_from<Asset>... T>
    void AddAssets()
    {
        (Add({&AssetClassOf<T>(), [](Asset& asset) { return Engine::FieldsOf(static_cast<T&>(asset)); }}), ...);
    }

    /// The declared fields of an object; none when its class was not added.
    std::vector<Field> FieldsOf(Behaviour& behaviour) const;

    /// By "UIButton", or with its namespaces where two classes share a name. Null when unknown.
    const BehaviourEntry* Find(std::string_view name) const;
    const BehaviourEntry* Find(const BehaviourClass& type) const;
    const AssetEntry* FindAsset(std::string_view name) const;
    const AssetEntry* FindAsset(const AssetClass& type) const;

    /// What a field can refer to when nothing is said: its own class, or for an abstract one the first registered class that
    /// derives from it. Null when there is none.
    const BehaviourClass* FindUsable(const FieldType& reference);

private:
    void Add(const BehaviourEntry& entry);
    void Add(const AssetEntry& entry);

    std::vector<BehaviourEntry> _inOrder;
    std::unordered_map<const FieldType*, const BehaviourClass*> _standIns;
    std::unordered_map<std::string_view, BehaviourEntry> _byName;
    std::unordered_map<const BehaviourClass*, BehaviourEntry> _byClass;
    std::unordered_map<std::string_view, AssetEntry> _assetsByName;
    std::unordered_map<const AssetClass*, AssetEntry> _assetsByClass;
};

} // namespace Engine

#pragma once

#include <cstddef>
#include <unordered_map>
#include <utility>
#include <vector>

#include "model/Members.h"

namespace AssetBundles {

/// Holds records in order, and finds them by their `Key()`. In JSON it is an object with the one member "values".
template <class K, class V>
class ListWithIndex {
public:
    ListWithIndex() = default;
    explicit ListWithIndex(std::vector<V> items)
        : values(std::move(items))
    {
        OnAfterDeserialize();
    }

    /// Makes the index. When several records have one key, the last is found.
    void OnAfterDeserialize()
    {
        map.clear();
        for (size_t i = 0; i < values.size(); ++i)
            map[values[i].Key()] = i;
    }

    /// The answer is an empty record when there is none.
    const V& operator[](const K& key) const
    {
        static const V none;
        const auto found = map.find(key);
        return found == map.end() ? none : values[found->second];
    }
    bool Contains(const K& key) const { return map.contains(key); }

    /// Does nothing when the key is there already.
    void Add(V v)
    {
        if (map.try_emplace(v.Key(), values.size()).second)
            values.push_back(std::move(v));
    }
    /// Removes all records with this key.
    void Remove(const K& key)
    {
        std::erase_if(values, [&](const V& value) { return value.Key() == key; });
        OnAfterDeserialize();
    }

    size_t Count() const { return values.size(); }
    auto begin() const { return values.begin(); }
    auto end() const { return values.end(); }

    /// Puts the second list's records in place of those that the first has too, and at its end.
    static void MergeOverwrite(ListWithIndex& first, const ListWithIndex& second)
    {
        for (const V& value : second)
            if (first.Contains(value.Key())) {
                first.Remove(value.Key());
                first.Add(value);
            }
    }

    MEMBERS(MEMBER(values))

private:
    std::vector<V> values;
    std::unordered_map<K, size_t> map;
};

} // namespace AssetBundles

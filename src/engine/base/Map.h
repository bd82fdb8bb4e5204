#pragma once

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/List.h"

namespace Engine {

/// A dictionary that is walked in the order in which its keys were added, and that may be absent. An absent map reads
/// as empty; adding to it makes it present. Small maps are searched key by key, larger ones through an index.
template <class K, class V>
class Map {
public:
    using value_type = std::pair<K, V>; ///< Users of a stored pair leave its key as it is.
    using iterator = typename std::vector<value_type>::iterator;
    using const_iterator = typename std::vector<value_type>::const_iterator;

    Map() = default;
    Map(std::nullptr_t) { }
    Map(EmptyTag)
        : _present(true)
    {
    }
    Map(std::initializer_list<value_type> pairs)
        : _present(true)
    {
        for (const auto& [key, value] : pairs)
            Set(key, value);
    }

    bool IsAbsent() const { return !_present; }
    bool empty() const { return _pairs.empty(); }
    size_t size() const { return _pairs.size(); }

    iterator begin() { return _pairs.begin(); }
    iterator end() { return _pairs.end(); }
    const_iterator begin() const { return _pairs.begin(); }
    const_iterator end() const { return _pairs.end(); }

    /// Gives the key's value, or null.
    V* Find(const K& key)
    {
        const size_t place = Place(key);
        return place < _pairs.size() ? &_pairs[place].second : nullptr;
    }
    const V* Find(const K& key) const { return const_cast<Map*>(this)->Find(key); }
    bool Contains(const K& key) const { return Find(key) != nullptr; }

    /// Gives the key's value, or the fallback.
    V Get(const K& key, V fallback = V()) const
    {
        const V* found = Find(key);
        return found ? *found : std::move(fallback);
    }

    /// Gives the key's value. A missing key is added at the end.
    V& operator[](const K& key)
    {
        if (V* found = Find(key))
            return *found;
        return Append(key, V());
    }

    /// Sets the value of a key. A known key keeps its old place.
    void Set(const K& key, V value) { (*this)[key] = std::move(value); }

    /// Adds a key with its value. The answer is false, and nothing changes, when the key is already there.
    bool Add(const K& key, V value)
    {
        if (Contains(key))
            return false;
        Append(key, std::move(value));
        return true;
    }

    bool Remove(const K& key)
    {
        const size_t place = Place(key);
        if (place >= _pairs.size())
            return false;
        _pairs.erase(_pairs.begin() + static_cast<std::ptrdiff_t>(place));
        _index.clear();
        return true;
    }

    void clear()
    {
        _pairs.clear();
        _index.clear();
    }

    friend bool operator==(const Map& a, const Map& b) { return a._present == b._present && a._pairs == b._pairs; }

private:
    static constexpr size_t SEARCHED_SIZE = 16;

    V& Append(const K& key, V value)
    {
        _present = true;
        _pairs.emplace_back(key, std::move(value));
        if (!_index.empty())
            _index.emplace(key, _pairs.size() - 1);
        return _pairs.back().second;
    }

    size_t Place(const K& key) const
    {
        if (_pairs.size() <= SEARCHED_SIZE) {
            size_t place = 0;
            while (place < _pairs.size() && !(_pairs[place].first == key))
                ++place;
            return place;
        }
        if (_index.empty())
            for (size_t place = 0; place < _pairs.size(); ++place)
                _index.emplace(_pairs[place].first, place);
        const auto found = _index.find(key);
        return found == _index.end() ? _pairs.size() : found->second;
    }

    std::vector<value_type> _pairs;
    mutable std::unordered_map<K, size_t> _index; ///< The index is empty until a large map is searched.
    bool _present = false;
};

} // namespace Engine

#pragma once

#include <algorithm>
#include <cassert>
#include <cstddef>
#include <deque>
#include <span>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

/// Keeps the latest entries: adding to a full dictionary first drops the one added earliest. Reading refreshes nothing.
template <class TKey, class TValue>
class LimitedSizeDictionary final {
public:
    using Entries = std::unordered_map<TKey, TValue>;

    explicit LimitedSizeDictionary(int size)
        : _size(static_cast<size_t>(size))
    {
        assert(size >= 1);
        _dict.reserve(_size + 1);
    }

    /// Fails, and changes nothing, when the key is already there.
    void Add(TKey key, TValue value)
    {
        if (!_dict.try_emplace(key, std::move(value)).second)
            throw std::invalid_argument("An item with the same key has already been added");
        if (_queue.size() == _size) {
            _dict.erase(_queue.front());
            _queue.pop_front();
        }
        _queue.push_back(std::move(key));
    }

    /// Replaces a known key's value at its old place in the order. A new key set this way is never dropped for another.
    void Set(const TKey& key, TValue value) { _dict.insert_or_assign(key, std::move(value)); }

    bool Remove(const TKey& key)
    {
        if (_dict.erase(key) == 0)
            return false;
        std::erase(_queue, key);
        return true;
    }

    void Clear()
    {
        _dict.clear();
        _queue.clear();
    }

    /// Fails when the key is missing.
    const TValue& operator[](const TKey& key) const { return _dict.at(key); }
    /// Gives the key's value, or null.
    TValue* TryGetValue(const TKey& key)
    {
        const auto found = _dict.find(key);
        return found == _dict.end() ? nullptr : &found->second;
    }
    bool ContainsKey(const TKey& key) const { return _dict.contains(key); }
    /// Answers whether the key is there and the value is there, be it under another key.
    bool Contains(const TKey& key, const TValue& value) const
    {
        return ContainsKey(key)
            && std::any_of(_dict.begin(), _dict.end(), [&](const auto& entry) { return entry.second == value; });
    }
    int Count() const { return static_cast<int>(_dict.size()); }
    static constexpr bool IsReadOnly() { return false; }

    /// Keys and values come in the same order, which is not that of adding.
    std::vector<TKey> Keys() const
    {
        std::vector<TKey> keys;
        for (const auto& [key, value] : _dict)
            keys.push_back(key);
        return keys;
    }
    std::vector<TValue> Values() const
    {
        std::vector<TValue> values;
        for (const auto& [key, value] : _dict)
            values.push_back(value);
        return values;
    }
    /// Writes all entries into the array, from this place on. Fails, and writes nothing, when they do not fit.
    void CopyTo(std::span<std::pair<TKey, TValue>> array, size_t index) const
    {
        if (index > array.size() || array.size() - index < _dict.size())
            throw std::out_of_range("The array is too short");
        std::copy(_dict.begin(), _dict.end(), array.begin() + static_cast<std::ptrdiff_t>(index));
    }

    typename Entries::const_iterator begin() const { return _dict.begin(); }
    typename Entries::const_iterator end() const { return _dict.end(); }

private:
    Entries _dict;
    std::deque<TKey> _queue; ///< The keys in the order of adding, oldest first.
    size_t _size;
};

#pragma once

#include <algorithm>
#include <cassert>
#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

namespace Engine {

/// Makes a `List` or a `Map` that is there but holds nothing: `List<int32_t> Rooms = EMPTY;`
struct EmptyTag { };
inline constexpr EmptyTag EMPTY;

/// A vector that may be absent. An absent list reads as empty; adding to it makes it present.
template <class T>
class List {
public:
    using value_type = T;
    using iterator = typename std::vector<T>::iterator;
    using const_iterator = typename std::vector<T>::const_iterator;
    using reference = typename std::vector<T>::reference;
    using const_reference = typename std::vector<T>::const_reference;

    List() = default;
    List(std::nullptr_t) { }
    List(EmptyTag)
        : _present(true)
    {
    }
    List(std::initializer_list<T> items)
        : _items(items)
        , _present(true)
    {
    }
    List(std::vector<T> items)
        : _items(std::move(items))
        , _present(true)
    {
    }
    explicit List(size_t count, const T& value = T())
        : _items(count, value)
        , _present(true)
    {
    }
    template <std::input_iterator Iterator>
    List(Iterator first, Iterator last)
        : _items(first, last)
        , _present(true)
    {
    }

    bool IsAbsent() const { return !_present; }

    /// Gives the vector itself, for algorithms. The list is present from here on.
    std::vector<T>& Items()
    {
        _present = true;
        return _items;
    }
    const std::vector<T>& Items() const { return _items; }

    bool empty() const { return _items.empty(); }
    size_t size() const { return _items.size(); }
    /// Gives the length as the signed number that the game's rules count with.
    int Count() const { return static_cast<int>(_items.size()); }

    iterator begin() { return _items.begin(); }
    iterator end() { return _items.end(); }
    const_iterator begin() const { return _items.begin(); }
    const_iterator end() const { return _items.end(); }

    reference operator[](size_t place)
    {
        assert(place < _items.size());
        return _items[place];
    }
    const_reference operator[](size_t place) const
    {
        assert(place < _items.size());
        return _items[place];
    }
    reference front() { return _items.front(); }
    const_reference front() const { return _items.front(); }
    reference back() { return _items.back(); }
    const_reference back() const { return _items.back(); }

    void push_back(T item) { Items().push_back(std::move(item)); }
    template <class... Args>
    reference emplace_back(Args&&... args)
    {
        return Items().emplace_back(std::forward<Args>(args)...);
    }
    iterator insert(const_iterator place, T item) { return Items().insert(place, std::move(item)); }
    iterator erase(const_iterator place) { return _items.erase(place); }
    iterator erase(const_iterator first, const_iterator last) { return _items.erase(first, last); }
    void pop_back() { _items.pop_back(); }
    void clear() { _items.clear(); }
    void reserve(size_t count) { _items.reserve(count); }
    void resize(size_t count) { Items().resize(count); }

    bool Contains(const T& item) const { return std::find(_items.begin(), _items.end(), item) != _items.end(); }
    /// Removes the first equal item, and answers whether there was one.
    bool Remove(const T& item)
    {
        const auto found = std::find(_items.begin(), _items.end(), item);
        if (found == _items.end())
            return false;
        _items.erase(found);
        return true;
    }

    friend bool operator==(const List& a, const List& b) { return a._present == b._present && a._items == b._items; }

private:
    std::vector<T> _items;
    bool _present = false;
};

} // namespace Engine

#pragma once

#include <utility>
#include <vector>

namespace Engine {

/// A list for the length of a call, such as a copy to walk while callbacks change the original. Its memory serves the
/// next one, so that work done in every frame asks for none. It is for the main thread only.
template <class T>
class Scratch final {
public:
    Scratch()
    {
        if (Free().empty())
            return;
        _items = std::move(Free().back());
        Free().pop_back();
    }
    explicit Scratch(const std::vector<T>& items)
        : Scratch()
    {
        _items = items;
    }
    Scratch(const Scratch&) = delete;
    Scratch& operator=(const Scratch&) = delete;
    ~Scratch()
    {
        _items.clear();
        Free().push_back(std::move(_items));
    }

    std::vector<T>& operator*() { return _items; }
    std::vector<T>* operator->() { return &_items; }

private:
    /// The lists are never freed, as objects may end after everything static.
    static std::vector<std::vector<T>>& Free()
    {
        static auto& free = *new std::vector<std::vector<T>>;
        return free;
    }

    std::vector<T> _items;
};

} // namespace Engine

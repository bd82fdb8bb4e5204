#pragma once

#include <iterator>
#include <utility>

namespace Engine {

/// Has a loop begin at the end: `for (Camera* camera : Backwards(cameras))`. What is made for the loop lasts as long.
template <class Items>
class Backwards final {
public:
    explicit Backwards(Items&& items)
        : _items(std::forward<Items>(items))
    {
    }
    auto begin() const { return std::rbegin(_items); }
    auto end() const { return std::rend(_items); }

private:
    Items _items; ///< a reference to those of somebody else
};
template <class Items>
Backwards(Items&&) -> Backwards<Items>;

} // namespace Engine

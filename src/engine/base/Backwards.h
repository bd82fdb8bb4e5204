#pragma once

#include <iterator>
#include <utility>

namespace Engine {

/// Makes a loop begin at the end: `for (Camera* camera : Backwards(cameras))`. A list that is made for the loop lives
/// as long as it.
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
    Items _items; ///< A list of somebody else is held by reference.
};
template <class Items>
Backwards(Items&&) -> Backwards<Items>;

} // namespace Engine

#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Client {

/// Remembers the template ids of the items that the player has looked at, from run to run, a hundred to a text.
class InventoryNewItemHelper final {
public:
    InventoryNewItemHelper();

    bool IsItemNew(std::string_view id) const;
    bool IsAnyNew(const std::vector<std::string>& ids) const;
    /// The answer is false when the item was seen before.
    bool AddWatchedItem(std::string_view id);

private:
    void Save() const;

    std::vector<std::string> _watchedIds; ///< The ids in the order in which the items were seen.
};

} // namespace Client

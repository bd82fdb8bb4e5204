#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Client {

/// Template ids of the items that the player has looked at. They are remembered from run to run, a hundred to a text.
class InventoryNewItemHelper final {
public:
    InventoryNewItemHelper();

    bool IsItemNew(std::string_view id) const;
    bool IsAnyNew(const std::vector<std::string>& ids) const;
    /// False when the item was seen before.
    bool AddWatchedItem(std::string_view id);

private:
    void Save() const;

    std::vector<std::string> _watchedIds; ///< in the order of looking
};

} // namespace Client

/*
 * Keeps the list of seen item ids in memory and mirrors it in the player's storage. The
 * constructor loads it, the queries search it, and AddWatchedItem appends to it and writes it out
 * at once. The stored form is a count under one key and numbered lists under others.
 */
#include "core/data/InventoryNewItemHelper.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "foundation/PlayerStorage.h"

namespace Client {
namespace {

constexpr size_t ID_COUNT_PER_STRING = 100;
constexpr const char* WATCHED_ITEM_HOLDERS_COUNT = "WatchedItemHoldersCount";

std::string HolderName(size_t place) { return Engine::Format("WatchedItemHolder{0}", place); }

} // namespace

InventoryNewItemHelper::InventoryNewItemHelper()
{
    // A negative count would turn into a huge number as size_t, so it is raised to 0 first.
    const auto holders = static_cast<size_t>(std::max(PlayerStorage::GetInt(WATCHED_ITEM_HOLDERS_COUNT), 0));
    // Loading stops at the first missing holder, even if the count promises more, and passes over
    // empty ones.
    for (size_t i = 0; i < holders && PlayerStorage::HasKey(HolderName(i)); ++i)
        if (!PlayerStorage::GetString(HolderName(i)).empty())
            std::ranges::move(PlayerStorage::GetList(HolderName(i)), std::back_inserter(_watchedIds));
}

bool InventoryNewItemHelper::IsItemNew(std::string_view id) const
{
    return std::ranges::find(_watchedIds, id) == _watchedIds.end();
}

bool InventoryNewItemHelper::IsAnyNew(const std::vector<std::string>& ids) const
{
    return std::ranges::any_of(ids, [this](const std::string& id) { return IsItemNew(id); });
}

bool InventoryNewItemHelper::AddWatchedItem(std::string_view id)
{
    // A known id is neither added nor saved again, so AddWatchedItem brings no duplicates into the
    // list.
    if (!IsItemNew(id))
        return false;
    _watchedIds.emplace_back(id);
    Save();
    return true;
}

void InventoryNewItemHelper::Save() const
{
    // Rounds up, so that a partly filled holder counts: 100 ids need 1 holder, 101 need 2 and 250
    // need 3.
    const size_t holders = (_watchedIds.size() + ID_COUNT_PER_STRING - 1) / ID_COUNT_PER_STRING;
    PlayerStorage::SetInt(WATCHED_ITEM_HOLDERS_COUNT, static_cast<int32_t>(holders));
    for (size_t i = 0; i < holders; ++i) {
        const auto first = _watchedIds.begin() + static_cast<std::ptrdiff_t>(i * ID_COUNT_PER_STRING);
        // The last holder ends with the list instead of after a full hundred, which could lie
        // beyond the end. With 250 ids the third takes places 200 to 249.
        const auto last = i + 1 < holders ? first + ID_COUNT_PER_STRING : _watchedIds.end();
        PlayerStorage::SetList(HolderName(i), {first, last});
    }
}

} // namespace Client

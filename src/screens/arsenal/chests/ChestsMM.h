#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "model/shop/CurrencyType.h"
#include "screens/arsenal/chests/ChestMMCell.h"

namespace UISystem {

class ShopBuyWindowController;
struct MetaMenuObjectProvider;

/// The home page's row of slots for the chests won in matches. One at a time can be unlocked.
class ChestsMM final : public Engine::Behaviour {
public:
    /// Tells the currency, and how much of it is missing.
    Engine::Event<Shared::Messages::CurrencyType, uint64_t> OnNotEnoughCurrency;

    /// Sets up the row. It has to be called whenever the page was shown.
    void Setup(Client::CoreLoop::CoreServices& services, const MetaMenuObjectProvider& objectProvider);
    /// Stops following the chests. It has to be called before the page is hidden.
    void Destroy();

    /// Gives a slot, or null for an index beyond the row.
    ChestMMCell* GetChestMMCell(int index) const;
    /// Answers whether the player sees room for another chest. One that is being opened has left its slot.
    bool HasFreeSlot() const;

    FIELDS(FIELD(_chestList, 4))

private:
    using Chest = std::shared_ptr<Shared::Messages::WinChest>;

    void UpdateSlots();
    void UpdateSlot(ChestMMCell& cell, const Chest& chest, bool isAnyInProgress);
    void UpdateAds();
    void OnChestClicked(ChestMMCell& cell);
    void ShowInfo(const ChestMMCell& cell);
    template <class Response>
    void OnAnswer(const std::shared_ptr<Response>& response);

    Engine::List<Engine::Ref<ChestMMCell>> _chestList;
    // The ids of chests that the player has asked to open, and to begin to unlock. They are shown so before the server
    // answers.
    std::set<std::string> _opened;
    std::set<std::string> _begun;
    Client::CoreLoop::CoreServices* _services = nullptr; ///< The services are null before the first setup.
    std::shared_ptr<ShopBuyWindowController> _chestInfoPopup; ///< Each setup makes a new window.
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
